/*
 * Measures battle pass quests against their tables and starts new days and seasons.
 * renewBattlePass checks the two stamped times; DailyRefresh and Refresh clear progress and set
 * their own stamp, which keeps the same period from being renewed twice. The V0 loader takes the
 * saved pass and renews it except on a first load, then the V1 loader replaces a pass of version 0
 * and completes the lists.
 */
#include "game/save/records/battle_pass_prefs.h"
#include "game/core/global.h"
#include "game/save/records/quest_progress.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"

namespace Game::PrefsV1 {

static int passGoal(const BattlePassQuests& quests, int id) {
  auto* row = quests.GetModel(id);
  return row ? row->GoalValue : std::numeric_limits<int>::max();  // a quest that is no more is never done
}
// The overloads choose the table by the type of the quest, so daily and weekly ids may overlap.
static int goalOf(const BattlePassDailyQuestPrefs& quest) {
  return passGoal(*tables().DB_Battle_Pass_Daily_Quest, quest.Id);
}
static int goalOf(const BattlePassWeeklyQuestPrefs& quest) {
  return passGoal(*tables().DB_Battle_Pass_Weekly_Quest, quest.Id);
}
bool BattlePassDailyQuestPrefs::IsActive() const { return isDone(*this, goalOf(*this)); }
float BattlePassDailyQuestPrefs::Progress() const { return progressOf(*this, goalOf(*this)); }
bool BattlePassWeeklyQuestPrefs::IsActive() const { return isDone(*this, goalOf(*this)); }
float BattlePassWeeklyQuestPrefs::Progress() const { return progressOf(*this, goalOf(*this)); }

void BattlePassPrefs::Refresh() {
  // With the seasons 0 and 1 this goes from 0 to 1 and from 1 back to 0.
  Week = Week < Global::MaxSessionBattlePass - 1 ? Week + 1 : 0;
  Exp = 0;
  Locked = 1;
  Purchased = 0;
  // Only the Id survives the assignment; both statuses fall back to InProgress.
  for (auto& reward : RewardPrefses) reward = {reward.Id};
  for (auto& quest : DailyQuestPrefses) quest = {quest.Id};
  for (auto& quest : WeeklyQuestPrefses) quest = {quest.Id};
  SetLastRefreshTime();
}
void BattlePassPrefs::DailyRefresh() {
  for (auto& quest : DailyQuestPrefses) quest = {quest.Id};
  SetLastRefreshTimeDaily();
}

}  // namespace Game::PrefsV1

namespace Game {

void BattlePassPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(BattlePassPrefs, load);
  if (!load.firstLoad) renewBattlePass(load.gameData);
}
bool renewBattlePass(GameData& data) {
  auto& pass = *data.BattlePassPrefs;
  bool isDay = daysSince(pass.LastDailyRefreshDateTime, pass.LastDailyRefreshTimeBinary) >= 1,
       isSeason = hasEnded(pass.LastRefreshDateTime, pass.LastRefreshTimeBinary, pass.SeasonDays);
  // Refresh clears the daily quests too but leaves the daily stamp alone, so a day that is over
  // needs this call even when the season ends with it.
  if (isDay) pass.DailyRefresh();
  if (isSeason) pass.Refresh();
  return isDay || isSeason;
}
void BattlePassPrefsLoaderV1(const Loading& load) {
  auto& live = *load.gameData.BattlePassPrefs;
  auto& defaults = GameDataDefault::of<PrefsV1::BattlePassPrefs>();
  if (live.Version == 0) {  // of an older pass nothing is kept
    live = defaults;
    live.SetLastRefreshTime();
    live.SetLastRefreshTimeDaily();
    // Without this the next load would wipe the pass again.
    live.Version = 1;
  }
  auto isSame = [](auto& a, auto& b) { return a.Id == b.Id; };
  completeList(live.RewardPrefses, defaults.RewardPrefses, isSame);
  completeList(live.DailyQuestPrefses, defaults.DailyQuestPrefses, isSame);
  completeList(live.WeeklyQuestPrefses, defaults.WeeklyQuestPrefses, isSame);
}

}  // namespace Game
