/*
 * Keeps the progress through the maps and loads it together with the map rewards. FindStage gives
 * null outside the lists, where GetStage and GetStages fail. Win marks a stage and may open the
 * one after it, while the star sum and the furthest stage are worked out from the lists on each
 * call. On loading, the V0 functions build or take a record; the V1 functions then work on it in
 * place and complete it from the defaults.
 */
#include "game/save/records/adventure_prefs.h"
#include "game/save/prefs_v0.h"

namespace Game::PrefsV1 {

// The stage is padded to two digits: Easy with stage 7 gives "007", with stage 12 "012".
std::string stageText(DifficultyType difficulty, int stage) {
  std::string digits = std::to_string(stage);
  return std::to_string(int(difficulty)) + (digits.size() < 2 ? "0" : "") + digits;
}

// Easy is 0 itself, so the fallback serves it as well as values out of range.
int AdventurePrefs::CurrentMapId() const {
  int map = int(CurrentDifficulty);
  return map >= 1 && map <= MaxMapId() ? map : 0;
}
StagePrefs* AdventurePrefs::FindStage(int mapId, int stageId) {
  if (mapId < 0 || mapId >= int(MapPrefs.size())) return nullptr;
  auto& stages = MapPrefs[std::size_t(mapId)].StagePrefs;
  return stageId < 0 || stageId >= int(stages.size()) ? nullptr : &stages[std::size_t(stageId)];
}
StagePrefs& AdventurePrefs::GetStage(int mapId, int stageId) {
  if (auto* stage = FindStage(mapId, stageId)) return *stage;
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
void AdventurePrefs::Win(int mapId, int stageId, int stars) {
  auto& stage = GetStage(mapId, stageId);
  stage.Status = StageWon;
  // A replay with fewer stars keeps the better result: 3 saved and 1 earned stays 3.
  stage.StarNumber = std::max(stage.StarNumber, stars);
  // The end of a map follows from its real length: in a map of 50, index 49 leads to index 0 of
  // the next map. After the last map FindStage gives null and nothing opens. Only a locked stage
  // is opened, so one already won keeps its status.
  bool isLast = stageId + 1 >= int(GetStages(mapId).size());
  if (auto* next = isLast ? FindStage(mapId + 1, 0) : FindStage(mapId, stageId + 1); next && next->Status == StageLocked)
    next->Status = StageOpen;
}
bool AdventurePrefs::SpeedX2Unlocked() {
  // Index 29 is the 30th stage of the first map.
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
      // This leaves only the current map; the search goes on with the next one, so the last map
      // whose first stage is won decides.
      if (stage.Status != StageWon) break;
      furthest = stageText(map.Difficulty, stage.Id);
    }
  return furthest;
}

}  // namespace Game::PrefsV1

namespace Game {

// The oldest form lists the stages, each with all difficulties; each ten of them stand for one.
static std::vector<PrefsV1::MapPrefs> mapsOf(const std::vector<PrefsV0::StagePrefs>& stages) {
  std::vector<PrefsV1::MapPrefs> maps;
  for (auto& tenth : stages) {
    if ((tenth.Index + 1) % 10 != 0) continue;
    // Index 9 gives mode 0 and index 19 gives mode 1, so 30 old stages become three maps of 30
    // stages each. If there are more tens than a stage has modes, at() throws.
    std::size_t mode = std::size_t((tenth.Index + 1) / 10 - 1);
    auto& map = maps.emplace_back();
    map.Difficulty = tenth.StageModes.at(mode).DifficultyType;
    for (auto& stage : stages)
      map.StagePrefs.push_back({stage.Index, stage.StageModes.at(mode).Status, stage.StageModes.at(mode).StarNumber});
  }
  return maps;
}
void AdventurePrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::StagePrefs>(load, "StagePrefs", [&](auto& old) {
    // Only the maps come over; the current difficulty and stage start at Easy and 0.
    load.gameData.AdventurePrefs = PrefsV1::AdventurePrefs{.MapPrefs = mapsOf(old)};
  });
  if (!isOld) TAKE_RECORD(AdventurePrefs, load);
}
void AdventurePrefsLoaderV1(const Loading& load) {
  auto& live = *load.gameData.AdventurePrefs;
  // The clamping comes before the early return below, so that records with all their maps are put
  // in range too.
  live.CurrentDifficulty = std::clamp(live.CurrentDifficulty, DifficultyType::Easy, DifficultyType::Hell);
  for (auto& map : live.MapPrefs)
    for (auto& stage : map.StagePrefs) {
      stage.Status = std::clamp(stage.Status, int(StageLocked), int(StageWon));
      stage.StarNumber = std::clamp(stage.StarNumber, 0, 3);
    }
  auto& defaults = GameDataDefault::of<PrefsV1::AdventurePrefs>().MapPrefs;
  if (live.MapPrefs.size() >= defaults.size()) return;
  completeList(live.MapPrefs, defaults, [](auto& a, auto& b) { return a.Difficulty == b.Difficulty; });
  // One index serves both lists, so the saved maps must stand in the order of the defaults here.
  for (std::size_t i = 0; i < defaults.size(); i++) {
    auto& stages = live.MapPrefs[i].StagePrefs;
    // This must come before the test below, which looks at stages[30]: a map saved with 30 stages
    // ends at index 29.
    completeList(stages, defaults[i].StagePrefs, [](auto& a, auto& b) { return a.Id == b.Id; });
    // Maps once ended with stage 30: who has won it may go on.
    if (i < 3 && stages.size() > 30 && stages[29].Status == StageWon && stages[30].Status == StageLocked)
      stages[30].Status = StageOpen;
  }
}

void MapRewardPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::MapRewardPrefs>(load, "MapRewardPrefs", [&](auto& old) {
    PrefsV1::MapRewardPrefs rewards;
    for (auto& entry : old) rewards.StageRewardPrefs.push_back({entry.Stage, entry.IsRewarded});
    load.gameData.MapRewardPrefs = rewards;
  });
  if (!isOld) TAKE_RECORD(MapRewardPrefs, load);
}
// Rewards are paired with the defaults by StageNumber, not by position.
void MapRewardPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.MapRewardPrefs->StageRewardPrefs,
               GameDataDefault::of<PrefsV1::MapRewardPrefs>().StageRewardPrefs,
               [](auto& a, auto& b) { return a.StageNumber == b.StageNumber; });
}

}  // namespace Game
