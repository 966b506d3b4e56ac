/*
 * Shows the newcomer's gifts a week at a time, pays out a claimable day, and counts down to the
 * next one on an icon. Taps on a cell or on the day itself end in claimNoviceDay, which alone
 * marks a day as claimed. It then signals the icon, whose tick reads the new receive time and
 * starts the wait. When the wait is over the same tick asks the saved record to open a new day.
 */
#include "game/liveops/novice_gift_window.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UINoviceCurrencyItem)
REGISTER(UINoviceEquipmentItem)
REGISTER(UINoviceFragmentItem)
REGISTER(UINoviceHeroItem)
REGISTER(UINoviceRewardItem)
REGISTER(NoviceGiftWindowController)
REGISTER(UINoviceGiftIcon)

static PrefsV1::NoviceGiftPrefs& gifts() { return *player().NoviceGiftPrefs; }

// Returns false and changes nothing when the day is unknown, locked or already claimed, so
// repeated taps are harmless.
bool claimNoviceDay(int id) {
  auto* day = findBy(gifts().NoviceDayPrefses, &PrefsV1::NoviceDayPrefs::Id, id);
  auto* row = tables().DB_Novice_Gift->Get(id);
  if (!day || !row || day->Status != Claimable) return false;
  day->Status = Claimed;
  // Has to be stored before the claim signal, because the icon works out its countdown from this
  // time while handling it.
  gifts().SetReceiveTime();
  signal<RewardPopupSignal>().dispatch(row->Rewards);
  signal<NoviceGiftClaimSignal>().dispatch();
  signal<NotificationBadgeSignal>().dispatch("badge_novice_gift");
  FirebaseHandler::Instance()->RewardSource(LocationKey::Novice_Gift, "Day " + std::to_string(id + 1), row->Rewards);
  return true;
}

// ---- A day.
template <class Base> void NoviceReward<Base>::OnClick() {
  // While the claim overlay is on, a tap on the gift claims the whole day; otherwise the cell
  // reacts as its base does.
  if (claimOverlay->activeSelf()) this->node().template getInParents<UINoviceRewardItem>()->OnBtnClaim();
  else Base::OnClick();
}
void NoviceHeroCard::firstFrame() {
  if (auto* button = get<Button>()) button->clicked.add(this, [this] { OnClick(); });
}
template <class T> static T& makeGift(const PrefabOf<T>& cell, Node& list, bool isWaiting, bool isShown) {
  T& made = cell.make(list);
  made.SetStatus(isWaiting);
  made.node().setActive(isShown);
  return made;
}
void UINoviceRewardItem::SetData(const DB_Novice_Gift_Model& row, const PrefsV1::NoviceDayPrefs& day) {
  day_ = row.Id;
  int number = row.Id + 1;
  bool isSeventh = number % 7 == 0, isLater = number > 14;
  icon->sprite = AtlasManager::Instance().GetNoviceIcon(row.Icon);
  dayText->set(std::to_string(number));
  // Ids start at 0, so the seventh days are ids 6, 13, 20 and 27. Days 7 and 28 have heights of
  // their own; 14 and 21 share -90.
  if (isSeventh) rewardParent->position.y = number == 7 ? 120 : number == 28 ? 70 : -90;
  struct {
    UINoviceRewardItem& day;
    bool isWaiting, isShown;
    // Reads day, so day must stay declared before it: members are initialised in the order of
    // declaration.
    Node& list = *day.rewardParent;
    UICurrencyItem& currency() { return makeGift(day.currencyTemplate, list, isWaiting, isShown); }
    UIEquipmentItem& equipment() { return makeGift(day.equipmentTemplate, list, isWaiting, isShown); }
    UIFragmentItem& fragment() { return makeGift(day.fragmentTemplate, list, isWaiting, isShown); }
    UIHeroItem& hero() { return makeGift(day.heroTemplate, list, isWaiting, isShown); }
  } cells{*this, day.Status == Claimable, isSeventh || !isLater};  // later the large picture stands for an ordinary gift
  // The same seven or so cells serve all the weeks, so the gifts of the week shown before must go
  // first.
  rewardParent->destroyChildren();
  for (auto& line : row.Rewards) fillCell(*line, cells);
  // The first reward gives the day its name and, where the cells are hidden, its amount; a day
  // therefore needs at least one reward.
  auto& first = *row.Rewards.at(0);
  quantityText->set(cells.isShown ? "" : "x" + ToCurrencyString(first.Amount));
  nameText->set(rewardName(first));
  receivedMark->setActive(day.Status == Claimed);
}
void UINoviceRewardItem::OnBtnClaim() {
  if (claimNoviceDay(day_)) receivedMark->setActive(true);
}

// ---- The window.
void NoviceGiftWindowController::created() {
  tabView->RegisterClickEvent([this](int index) {
    weekIndex = index;
    SetUI();
  });
}
void NoviceGiftWindowController::propertiesSet() {
  if (!isReturn()) weekIndex = 0;
  SetUI();
  tick_.cancel();
  tick_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
  OnUpdateTimer();
  signal<NotificationBadgeSignal>().dispatch("badge_novice_gift");
}
void NoviceGiftWindowController::SetUI() {
  for (int i = 0; i < int(dayCells.size()); i++)
    if (auto* row = tables().DB_Novice_Gift->Get(weekIndex * 7 + i))
      dayCells[std::size_t(i)]->SetData(*row, gifts().GetDay(row->Id));
}
void NoviceGiftWindowController::OnUpdateTimer() {
  constexpr int days = 40;
  double left = utcNow().secondsUntil(gifts().GetStartTime().plusDays(days));
  countdown->set(left > 0 ? translate("Novice_Gift_Window/end_time", {{"0", Game::countdown(left, Days)}}) : "");
}

// ---- The icon.
void UINoviceGiftIcon::firstFrame() {
  node().setActive(!gifts().Hidden);
  // A hidden icon stops here and never gets a timer or a subscription.
  if (gifts().Hidden) return;
  signal<NoviceGiftClaimSignal>().add(this, [this] { tick(); });
  every(1, [this] { tick(); }, this);
  tick();
}
void UINoviceGiftIcon::tick() {
  std::string text = translate("Novice_Gift_Window/novice_gift");
  double left = secondsToReturn(gifts().GetLastReceiveTime().plusDays(1));
  // Capped at 86399 seconds, 23:59:59, so that a full day is not shown as 24 hours.
  if (left > 0) text += "\n<size=16>" + countdown(std::min(left, 86'399.), HoursPadded) + "</size>";
  else if (gifts().RefreshNewDay()) signal<NotificationBadgeSignal>().dispatch("badge_novice_gift");
  label->set(text);
}

}  // namespace Game
