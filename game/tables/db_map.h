#pragma once
// The battles of one map: for each stage the level of its monsters, what they drop, and who enters when.
//   loadTable<DB_Map>("DB_Map_Normal").Get(7)     also _Hard, _Expert, _Master, _Hell, DB_Map_Gold, DB_Map_Tutorial
#include "game/tables/db_base.h"
#include "game/tables/loot.h"

namespace Game {

struct DB_Monster_Map_Model {
  std::string Id;       // of DB_Monsters
  int Amount = 0;       // that many at once, each on a lane of its own; 0 with a formation
  std::string GroupId;  // of DB_Monster_Group: one monster at each of its cells that holds 1
  float TimeSpawn = 0;  // seconds from the start
};
struct DB_Wave_Map_Model {
  float Time = 0;       // that of the last wave ends the spawning
  std::vector<DB_Monster_Map_Model> Monsters;
};
struct DB_Map_Model {
  int Id = 0;
  std::string Elemental;  // of all its monsters
  int MonsterLevel = 0;   // their gold comes from it
  float HpLevel = 0, DmgLevel = 0, ArmorLevel = 0;  // exponents of DB_Monsters' growth
  int SumWeightLootMonster = 0, SumWeightLootElite = 0, SumWeightLootBoss = 0, SumWeightLootEquipment = 0;
  std::vector<LootItem> MonsterLootItems, EliteLootItems, BossLootItems;
  std::vector<LootEquipment> LootEquipments;  // one more draw for whoever dies
  std::vector<std::string> MonsterIds;        // shown before the battle
  std::vector<DB_Wave_Map_Model> Waves;
};

class DB_Map : public DB_Base {
 public:
  virtual const DB_Map_Model* Get(int mapId) const;  // logs when there is none
  bool CheckDatabase() const override { return !_db_map.empty(); }
  void PullDatabase(Books& books) override;

  using Stages = OrderedMap<int, DB_Map_Model>;
  PROPS(DB_Map, DB_Base)
  PROP(Stages, _db_map);
};

// Parts of a map row that other maps share.
void readMapDrops(const Row& row, DB_Map_Model& stage);  // the four drop columns with their totals
// One wave for each cell that holds "(" from column `from` on, counted from 0: (monster;3),(monster;formation;12).
void readMapWaves(const Row& row, DB_Map_Model& stage, std::size_t from = 3);

}  // namespace Game
