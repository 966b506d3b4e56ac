#pragma once
// The maze of the tournament: its floors, their levels with three places each, and where the player stands.
#include "game/save/record.h"
#include "game/tables/maze_node_types.h"
#include "game/tables/rarity_type.h"

namespace Game {

struct HeroTemple {  // a hero for a day
  int id = 0;
  std::string heroName;
  int level = 0;
  RarityType rarityType = RarityType::Normal;
  std::string elemental;
};
struct NodeEnemy {
  int nodeType = int(TournamentNodeType::none);  // -2: no node stands here
  NodeEnemyState nodeEnemyState = NodeEnemyState::none;
  bool isReceiveArtifact = false;  // its reward was taken
  std::vector<int> lstArtifact;
  std::vector<ScriptableDefault::Monster> lstMonster;
  std::vector<HeroTemple> lstRandomHeroTemple;  // on offer in a temple

  bool isFight() const {
    return nodeType == int(TournamentNodeType::battlefield) || nodeType == int(TournamentNodeType::darkside);
  }
  bool InitListHeroTemple(int floor, bool force);  // draws the offer of a temple, once for each
};
struct TournamentNode {  // a level
  std::array<NodeEnemy, 3> nodeEnemies;
};
struct TournamentFloor {
  std::vector<TournamentNode> lstTournamentNode;
};
enum class NodeState : std::int32_t { previour, current, next };  // as the maze screen shows a node
struct NodeSelected {                                             // the one that is being played; never stored
  int floorID = 0, levelID = 0, nodeID = 0;
  TournamentNodeType nodeSelected = TournamentNodeType::none;
  bool isFirstOpenAftifact = false;  // won, and the reward was not offered yet
  void SetOpenAftifact(bool value) { isFirstOpenAftifact = value; }
};
struct TournamentInfo {
  int floor = 0, level = 0;
  bool isInitNode = false;        // false: the maze is drawn anew before it is shown
  std::string timeLevelComplete;  // on the clock of the wall
  bool IsInitNode() const { return isInitNode; }
};

namespace PrefsV1 {
struct TournamentPrefs {
  RankRewardInfo rankRewardInfo;
  TournamentInfo tournamentInfo;
  std::vector<TournamentFloor> lstTournamentFloor;
  bool rovaSelected = false;  // the event's hero was taken
  bool tournamentClicked = false;
  int numberDailyReset = 1;
  int timeCompleteLevel = 0;

  void SetInitFloor(bool value) { tournamentInfo.isInitNode = value; }
  NodeEnemy* FindNode(int floorID, int levelID, int nodeID);  // null outside
  void SetReceivedReward(bool value, int floorID, int levelID, int nodeID);
  bool CheckReceivedBox(int floorID, int levelID);  // may the player go on from this level?

  // ---- Drawing the maze (tournament_maze.cpp).
  static TournamentPrefs fresh();  // of a new player: not drawn yet
  void DrawMaze();                 // today's, with the player at its start
  void ResetFloor();
  void InitFloor_1(int floorID);
  void InitFloor_2345(int floorID);
  void AddHeroTempToNode(int floorID);
  void AddImmortalFountain(int floorID);
  void AddHeroTempToNode_EventRova();
  void AddMonster();  // to every fight that has none
};
}  // namespace PrefsV1

}  // namespace Game

namespace Game {
void TournamentLoader_V1(const Loading& load);
}  // namespace Game
