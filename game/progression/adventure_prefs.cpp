/*
 * Answers questions about the saved adventure: which map is current, whether a stage exists, how
 * many stars were earned and how far the player got. Maps and stages are looked up by zero-based
 * position in nested vectors, and the results point into them, so resizing those vectors
 * invalidates them.
 */
#include "game/progression/adventure_prefs.h"

namespace Game::PrefsV1 {

namespace {
std::string stageText(DifficultyType difficulty, int stage) {  // "107"
  std::string digits = std::to_string(stage);
  // Pads to two digits but never cuts: difficulty 1 with stage 12 gives "112", with stage 100
  // "1100".
  return std::to_string(int(difficulty)) + (digits.size() < 2 ? "0" : "") + digits;
}
}  // namespace

int AdventurePrefs::CurrentMapId() const {
  int map = int(CurrentDifficulty);
  // The difficulty's number doubles as the map index. If MaxMapId() is 2, difficulty 2 gives map 2
  // and difficulty 3 falls back to map 0.
  return map >= 1 && map <= MaxMapId() ? map : 0;
}
StagePrefs* AdventurePrefs::FindStage(int mapId, int stageId) {
  if (mapId < 0 || mapId >= int(MapPrefs.size())) return nullptr;
  auto& stages = MapPrefs[std::size_t(mapId)].StagePrefs;
  return stageId < 0 || stageId >= int(stages.size()) ? nullptr : &stages[std::size_t(stageId)];
}
StagePrefs& AdventurePrefs::GetStage(int mapId, int stageId) {
  if (auto* stage = FindStage(mapId, stageId)) return *stage;
  // Nothing is returned after this, so fail must not come back. Use FindStage where a stage may be
  // absent.
  fail("there is no stage " + std::to_string(stageId) + " on map " + std::to_string(mapId));
}
std::vector<StagePrefs>& AdventurePrefs::GetStages(int mapId) {
  if (mapId < 0 || mapId >= int(MapPrefs.size())) fail("there is no map " + std::to_string(mapId));
  return MapPrefs[std::size_t(mapId)].StagePrefs;
}
bool AdventurePrefs::HasLockedStage(int mapId) const {  // a map that is not there counts as locked
  if (mapId >= int(MapPrefs.size())) return true;
  return findBy(MapPrefs[std::size_t(mapId)].StagePrefs, &StagePrefs::Status, int(StageLocked)) != nullptr;
}
bool AdventurePrefs::SpeedX2Unlocked() {
  // Position 29 is the thirtieth stage of the first map; if it does not exist, the answer is
  // false.
  auto* stage = FindStage(0, 29);
  return stage && stage->Status == StageWon;
}
int AdventurePrefs::SumStars() const {
  int sum = 0;
  for (auto& map : MapPrefs)
    for (auto& stage : map.StagePrefs) sum += stage.StarNumber;
  return sum;
}
std::string AdventurePrefs::LastPlayedStage() const { return stageText(CurrentDifficulty, CurrentStageId); }
std::string AdventurePrefs::MaxStage() const {
  std::string furthest;
  for (auto& map : MapPrefs)
    for (auto& stage : map.StagePrefs) {
      // Leaves only this map; later maps are still looked at, and a win there replaces the result.
      // With no win at all the text stays empty.
      if (stage.Status != StageWon) break;
      furthest = stageText(map.Difficulty, stage.Id);
    }
  return furthest;
}

}  // namespace Game::PrefsV1
