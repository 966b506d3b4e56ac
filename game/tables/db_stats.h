#pragma once
// From the stat tags that tables write to the stats of the battle and their names on the screen.
#include "game/tables/db_base.h"

namespace Game {

struct DB_Stat_Model {
  std::string Tag;    // in the cells of other tables
  std::string Name;   // of the stat in battle, one of StatKey
  std::string I2Key;  // the text "Stats/" + I2Key
};

class DB_Stats : public DB_Base {
 public:
  const DB_Stat_Model* Get(std::string_view tag) const { return db_stats.find(tag); }
  bool CheckDatabase() const override { return !db_stats.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Stats = OrderedMap<std::string, DB_Stat_Model>;
  PROPS(DB_Stats, DB_Base)
  PROP(Stats, db_stats);
};

namespace Global {
std::string GetStatKey(std::string_view tag);  // the battle's name of a stat that tables write; "" when unknown
}

}  // namespace Game
