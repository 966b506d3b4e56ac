/*
 * Counts progress for daily quests, achievements, the battle pass and the summon event, all in the
 * player's records. A call finds the record by its key, adds the value, and on reaching the goal
 * moves the status from InProgress to Claimable and lights a badge. Nothing is paid out here;
 * claiming happens elsewhere. Daily quests and the battle pass are renewed before they are
 * counted, so that progress lands in the current period. Unknown keys are ignored for daily quests
 * and achievements.
 */
#include "game/core/global.h"
#include "game/progression/achievement_controller.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/daily_quest_controller.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/achievement_prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/quest_progress.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_achievement.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_event_summon.h"
#include "game/ui/notification_badge.h"

namespace Game {

// None of them holds anything: what they count is in the player's records.
#define ONE(Controller)                \
  Controller& Controller::Instance() { \
    static Controller one;             \
    return one;                        \
  }
// Each instance is made at its first use and lives until the program ends.
ONE(DailyQuestController)
ONE(AchievementController)
ONE(BattlePassController)
ONE(EventSummonController)
#undef ONE

static void light(std::string_view badge) { signal<NotificationBadgeSignal>().dispatch(badge); }

// ---- Daily quests.
void DailyQuestController::AddValue(std::string_view questId, int value) {
  renewDailyQuests(player());  // battle may have followed on battle past midnight
  auto* quest = findBy(player().DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, questId);
  if (!quest) return;
  // Added whatever the status is; only the step to Claimable below is limited to quests in
  // progress.
  quest->Value += value;
  // IsActive is asked after the addition, so the count that reaches the goal is already included.
  if (quest->Status != InProgress || !quest->IsActive(Global::GetTypeDailyQuest())) return;
  quest->Status = Claimable;
  light("badge_daily_quest");
}

// ---- Achievements.
static PrefsV1::AchievementElementPrefs* categoryOf(std::string_view tag) { return player().AchievementPrefs->Get(tag); }
// Counting stops once the goal is reached, though the last addition may pass it: with a goal of 10
// and steps of 4 the value goes 4, 8, 12 and then stays. The status is checked separately, so a
// node that already has its value but is still in progress becomes claimable at the next call. A
// null node or one without a row is ignored.
void AchievementController::add(PrefsV1::AchievementNodePrefs* node, int value) {
  auto* row = node ? node->row() : nullptr;
  if (!row) return;
  if (node->Value < row->ActiveValue) node->Value += value;
  if (node->Status != InProgress || node->Value < row->ActiveValue) return;
  node->Status = Claimable;
  light("badge_achievement");
}
// Without an id the count goes to the one node that Get() picks, the same that
// GetCurrentAchievement names.
void AchievementController::AddValue(std::string_view category, int value) {
  if (auto* element = categoryOf(category)) add(element->Get(), value);
}
void AchievementController::AddValue(std::string_view category, std::string_view id, int value) {
  if (auto* element = categoryOf(category)) add(element->Get(id), value);
}
// Gives the value to every node of the category, so several can become claimable in one call.
void AchievementController::AddToAll(std::string_view category, int value) {
  if (auto* element = categoryOf(category))
    for (auto& node : element->AchievementNodePrefs) add(&node, value);
}
// The place is an index into the category's table rows, from 0. One outside them counts nothing,
// so a difficulty or tier without a row does no harm.
void AchievementController::addToStep(std::string_view category, int place) {
  auto& steps = tables().DB_Achievement->Get(category);
  if (place >= 0 && place < int(steps.size())) AddValue(category, steps[std::size_t(place)].Id, 1);
}
void AchievementController::AddByDifficulty(std::string_view category) {
  addToStep(category, int(player().AdventurePrefs->CurrentDifficulty));
}
// Tiers 2 to 5 have steps of their own at places 0 to 3, so tier 4 counts for place 2. Other tiers
// add one to the category's current node.
void AchievementController::awakened(std::string_view category, int tier) {
  if (tier >= 2 && tier <= 5) addToStep(category, tier - 2);
  else AddValue(category, 1);
}
bool AchievementController::IsComplete(std::string_view category, std::string_view id) const {
  auto* element = categoryOf(category);
  auto* node = element ? element->Get(id) : nullptr;
  // Only a claimed node counts as complete; one that is merely claimable does not.
  return node && node->Status == Claimed;
}
std::string AchievementController::GetCurrentAchievement(std::string_view category) const {
  auto* element = categoryOf(category);
  auto* node = element ? element->Get() : nullptr;
  return node ? node->Id : std::string();
}

// ---- The battle pass.
void BattlePassController::AddValueDaily(std::string_view questTag, int value) {
  // Renewed first, because the record to advance may still belong to a past day.
  renewBattlePass(player());
  auto* row = tables().DB_Battle_Pass_Daily_Quest->GetModel(questTag);
  // The badges light only when advance reports true, not at each count.
  if (!advance(player().BattlePassPrefs->DailyQuestPrefses, row, value)) return;
  light("badge_battle_pass");
  light("badge_battle_pass_daily");
}
void BattlePassController::AddValueWeekly(std::string_view questTag, int value) {
  renewBattlePass(player());
  auto* row = tables().DB_Battle_Pass_Weekly_Quest->GetModel(questTag);
  if (!advance(player().BattlePassPrefs->WeeklyQuestPrefses, row, value)) return;
  light("badge_battle_pass");
  light("badge_battle_pass_weekly");
}
// Finds the first level whose requirement lies above the player's experience. With requirements of
// 100 and 250, an experience of 100 has passed row 0 and gives row 1. The last level is returned
// however high the experience is. The result is null when the table ends before that, so callers
// must check it.
const DB_Battle_Pass_Model* BattlePassController::GetBattlePassModel() const {
  int exp = player().BattlePassPrefs->Exp;
  for (int id = 0;; id++) {
    auto* row = tables().DB_Battle_Pass->GetModel(id);
    if (!row || exp < row->ExpRequire || id == Global::MaxLevelBattlePass - 1) return row;
  }
}

// Dispatches all four at once, without asking whether anything can be claimed.
void lightPassBadges() {
  for (auto* key : {"badge_battle_pass", "badge_battle_pass_reward", "badge_battle_pass_daily", "badge_battle_pass_weekly"})
    signal<NotificationBadgeSignal>().dispatch(key);
}

// ---- The summon event.
void EventSummonController::AddValue(std::string_view questTag, int value) {
  // The result is dropped, since no badge hangs on it.
  advance(player().EventSummonPrefs->QuestPrefses, tables().DB_Event_Summon_Quest->GetModel(questTag), value);
}

}  // namespace Game
