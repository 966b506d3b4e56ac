#pragma once
// The battle pass of the running season.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct BattlePassRewardPrefs {
  int Id = 0;                                 // the row of DB_Battle_Pass
  int NormalStatus = -1, PremiumStatus = -1;  // -1 not reached, 0 claimable, 1 claimed
};
struct BattlePassDailyQuestPrefs {
  int Id = 0, Value = 0;
  int Status = -1;
};
struct BattlePassWeeklyQuestPrefs {
  int Id = 0, Value = 0;
  int Status = -1;
};
struct BattlePassPrefs {
  int Week = 0, Exp = 0;
  int Locked = 0;     // 1: without the premium pass
  int Purchased = 0;  // 1: the pass with levels
  std::vector<BattlePassRewardPrefs> RewardPrefses;
  std::vector<BattlePassDailyQuestPrefs> DailyQuestPrefses;
  std::vector<BattlePassWeeklyQuestPrefs> WeeklyQuestPrefses;
  std::string LastRefreshDateTime, LastDailyRefreshDateTime;
  std::string LastRefreshTimeBinary, LastDailyRefreshTimeBinary;
  int Version = 0;

  int PremiumLocked() const { return Locked; }
};

}  // namespace Game::PrefsV1
