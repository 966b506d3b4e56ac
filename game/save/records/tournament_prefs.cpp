/*
 * Finds places in the maze, keeps track of rewards taken there, and fits a loaded maze to the
 * current tables. SetReceivedReward marks a node, and CheckReceivedBox later reads that mark.
 * TournamentLoader_V1 adds what is missing and leaves floors already drawn in place.
 */
#include "game/save/records/tournament_prefs.h"
#include "game/save/steps.h"

namespace Game::PrefsV1 {

// The pointer leads into lstTournamentFloor, so it must not be kept over a redraw or an added
// floor.
NodeEnemy* TournamentPrefs::FindNode(int floorID, int levelID, int nodeID) {
  if (floorID < 0 || floorID >= int(lstTournamentFloor.size()) || nodeID < 0 || nodeID > 2) return nullptr;
  auto& levels = lstTournamentFloor[std::size_t(floorID)].lstTournamentNode;
  return levelID < 0 || levelID >= int(levels.size()) ? nullptr
                                                      : &levels[std::size_t(levelID)].nodeEnemies[std::size_t(nodeID)];
}
void TournamentPrefs::SetReceivedReward(bool value, int floorID, int levelID, int nodeID) {
  if (auto* node = FindNode(floorID, levelID, nodeID)) node->isReceiveArtifact = value;
}
bool TournamentPrefs::CheckReceivedBox(int floorID, int levelID) {
  if (levelID <= 0) return true;
  // One passed node with its reward taken is enough.
  for (int i = 0; i < 3; i++)
    if (auto* node = FindNode(floorID, levelID, i);
        node && node->nodeEnemyState == NodeEnemyState::isPassed && node->isReceiveArtifact)
      return true;
  return false;
}

}  // namespace Game::PrefsV1

namespace Game {

void TournamentLoader_V1(const Loading& load) {
  auto& live = *load.gameData.tournamentPrefs;
  if (live.lstTournamentFloor.empty()) live = PrefsV1::TournamentPrefs::fresh();
  auto fresh = PrefsV1::TournamentPrefs::fresh();
  while (live.lstTournamentFloor.size() < fresh.lstTournamentFloor.size()) {
    // The size before the push is the index of the missing floor: with 3 of 5 floors saved, floors
    // 3 and 4 are added.
    live.lstTournamentFloor.push_back(fresh.lstTournamentFloor[live.lstTournamentFloor.size()]);
    live.InitFloor_2345(int(live.lstTournamentFloor.size()) - 1);
  }
  auto& at = live.tournamentInfo;
  if (at.level < 1 || !live.FindNode(at.floor, at.level, 0))
    at = fresh.tournamentInfo;  // nowhere: at the start of a new maze
  for (auto& floor : live.lstTournamentFloor)
    for (auto& level : floor.lstTournamentNode)
      for (auto& node : level.nodeEnemies) node.nodeType = std::clamp(node.nodeType, -2, int(TournamentNodeType::portal));
  // Runs after the clamp, since drawEnemies goes by the node type. A maze not drawn yet gets its
  // monsters in DrawMaze.
  if (live.tournamentInfo.isInitNode) live.AddMonster();
}

}  // namespace Game
