#pragma once
// The adventure: five maps of 50 stages, and which map rewards were taken. A stage is addressed by map and index (0-49),
// or by its number N = index + 1 + 50 * map.
#include "game/save/record.h"

namespace Game {

enum class DifficultyType : std::int32_t { Easy, Hard, Expert, Master, Hell };
enum StageStatus : int { StageLocked = -1, StageOpen = 0, StageWon = 1 };

namespace PrefsV1 {

std::string stageText(DifficultyType difficulty, int stage);  // "107": Hard, stage 7

struct StagePrefs {
  int Id = 0;  // the index
  int Status = StageLocked;
  int StarNumber = 0;
};
struct MapPrefs {
  DifficultyType Difficulty = DifficultyType::Easy;
  std::vector<PrefsV1::StagePrefs> StagePrefs;
};
struct AdventurePrefs {
  DifficultyType CurrentDifficulty = DifficultyType::Easy;
  int CurrentStageId = 0;  // the stage last started, from 1
  std::vector<PrefsV1::MapPrefs> MapPrefs;

  static constexpr int StagesOfMap = 50;
  int CurrentMapId() const;
  static int NumberOf(int mapId, int stageId) { return mapId * StagesOfMap + stageId + 1; }  // as the player knows it
  static int MaxMapId() { return 4; }
  static int MaxStageNumber() { return 250; }
  int StageOnModeCount() { return int(GetStages().size()); }
  StagePrefs* FindStage(int mapId, int stageId);  // null outside
  StagePrefs* FindStage(int number) {
    return number < 1 ? nullptr : FindStage((number - 1) / StagesOfMap, (number - 1) % StagesOfMap);
  }
  bool IsWon(int mapId, int stageId) {
    auto* stage = FindStage(mapId, stageId);
    return stage && stage->Status == StageWon;
  }
  StagePrefs& GetStage(int mapId, int stageId);  // fails outside
  std::vector<StagePrefs>& GetStages() { return GetStages(CurrentMapId()); }
  std::vector<StagePrefs>& GetStages(int mapId);
  // While any stage of the map is locked; the callers read it so.
  bool EasyModeFinished() const { return HasLockedStage(0); }
  bool HardModeFinished() const { return HasLockedStage(1); }
  bool ExpertModeFinish() const { return HasLockedStage(2); }
  bool MasterModeFinish() const { return HasLockedStage(3); }
  bool HellModeFinished() const { return HasLockedStage(4); }
  bool HasLockedStage(int mapId) const;
  void Win(int mapId, int stageId, int stars);  // opens the next one, at a map's end the first of the next map
  bool SpeedX2Unlocked();
  int SumStars() const;
  std::string LastPlayedStage() const;
  std::string MaxStage() const;  // the furthest one won; "" when none
};

struct StageRewardPrefs {
  int StageNumber = 0;
  bool IsReceived = false;
};
struct MapRewardPrefs {
  std::vector<PrefsV1::StageRewardPrefs> StageRewardPrefs;
};

}  // namespace PrefsV1

void AdventurePrefsLoaderV0(const Loading& load);
void AdventurePrefsLoaderV1(const Loading& load);
void MapRewardPrefsLoaderV0(const Loading& load);
void MapRewardPrefsLoaderV1(const Loading& load);

}  // namespace Game
