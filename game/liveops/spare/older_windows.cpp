/*
 * Draws a chest for quest points and a login calendar, both from the player's save. The chest
 * compares the points with its row to tell whether it can be opened. The calendar popup builds one
 * cell for each saved day, moves a single highlight to the day that can be claimed, and lets its
 * claim button press that day's cell. A cell needs SetData before its clicks mean anything.
 */
#include "game/liveops/spare/older_windows.h"
#include "engine/text/translate.h"
#include "game/liveops/daily_reward_popup.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(DailyQuestWindowController)
REGISTER(UIDailyQuestBonus)
REGISTER(UIDailyLoginBase)
REGISTER(DailyLoginPopupController)
REGISTER(DailyLoginX2PopupController)

void DailyQuestWindowController::created() { signal<NotificationBadgeSignal>().dispatch("badge_daily_quest"); }

// ---- The chest.
PrefsV1::QuestBonusPrefs* UIDailyQuestBonus::chest() const {
  // Null before SetData, and when the save has fewer chests than the table: with 5 saved, Id 5
  // finds none. Callers check this before isReached, which reads model_ directly.
  auto& chests = player().DailyQuestBonusPrefs->QuestBonusPrefs;
  return model_ && std::size_t(model_->Id) < chests.size() ? &chests[std::size_t(model_->Id)] : nullptr;
}
bool UIDailyQuestBonus::isReached() const { return player().DailyQuestPrefs->SumPoints() >= model_->Point; }
void UIDailyQuestBonus::SetData(const DB_Daily_Quest_Bonus_Model& model) {
  model_ = &model;
  points->set(std::to_string(model.Point));
  auto* state = chest();
  if (!state) return;
  if (!state->IsRewarded && isReached()) state->IsUnlock = true;
  // IsRewarded is asked first, so an emptied chest stays on _done whatever the points say.
  skeleton->restart(state->IsRewarded ? _done : isReached() ? _stand_b : _stand_a, true);
}
void UIDailyQuestBonus::ButtonClick() {
  auto* state = chest();
  if (!state) return;
  if (state->IsRewarded) return toast("Notification/reward_received");
  if (!isReached()) return toast("Notification/require_quest_number", {{"0", std::to_string(model_->Point)}});
  // Marked before the reward goes out, so a second tap ends in the toast above.
  state->IsRewarded = true;
  skeleton->restart(_open, false);
  signal<RewardPopupSignal>().dispatch(model_->DB_Rewards);
  signal<NotificationBadgeSignal>().dispatch("badge_daily_quest");
}

// ---- The calendar.
void UIDailyLoginBase::SetData(const DB_Daily_Login_Model& row, const PrefsV1::DayLoginPrefs& day) {
  day_ = day.DayNumber;
  title->setParam("DAY", row.Title);
  background->sprite = day.IsRewarded ? spriteOff : spriteOn;
  received->setActive(day.IsRewarded);
}
void UIDailyLoginBase::OnClicked() {
  // Just the day next in line can be claimed; a tap on another cell does nothing.
  if (day_ != player().DailyLoginPrefs->LastDayReceiveNumber || !claimLoginDay(1)) return;
  background->sprite = spriteOff;
  received->setActive(true);
}
void DailyLoginPopupController::propertiesSet() {
  player().DailyLoginPrefs->UnlockNewDay();
  signal<NotificationBadgeSignal>().dispatch("badge_daily_login");
  showDays();
  // This can run more than once, and without the cancel each run would leave one more timer.
  tick_.cancel();
  tick_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
}
void DailyLoginPopupController::showDays() {
  // The highlight may sit inside a day's cell. It is moved out to the window first, or destroying
  // the cells would take it along.
  highlight->setParent(node());
  highlight->setActive(false);
  dayParent->destroyChildren();
  for (auto& day : player().DailyLoginPrefs->DayLoginPrefs) {
    auto& cell = dayCell.make(*dayParent);
    cell.SetData(tables().DB_Daily_Login->Get(day.DayNumber), day);
    if (!day.IsUnlock || day.IsRewarded) continue;
    highlight->setParent(cell.node());
    highlight->position = {};
    highlight->setActive(true);
  }
  claimImage->sprite = player().DailyLoginPrefs->HasReward() ? claimOn : claimOff;
}
void DailyLoginPopupController::ButtonClaim() {
  auto& calendar = *player().DailyLoginPrefs;
  if (!calendar.HasReward()) return;
  // The cells are made in the order of DayLoginPrefs, so the number of the day serves as a
  // position too; OnClicked checks it against day_.
  dayParent->child(std::size_t(calendar.LastDayReceiveNumber))->need<UIDailyLoginBase>().OnClicked();
  showDays();
}
void DailyLoginPopupController::OnUpdateTimer() {
  auto& calendar = *player().DailyLoginPrefs;
  double left = secondsToMidnightAfter(calendar.GetLastLoginDateTime());
  countdown->node().setActive(!calendar.HasReward() && left > 0);
  countdown->set(translate("Common/time", {{"0", Game::countdown(left, Hours)}}));
}

}  // namespace Game
