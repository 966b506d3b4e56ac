#pragma once
// The levels of the three daily dungeons. The gold dungeon's waves are the map DB_Map_Gold.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Dungeon_Gold_Mode_Model {
  int Id = 0;
  std::string FeatureId;  // of DB_Feature_Unlock: what opens this level
  std::string Name;       // as it stands, untranslated
  int StageUnlock = 0;    // not read by the game
  RewardLine Reward_Model;
};
struct DB_Dungeon_Level_Model {
  int Id = 0;
  std::string FeatureId, Name;
  std::vector<std::string> MonsterIds;  // seven: that of the weekday, Sunday first
  int MonsterLevel = 0;                 // and its growth
  int StageUnlock = 0;                  // not read by the game
  int GameTime = 0;                     // seconds
  std::vector<RewardLine> Reward_Models;
  const std::string& monsterOf(int weekday) const { return MonsterIds.at(std::size_t(weekday) % MonsterIds.size()); }
};
using DB_Dungeon_Material_Mode_Model = DB_Dungeon_Level_Model;
using DB_Dungeon_Fragment_Mode_Model = DB_Dungeon_Level_Model;

template <class Model> class DB_Dungeon : public DB_Base {
 public:
  const Model* Get(int id) const { return levels.find(id); }
  std::vector<int> DB_Keys() const { return keys(levels); }
  std::vector<const Model*> DB_Values() const { return rows(levels); }
  bool CheckDatabase() const override { return !levels.empty(); }

  using Levels = OrderedMap<int, Model>;
  PROPS(DB_Dungeon, DB_Base)
  PROP(Levels, levels);
};
class DB_Dungeon_Gold_Mode : public DB_Dungeon<DB_Dungeon_Gold_Mode_Model> {
 public:
  void PullDatabase(Books& books) override;
};
class DB_Dungeon_Material_Mode : public DB_Dungeon<DB_Dungeon_Level_Model> {
 public:
  void PullDatabase(Books& books) override;
};
class DB_Dungeon_Fragment_Mode : public DB_Dungeon<DB_Dungeon_Level_Model> {
 public:
  void PullDatabase(Books& books) override;
};

}  // namespace Game
