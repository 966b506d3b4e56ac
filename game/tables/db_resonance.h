#pragma once
// What a line-up gets whose elements meet a condition; the id names the condition.
#include "game/tables/db_base.h"
#include "game/tables/stat_modifier.h"

namespace Game {

struct DB_Resonance_Model {
  int Id = 0;
  std::string StatTag;                      // the stat that rises
  DB_StatModifier_Model statModifierModel;  // Tag: what the text holds in place of the value
  float Bonus = 0;
  std::string I2Key;  // "Resonance_Window/" + I2Key
};
class DB_Resonance : public DB_Base {
 public:
  const DB_Resonance_Model* Get(int id) const { return db_resonance.find(id); }
  auto DB_Keys() const { return keys(db_resonance); }
  auto DB_Resonances() const { return rows(db_resonance); }
  bool CheckDatabase() const override { return !db_resonance.empty(); }
  void PullDatabase(Books& books) override;

  using Resonances = OrderedMap<int, DB_Resonance_Model>;
  PROPS(DB_Resonance, DB_Base)
  PROP(Resonances, db_resonance);
};

}  // namespace Game
