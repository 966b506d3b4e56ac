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
  float Time = 0;  // that of the last wave ends the spawning
  std::vector<DB_Monster_Map_Model> Monsters;
};
struct DB_Map_Model {
  int Id = 0;
  std::string Elemental;                            // of all its monsters
  int MonsterLevel = 0;                             // their gold comes from it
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

// A row of a map's sheet. `markers` are ids such as "M" that stand for monsters chosen elsewhere.
DB_Map_Model readStage(const Sheet& sheet, const Row& row, std::string_view markers = {});

// ---- The Valan realm: _01 to _03 by its level, one for the boss and one for the rift. Battles copy a row and raise it.
class DB_Map_ValanRealm : public DB_Map {
 public:
  int Count() const { return int(_db_map.size()); }
  void PullDatabase(Books& books) override;
};

// ---- The maze of the tournament: row level + 10 * floor, counted from 1.
class DB_Map_Tournament : public DB_Base {
 public:
  const DB_Map_Model& Get(int level) const;  // row 1 when there is none of that number
  int Count() const { return int(lstDB_Map.size()); }
  bool CheckDatabase() const override { return !lstDB_Map.empty(); }
  void PullDatabase(Books& books) override;

  using Stages = OrderedMap<int, DB_Map_Model>;
  PROPS(DB_Map_Tournament, DB_Base)
  PROP(Stages, lstDB_Map);
};

// Levels of monsters by floor and level of the maze, as the designers plan them.
struct DB_MonsterLevel_Model {
  std::vector<int> lstFloorMonsterLevel;
};
class DB_MonsterLevel : public DB_Base {
 public:
  const DB_MonsterLevel_Model* Get(int floorID) const {
    return logging(_dbMonsterLevel, floorID, "db not contains " + name());
  }
  bool CheckDatabase() const override { return !_dbMonsterLevel.empty(); }
  void PullDatabase(Books& books) override;

  using Floors = OrderedMap<int, DB_MonsterLevel_Model>;
  PROPS(DB_MonsterLevel, DB_Base)
  PROP(Floors, _dbMonsterLevel);
};

}  // namespace Game
