/*
 * Fills the page of daily quests and its chests from the player's saved records, and pays out what
 * is claimed. The window calls RefreshUI, which sorts the quests, fills a row for each and then
 * brings the chests up to date. A claimed row calls back into its panel, because its points may
 * open another chest. Rows and chests keep an id or index and look the record up again at each
 * tap; status changes are written straight into those records.
 */
#include "game/liveops/mission_window.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/player_limits.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/cell_list.h"
#include "game/ui/claim_button.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIDailyQuestObject)
REGISTER(UIDailyQuestBonusRewardItem)
REGISTER(DailyQuestPanelController)
REGISTER(MissionWindowController)

// ---- A quest.
void UIDailyQuestObject::SetData(PrefsV1::QuestPrefs& quest, int column) {
  // The id is kept and not the address of the record: RefreshUI sorts the vector in place, after
  // which the same address may hold another quest.
  quest_ = quest.Id;
  column_ = column;
  auto& row = *quest.row();
  int goal = quest.goal(column);
  // Drawing a row is also what moves a finished quest on to Claimable, so ButtonClaim relies on
  // the row having been filled.
  if (quest.Status == InProgress && quest.IsActive(column)) quest.Status = Claimable;
  _imgIcon->sprite = AtlasManager::Instance().GetQuestIcon(quest.Id);
  _tmpDesc->setTerm(row.I2_Desc);
  _tmpDesc->setParam("0", ToCurrencyString(goal));
  _tmpPoint->set(std::to_string(row.Point));
  _sliderProgress->value = quest.Progress(column);
  _tmpProgress->set(ToCurrencyString(quest.GetValue(column)) + "/" + ToCurrencyString(goal));
  auto& line = *row.Reward_Model.at(std::size_t(column));
  _uiCurrencyItem->SetData({line.CurrencyTag, line.Amount});
  ClaimButton{*_claim, *_completed, *_imgClaim, *_tmpStatus}.show(quest.Status);
}
void UIDailyQuestObject::ButtonClaim() {
  auto* quest = findBy(player().DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, quest_);
  if (!quest || !quest->row()) return;
  if (quest->Status != Claimable)
    return toast(quest->Status == Claimed ? "Notification/quest_completed" : "Notification/quest_not_complete");
  auto& line = quest->row()->Reward_Model.at(std::size_t(column_));
  // Set before the reward goes out, so a second tap meets the status check above and gets a toast.
  quest->Status = Claimed;
  sound().play("quest_done");
  EventSummonController::Instance().DailyQuestCompleted(1);
  signal<RewardX1PopupSignal>().dispatch(line);
  // Needs the new status, as the points of the day are summed again from the records.
  node().getInParents<DailyQuestPanelController>()->UpdateQuestBonus();
  SetData(*quest, column_);
  signal<NotificationBadgeSignal>().dispatch("badge_daily_quest");
  auto& log = *FirebaseHandler::Instance();
  log.DailyQuestComplete(quest_);
  log.RewardSource(LocationKey::Daily_Quest, quest_, line->CurrencyTag, line->Amount);
}

// ---- A chest.
static PrefsV1::QuestBonusPrefs* chestOf(int id) {
  auto& chests = player().DailyQuestBonusPrefs->QuestBonusPrefs;
  // Gives null for -1, the index of a chest not yet filled, and for one beyond the saved list.
  return id >= 0 && std::size_t(id) < chests.size() ? &chests[std::size_t(id)] : nullptr;
}
void UIDailyQuestBonusRewardItem::SetData(int chest, const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  chest_ = chest;
  auto* state = chestOf(chest);
  _claim->setActive(state && state->IsUnlock && !state->IsRewarded);
  _completed->setActive(state && state->IsRewarded);
}
void UIDailyQuestBonusRewardItem::OnClick() {
  auto* state = chestOf(chest_);
  if (state && state->IsUnlock && !state->IsRewarded) OnClaim();
  else UICurrencyItem::OnClick();
}
void UIDailyQuestBonusRewardItem::OnClaim() {
  // Expects an existing chest that is unlocked and not yet rewarded; OnClick checks this before it
  // calls.
  chestOf(chest_)->IsRewarded = true;
  sound().play("chest_open");
  signal<RewardX1PopupSignal>().dispatch(reward(Prefs().Tag, Prefs().Value));
  // Passes a copy, so that SetData is not handed a reference to the very values it is replacing.
  SetData(chest_, PrefsV1::CurrencyPrefs(Prefs()));
  signal<NotificationBadgeSignal>().dispatch("badge_daily_quest");
}

