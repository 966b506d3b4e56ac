#pragma once
// The maze of the tournament: its shape and start, and for each floor the monsters, bosses, lent heroes and rewards.
// Its artifacts are in db_artifact.h, its battles in db_map.h, its shop and ranking in db_tournament_shop.h.
#include "game/tables/db_base.h"
#include "game/tables/maze_node_types.h"
#include "game/tables/rarity_type.h"

namespace Game {

// The tournament's tables read the tournament's book; else they are tables like all others.
using DB_Base_Tournament = DB_Base;

constexpr int mazeFloors = 7;

// ---- The shape of a floor, and where a fresh maze starts.
struct DB_TournamentInfoDefault_Model {
  int floor = 0;
  int level = 1;
  bool isInitNode = false;
};
struct DB_NodeEnemyDefault_Model {
  int nodeType = 0;  // a TournamentNodeType; -1 is drawn later, -2 is no node
  NodeEnemyState nodeEnemyState = NodeEnemyState::none;
  bool isReceiveArtifact = false;
  std::vector<int> lstArtifact;
};
struct DB_NodeLevelDefault_Model {
  std::vector<DB_NodeEnemyDefault_Model> nodeEnemies;  // three places
};
class DB_NodeDefault : public DB_Base_Tournament {
 public:
  bool CheckDatabase() const override { return true; }
  void PullDatabase(Books& books) override;

  using Levels = std::vector<DB_NodeLevelDefault_Model>;
  PROPS(DB_NodeDefault, DB_Base_Tournament)
  PROP(DB_TournamentInfoDefault_Model, tournamentInfoDefault);
  PROP(RankRewardInfo, rankRewardInfo);
  PROP(int, tournamentMaxLevel) = 11;  // levels count from 1
  PROP(int, tournamentMaxFloor) = mazeFloors;
  PROP(Levels, tournamentMatrix);  // one floor, from its start to its portal; all floors have this shape
};

// ---- The figures of the nodes on the map, and their idles.
class DB_NodeDataAssets : public DB_Base {
 public:
  const std::string* figureOf(TournamentNodeType type) const;  // null for what is no node
  bool CheckDatabase() const override { return !nodeMain.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_NodeDataAssets, DB_Base)
  PROP(std::string, nodeMain);
  PROP(std::string, nodeBattleField);
  PROP(std::string, nodeDarkside);
  PROP(std::string, nodeImmortalFoutain);
  PROP(std::string, nodeHeroTemple);
  PROP(std::string, nodeBoss);
};

// ---- The boss of each floor, by its place.
struct DB_TournamentBoss_Model {
  std::string bossID;
  std::string bossName;
  ElementalType elementalType = ElementalType::Metal;
};
class DB_TournamentBoss : public DB_Base_Tournament {
 public:
  bool CheckDatabase() const override { return !lstBoss.empty(); }
  void PullDatabase(Books& books) override;

  using Bosses = std::vector<DB_TournamentBoss_Model>;
  PROPS(DB_TournamentBoss, DB_Base_Tournament)
  PROP(Bosses, lstBoss);
};

// ---- The heroes that temples lend; floors count from 0.
struct DB_TournamentHeroTemple_Model {
  int floor = 0;  // as the sheet says
  RarityType rarityType = RarityType::Normal;
  int heroLevel = 0;
};
class DB_TournamentHeroTemple : public DB_Base_Tournament {
 public:
  int GetLevelHero(int floorID) const { return at(floorID).heroLevel; }
  RarityType GetRarityHero(int floorID) const { return at(floorID).rarityType; }
  bool CheckDatabase() const override { return !dbHeroTemple.empty() && !lstHeroName.empty(); }
  void PullDatabase(Books& books) override;

  using Floors = std::vector<DB_TournamentHeroTemple_Model>;
  PROPS(DB_TournamentHeroTemple, DB_Base_Tournament)
  PROP(Floors, dbHeroTemple);
  PROP(std::vector<std::string>, lstHeroName);

 private:
  const DB_TournamentHeroTemple_Model& at(int floorID) const;
};

// ---- The monsters of fights, by element. On the dark side the last of each list leads the others.
class TournamentMonster_Node : public DB_Base_Tournament {
 public:
  using Monsters = std::vector<ScriptableDefault::Monster>;

  const Monsters& monstersOf(ElementalType element) const;  // one of the five
  bool CheckDatabase() const override;
  void PullDatabase(Books& books) override;

  PROPS(TournamentMonster_Node, DB_Base_Tournament)
  PROP(Monsters, lstMonster_Metal);
  PROP(Monsters, lstMonster_Earth);
  PROP(Monsters, lstMonster_Water);
  PROP(Monsters, lstMonster_Fire);
  PROP(Monsters, lstMonster_Wood);
};

// ---- What a won node pays, by floor and level.
struct TournamentReward {
  int id = 0;
  int gold = 0;
  int ancientCoin = 0;
  int gem = 0;
  int box = 0;
};
struct TournamentFloorReward {
  std::vector<TournamentReward> lstTournamentReward;
};
class TournamentNodeData : public DB_Base_Tournament {
 public:
  bool CheckDatabase() const override { return !lstTournamentFloorReward.empty(); }
  void PullDatabase(Books& books) override;

  using Floors = std::vector<TournamentFloorReward>;
  PROPS(TournamentNodeData, DB_Base_Tournament)
  PROP(Floors, lstTournamentFloorReward);
};

}  // namespace Game
