/*
 * Lists the achievement categories and pays out their steps. The panel and the window share
 * showAchievements(), which selects and sorts the categories and lets each cell fill itself with
 * SetData(). A cell keeps only the tag of its category, so a claim looks up the saved record again
 * and then refills the same cell.
 */
#include "game/liveops/achievement_window.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/db_achievement.h"
#include "game/ui/cell_list.h"
#include "game/ui/claim_button.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIAchievementItem)
REGISTER(AchievementPanelController)
REGISTER(AchievementWindowController)

void UIAchievementItem::SetData(PrefsV1::AchievementElementPrefs& category) {
  category_ = category.Tag;
  // The step and its row are used without a check, so a caller must pass a category that has both.
  // showAchievements() drops the others from its list.
  auto& step = *category.Get();
  auto& row = *step.row();
  _tmpName->set(translate(row.Name));
  std::string goal = ToCurrencyString(std::int64_t(row.ActiveValue));
  _tmpDesc->set(translate(row.Desc, {{"0", goal}}));
  _slider->value = step.Progress();
  _tmpProgress->set(ToCurrencyString(std::int64_t(step.GetCurrentValue())) + "/" + goal);
  _uiCurrencyItem->SetData({row.RewardTag, row.RewardAmount});
  ClaimButton{*_claim, *_completed, *_imgClaim, *_tmpStatus}.show(step.Status);
}
void UIAchievementItem::ButtonClaim() {
  auto* category = player().AchievementPrefs->Get(category_);
  // Each lookup yields null when the one before it failed, so the single test of row covers a
  // missing category, step or row.
  auto* step = category ? category->Get() : nullptr;
  auto* row = step ? step->row() : nullptr;
  if (!row) return;
  if (step->Status != Claimable)
    return toast(step->Status == Claimed ? "Notification/quest_completed" : "Notification/quest_not_complete");
  // The status changes before the popup and the badge are told, so their listeners already find
  // this step claimed.
  step->Status = Claimed;
  sound().play("quest_done");
  signal<RewardX1PopupSignal>().dispatch(reward(row->RewardTag, row->RewardAmount));
  signal<NotificationBadgeSignal>().dispatch("badge_achievement");
  SetData(*category);  // the next step
  FirebaseHandler::Instance()->AchievementComplete(category_, category_);
  FirebaseHandler::Instance()->RewardSource(LocationKey::Achievement, category_, row->RewardTag, row->RewardAmount);
}

void showAchievements(Node& list, const PrefabOf<UIAchievementItem>& cell) {
  std::vector<PrefsV1::AchievementElementPrefs*> shown;
  for (auto& category : player().AchievementPrefs->AchievementElementPrefs)
    if (auto* step = category.Get(); step && step->row()) shown.push_back(&category);
  // Smaller keys come first, so the progress is negated: within one status, 0.8 becomes -0.8 and
  // stands before 0.3. The stable sort keeps equal categories in their saved order.
  auto order = [](auto* category) {
    auto& step = *category->Get();
    return std::pair(claimOrder(step.Status), -step.Progress());
  };
  std::stable_sort(shown.begin(), shown.end(), [&](auto* a, auto* b) { return order(a) < order(b); });
  showCells(list, cell, shown, [](UIAchievementItem& item, auto* category) { item.SetData(*category); });
}
void AchievementPanelController::RefreshUI() {
  _scroll->scrollTo({});
  showAchievements(*_parentContent, _achievementItemTemplate);
}

}  // namespace Game