// ---- The page of the day.
void DailyQuestPanelController::propertiesSet() {
  // The page can be opened many times; without the cancel each opening could leave one more timer
  // running.
  tick_.cancel();
  tick_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
  OnUpdateTimer();
}
void DailyQuestPanelController::OnUpdateTimer() {
  _tmpTimer->set(translate("Common/refresh_in") + " " + countdown(secondsToMidnightAfter(utcNow()), Hours));
}
void DailyQuestPanelController::RefreshUI() {
  _scroll->scrollTo({});
  int column = Global::GetTypeDailyQuest();
  auto& quests = player().DailyQuestPrefs->QuestPrefs;
  // Sorts by claim order, then by progress with the sign turned, so that of two quests with equal
  // status the one at 0.8 comes before the one at 0.3. Equal pairs keep their order.
  std::stable_sort(quests.begin(), quests.end(), [&](auto& a, auto& b) {
    return std::pair(claimOrder(a.Status), -a.Progress(column)) < std::pair(claimOrder(b.Status), -b.Progress(column));
  });
  // Pointers are taken after the sort, which would otherwise change what they point to. Quests
  // without a table row are left out, since SetData uses the row unchecked.
  std::vector<PrefsV1::QuestPrefs*> shown;
  for (auto& quest : quests)
    if (quest.row()) shown.push_back(&quest);
  showCells(*_parentContent, _dailyQuestItemTemplate, shown,
            [&](UIDailyQuestObject& row, auto* quest) { row.SetData(*quest, column); });
  UpdateQuestBonus();
}
void DailyQuestPanelController::UpdateQuestBonus() {
  auto& table = *tables().DB_Daily_Quest;
  int all = table.SumPoints(), points = player().DailyQuestPrefs->SumPoints();
  // 60 points of 100 fill the bar to 0.6; the test for zero avoids a division when the table holds
  // no points.
  _progressBar->value = all > 0 ? std::min(1.f, float(points) / float(all)) : 0;
  pointsText->set(std::to_string(points) + "/" + std::to_string(all));
  // One id serves the cell, the table row and the saved chest, so all three must be in the same
  // order.
  for (int id = 0; id < int(_bonusRewards.size()); id++) {
    auto* row = table.GetBonus(id);
    auto* chest = chestOf(id);
    if (!row || !chest || row->DB_Rewards.empty()) continue;
    // Reaching the points exactly is enough. The flag is not taken back here if the points are
    // lower later.
    if (points >= row->Point) chest->IsUnlock = true;
    auto& line = *row->DB_Rewards[0];
    _bonusRewards[std::size_t(id)]->SetData(id, {line.CurrencyTag, line.Amount});
  }
}

// ---- The window.
void MissionWindowController::created() {
  _tabview->RegisterClickEvent([this](int index) { OnTabviewChanged(index); });
  // A hidden window needs no refresh, as propertiesSet fills both pages when it is opened.
  signal<NewDaySignal>().add(this, [this] {
    if (isVisible()) propertiesSet();
  });
}
void MissionWindowController::propertiesSet() {
  _panelDailyQuest->RefreshUI();
  _panelAchievement->RefreshUI();
  // The badges are told after the refresh, because filling the rows can make quests claimable.
  signal<NotificationBadgeSignal>().dispatch("badge_daily_quest");
  signal<NotificationBadgeSignal>().dispatch("badge_achievement");
}
void MissionWindowController::OnTabviewChanged(int index) {
  if (index == 0) {
    _panelAchievement->hide();
    _panelDailyQuest->show();
  } else if (index == 1) {
    _panelDailyQuest->hide();
    _panelAchievement->show();
  }
}

}  // namespace Game
