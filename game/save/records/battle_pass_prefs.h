#pragma once
// The battle pass. A season lasts until the seventh midnight after its first day; its daily quests come back each day.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct BattlePassRewardPrefs {
  int Id = 0;                                                 // the row of DB_Battle_Pass
  int NormalStatus = InProgress, PremiumStatus = InProgress;  // an empty one counts as claimed once it is reached
};
struct BattlePassDailyQuestPrefs {
  int Id = 0, Value = 0;
  int Status = InProgress;

  bool IsActive() const;
  float Progress() const;
};
struct BattlePassWeeklyQuestPrefs {
  int Id = 0, Value = 0;
  int Status = InProgress;

  bool IsActive() const;
  float Progress() const;
};
struct BattlePassPrefs {
  int Week = 0, Exp = 0;  // the season's number, 0 or 1, and all experience earned in it
  int Locked = 0;         // 1: without the premium pass
  int Purchased = 0;      // 1: the pass with levels
  std::vector<BattlePassRewardPrefs> RewardPrefses;
  std::vector<BattlePassDailyQuestPrefs> DailyQuestPrefses;
  std::vector<BattlePassWeeklyQuestPrefs> WeeklyQuestPrefses;
  std::string LastRefreshDateTime, LastDailyRefreshDateTime;
  std::string LastRefreshTimeBinary, LastDailyRefreshTimeBinary;
  int Version = 0;

  static constexpr int SeasonDays = 7;
  int PremiumLocked() const { return Locked; }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void SetLastRefreshTimeDaily() { stampTime(LastDailyRefreshDateTime, LastDailyRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastDailyRefreshDateTime() { return stampedTime(LastDailyRefreshDateTime, LastDailyRefreshTimeBinary); }
  void Refresh();  // the next season
  void DailyRefresh();
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
bool renewBattlePass(GameData& data);  // its day or its season is over
void BattlePassPrefsLoaderV0(const Loading& load);
void BattlePassPrefsLoaderV1(const Loading& load);
}  // namespace Game
