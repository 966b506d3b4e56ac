#pragma once
// The daily quests and their bonus chests.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct QuestPrefs {
  std::string Id;   // the row of DB_Daily_Quest
  int Status = -1;  // -1 in progress, 0 claimable, 1 claimed
  int Value = 0;
};
struct DailyQuestPrefs {
  std::string SaveDateTime, SaveTimeBinary;  // of the last reset
  std::vector<PrefsV1::QuestPrefs> QuestPrefs;
};

struct QuestBonusPrefs {
  bool IsUnlock = false, IsRewarded = false;
};
struct DailyQuestBonusPrefs {
  std::vector<PrefsV1::QuestBonusPrefs> QuestBonusPrefs;
};

}  // namespace Game::PrefsV1
