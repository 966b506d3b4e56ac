/*
 * Looks up single nodes of the saved maze and keeps track of which of them have given their
 * artifact.
 */
#include "game/tournament/tournament_prefs.h"

namespace Game::PrefsV1 {

// Gives null for a place outside the maze; each level has nodes 0 to 2. The pointer leads into the
// saved vectors, so it must not be kept across a change to their size.
NodeEnemy* TournamentPrefs::FindNode(int floorID, int levelID, int nodeID) {
  if (floorID < 0 || floorID >= int(lstTournamentFloor.size()) || nodeID < 0 || nodeID > 2) return nullptr;
  auto& levels = lstTournamentFloor[std::size_t(floorID)].lstTournamentNode;
  return levelID < 0 || levelID >= int(levels.size()) ? nullptr : &levels[std::size_t(levelID)].nodeEnemies[std::size_t(nodeID)];
}
void TournamentPrefs::SetReceivedReward(bool value, int floorID, int levelID, int nodeID) {
  if (auto* node = FindNode(floorID, levelID, nodeID)) node->isReceiveArtifact = value;
}
bool TournamentPrefs::CheckReceivedBox(int floorID, int levelID) {
  // Level 0 has nothing before it to collect, so it counts as received.
  if (levelID <= 0) return true;
  for (int i = 0; i < 3; i++)
    if (auto* node = FindNode(floorID, levelID, i); node && node->nodeEnemyState == NodeEnemyState::isPassed && node->isReceiveArtifact) return true;
  return false;
}

}  // namespace Game::PrefsV1
