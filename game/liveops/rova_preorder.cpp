/*
 * Runs the pre-order of a hero. The home icon fetches the server's time and the opening moment
 * into RovaEventOnline, and both the icon and the popup count down from that record. The popup
 * draws its tiers from RovaPreorderPrefs, where a tier opens once the one before it is taken; free
 * tiers are paid out here and priced ones go to the shop. When the event is completed and gear has
 * been picked in the second popup, the claim hands over hero and gear together. Smaller popups
 * show pictures, and a component picks one of four nodes by remote setting.
 */
#include "game/liveops/rova_preorder.h"
#include "engine/globals/time.h"
#include "engine/platform/http.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/save/game_data.h"
#include "game/services/firebase_controller.h"
#include "game/services/firebase_handler.h"
#include "game/services/web_server.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_items.h"
#include "game/ui/cell_list.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIRovaEventIcon)
REGISTER(CoolDownTime_Rova)
REGISTER(UICurrencyRovaPreorderItem)
REGISTER(UIFragmentRovaPreorderItem)
REGISTER(UIRovaPackTierItem)
REGISTER(UIRovaPreorderEquipmentSelected)
REGISTER(RovaPreorderPopupController)
REGISTER(UIRovaPreorderEquipmentItem)
REGISTER(RovaPreorderEquipmentPopupController)
REGISTER(PopupVideoRova)
REGISTER(PopupRovaInfo)
REGISTER(PopupRovaPreOderEvent)
REGISTER(RovaABTesting_SetActive)
OPENS(RovaPreorderEquipmentPopupSignal, ScreenIds::ROVA_PREORDER_EQUIPMENT_POPUP, inHome)
OPENS(PopupRovaPreOderEvent_Signal, ScreenIds::PopupRovaPreOderEvent, inHome)

// ---- When she comes.
static void askForTime(Component& owner, std::function<void(const HttpReply&)> then) {
  askServer({.path = "Korvanth/TimeEndEvent.php", .timeout = 5}, std::move(then), &owner);
}
static std::string timeToRova() {
  auto& online = *player().RovaEventOnline;
  // True means the server's time is known, so false leads to the connection text rather than to a
  // count from an empty date.
  if (!online.IsNoConnection) return coloured("#80FF00", translate("Common/internet_connection"));
  double left = online.now().secondsUntil(online.TimeOpen);
  return left > 0 ? countdown(left, Days) : coloured("#80FF00", translate("Common/open"));
}
void UIRovaEventIcon::firstFrame() {
  label->set("");
  askForTime(*this, [this](const HttpReply& reply) {
    // Cleared first, so a failed or unreadable answer leaves the event marked as unknown instead
    // of counting on from an earlier one.
    player().RovaEventOnline->IsNoConnection = false;
    if (reply.ok()) try {
        auto told = fromJson<RovaEventOnline>(reply.body);
        DateTime now, opens;
        // Both times are read before anything is stored. One that cannot be read ends in the catch
        // below, and the old record stays with its flag cleared.
        if (!DateTime::read(told.timeNow, now) || !DateTime::read(told.timeOpen, opens)) fail("its times cannot be read");
        told.TimeNow = now;
        told.TimeOpen = opens;
        told.Received = utcNow();
        told.IsNoConnection = true;
        player().RovaEventOnline = told;
      } catch (const std::exception& error) { logWarning("The pre-order event: " + std::string(error.what())); }
    // Started inside the reply, so the label stays empty until the reply is in.
    every(1, [this] { OnUpdateTimer(); }, this);
  });
}
void UIRovaEventIcon::OnUpdateTimer() { label->set(timeToRova()); }
void UIRovaEventIcon::OnClickEvent() {
  FirebaseHandler::Instance()->RovaNewEventClick();
  signal<RovaPreorderPopupSignal>().dispatch();
}

void CoolDownTime_Rova::show(const Maybe<Ref<Node>>& look) {
  // Compares addresses, not contents, so show has to be given one of the three members themselves.
  // The temporary in show({}) matches none of them and hides all three.
  for (auto* each : {&countdownObject, &noConnection, &ended})
    if (*each) (*each)->setActive(each == &look);
}
void CoolDownTime_Rova::enabled() {
  show({});
  // A job from an earlier enabling is dropped first, or two of them would tick after the next
  // reply.
  ticking_.cancel();
  askForTime(*this, [this](const HttpReply& reply) {
    if (!reply.ok()) return show(noConnection);
    DateTime now;
    if (!DateTime::read(reply.body, now)) return;
    if (now >= end) return show(ended);
    // Turns the server's end into a moment on our clock, so a device clock that is off does no
    // harm: with the server at 12:00, the end at 13:00 and our clock at 15:30, stops_ becomes
    // 16:30.
    stops_ = utcNow().plusSeconds(now.secondsUntil(end));
    show(countdownObject);
    ticking_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
  });
}
void CoolDownTime_Rova::OnUpdateTimer() {
  double left = utcNow().secondsUntil(stops_);
  label->set(countdown(left, DaysInWords));
  if (left > 0) return;
  show({});
  ticking_.cancel();
}

// ---- The gifts.
static const DB_Rova_Preorder_Model& tierRow(int id) {
  // An id without a row ends in fail, so callers use the reference without a check.
  if (auto* row = tables().DB_Rova_Preorder->GetModel(id)) return *row;
  fail("the pre-order has no gift " + std::to_string(id));
}
static bool isTaken(int tier) {
  // A tier that the save does not hold counts as not taken.
  auto* state = player().RovaPreorderPrefs->GetTier(tier);
  return state && state->Purchased == 1;
}
// Tier 0 has nothing before it; tier 3, for example, opens once tier 2 has Purchased == 1.
bool UIRovaPackTierItem::isOpen() const { return tierId == 0 || isTaken(tierId - 1); }
void UIRovaPackTierItem::firstFrame() {
  auto& row = tierRow(tierId);
  // fillCell asks this object for a cell of the kind a reward line needs, and it makes them under
  // rewardParent from the tier's own prefabs. They are made once, here; UpdateUI leaves them
  // alone.
  struct {
    UIRovaPackTierItem& tier;
    UICurrencyItem& currency() { return tier.currencyTemplate.make(*tier.rewardParent); }
    UIFragmentItem& fragment() { return tier.fragmentTemplate.make(*tier.rewardParent); }
  } cells{*this};
  for (auto& line : row.DB_Rewards) fillCell(*line, cells);
}
void UIRovaPackTierItem::UpdateUI() {
  auto& row = tierRow(tierId);
  tierText->set(translate("Rova_Preorder_Window/tier") + " " + std::to_string(row.Id + 1));
  priceText->set(row.Price == 0 ? translate("Button/btn_free") : App::Iap->PriceText(row.Name));
  overlay->setActive(!isOpen());
  claimed->setActive(isTaken(tierId));
  buyButton->setActive(!isTaken(tierId));
}
void UIRovaPackTierItem::OnBtnBuy() {
  auto& row = tierRow(tierId);
  auto* state = player().RovaPreorderPrefs->GetTier(tierId);
  if (!state || state->Purchased == 1) return;
  // The message key counts from one: tier 2, while still closed, shows buy_pre_item_3.
  if (!isOpen()) return toast("Rova_Preorder_Window/buy_pre_item_" + std::to_string(tierId + 1));
  // Priced tiers end here and the shop takes over. What follows is for free ones, marked as taken
  // before the reward goes out, so a second press finds Purchased == 1 and stops.
  if (row.Price != 0) return App::Iap->Purchase(row.Name);
  state->Purchased = 1;
  signal<RewardPopupSignal>().dispatch(row.DB_Rewards);
  FirebaseHandler::Instance()->RewardSource(LocationKey::Rova_Preorder, "Tier " + std::to_string(tierId), row.DB_Rewards);
  signal<NotificationBadgeSignal>().dispatch("badge_rova_preorder");
}

// ---- The popup.
void RovaPreorderPopupController::created() {
  every(1, [this] { OnUpdateTimer(); }, this);
}
void RovaPreorderPopupController::propertiesSet() {
  auto& event = *player().RovaPreorderPrefs;
  for (auto& tier : tiers) tier->UpdateUI();
  // Of notice, button and mark exactly one shows: the notice while tiers are missing, the button
  // when complete but unclaimed, the mark after the claim.
  bool isComplete = event.IsCompleted();
  notice->setActive(!isComplete);
  claimButton->setActive(isComplete && !event.IsClaimed);
  claimedMark->setActive(isComplete && event.IsClaimed);
  bool hasGear = !event.EquipmentPrefs.Id.empty();
  selectButton->setActive(!hasGear);
  equipmentSelected->node().setActive(hasGear);
  // The cell gets a copy of the chosen gear, not the saved record itself.
  if (hasGear) equipmentSelected->SetData(std::make_shared<PrefsV1::EquipmentPrefs>(event.EquipmentPrefs));
  OnUpdateTimer();
  signal<NotificationBadgeSignal>().dispatch("BADGE_ROVA_TIER_PREE");
  signal<NotificationBadgeSignal>().dispatch("BADGE_ROVA_VIDEO");
}
void RovaPreorderPopupController::OnUpdateTimer() {
  // The timer is started once in created and goes on while the popup is hidden, so those ticks are
  // skipped here.
  if (isVisible()) countdown->set(timeToRova());
}
void RovaPreorderPopupController::OnBtnInfo() {
  FirebaseHandler::Instance()->RovaShowInfoClick();
  signal<PopupRovaInfo_Signal>().dispatch();
}
void RovaPreorderPopupController::OnBtnWatchVideo() {
  FirebaseHandler::Instance()->RovaWatchVideoClick();
  signal<PopupVideoRova_Signal>().dispatch();
}
void UIRovaPreorderEquipmentSelected::OnClick() {
  // After the claim the gear is settled, and a tap no longer opens the choice.
  if (player().RovaPreorderPrefs->IsClaimed) return;
  // Runs when the second popup is confirmed. It reaches the save through player() and captures
  // nothing, so it does not depend on this cell still being there.
  signal<RovaPreorderEquipmentPopupSignal>().dispatch({[](const PrefsV1::EquipmentPrefs& chosen) {
    player().RovaPreorderPrefs->EquipmentPrefs = chosen;
    player().SaveSoon();
  }});
}
// The button for an empty place and the gear cell share one way in, so the IsClaimed check covers
// both.
void RovaPreorderPopupController::OnBtnSelectEquipment() { equipmentSelected->OnClick(); }
void RovaPreorderPopupController::OnBtnClaim() {
  auto& event = *player().RovaPreorderPrefs;
  if (event.EquipmentPrefs.Id.empty()) return toast("Notification/equipment_not_selected");
  auto* row = tables().DB_Heroes->Get("Rova");
  // The hero's row is looked up before OnClaimRova, so without a row the event stays unclaimed and
  // nothing is handed out.
  if (event.IsClaimed || !event.IsCompleted() || !row) return;
  event.OnClaimRova();
  signal<RewardPopupSignal>().dispatch(
      std::vector<RewardLine>{heroReward(row->HeroName, row->HeroRarity), gearReward(event.EquipmentPrefs.Id)});
  player().SaveOnline();
  signal<NotificationBadgeSignal>().dispatch("badge_rova_preorder");
  propertiesSet();
}

// ---- The gear that comes with her: the best of one set.
void RovaPreorderEquipmentPopupController::propertiesSet() {
  std::vector<const DB_Item_Model*> choice;
  for (auto* item : tables().DB_Items->GetAllItemBySetId("4"))
    if (item->Star == 3) choice.push_back(item);
  showCells(*equipmentParent, equipmentTemplate, choice, [this](UIRovaPreorderEquipmentItem& cell, auto* item) {
    cell.SetData(pieceOf(item->Id, 1));
    // The id is copied into the callback, because it runs on a later tap, after this loop is over.
    cell.chosen = [this, id = item->Id] { select(id); };
  });
  // Opens on the gear chosen before. The first time it falls back to the first item of the list.
  std::string current = player().RovaPreorderPrefs->EquipmentPrefs.Id;
  if (current.empty() && !choice.empty()) current = choice.front()->Id;
  select(current);
}
void RovaPreorderEquipmentPopupController::select(std::string_view itemId) {
  // Kept as a copy, since itemId may view a string that is local to the caller, as it is in
  // propertiesSet, and OnBtnConfirm needs the id later.
  chosen_ = itemId;
  equipmentParent->eachInChildren<UIRovaPreorderEquipmentItem>([&](UIRovaPreorderEquipmentItem& cell) {
    bool isIt = cell.EquipmentPrefs() && cell.EquipmentPrefs()->Id == chosen_;
    cell.selected->setActive(isIt);
    if (isIt) bigEquipment->SetData(cell.EquipmentPrefs());
  });
  if (auto* item = tables().DB_Items->Get(chosen_))
    GearTexts{*itemName, *itemType, *requirement, *attributesPanel, *setElementsPanel, *setEffectsPanel}.show(*item);
}
void RovaPreorderEquipmentPopupController::OnBtnConfirm() {
  auto* item = tables().DB_Items->Get(chosen_);
  if (!item) return toast("Notification/equipment_not_selected");
  // The choice is handed over before close(), because hiding clears the callback.
  if (properties().OnEquipmentSelected) properties().OnEquipmentSelected({item->Id, item->EquipmentType, 1});
  close();
}
// Drops the callback with the popup, so one given for an earlier opening is not called by a later
// one.
void RovaPreorderEquipmentPopupController::hiding() { properties().OnEquipmentSelected = nullptr; }

// ---- Pictures of her.
void PopupVideoRova::enabled() { shownAt_ = clock().unscaledNow; }
void PopupVideoRova::propertiesSet() {
  bool isTaken = player().RovaPreorderPrefs->IsClaimGemAfterWatchedVideo;
  gem->SetData({EnumCurrency::Gem, giftAmount});
  takeButton->setActive(!isTaken);
  takenMark->setActive(isTaken);
}
void PopupVideoRova::ButtonReceiveGem() {
  // Sets the flag and reads its old value in one step: the first press gets false and goes on, a
  // second one gets true and leaves without another gift.
  if (std::exchange(player().RovaPreorderPrefs->IsClaimGemAfterWatchedVideo, true)) return;
  signal<RewardX1PopupSignal>().dispatch(reward(EnumCurrency::Gem, giftAmount));
  // Draws again to swap the button for the mark.
  propertiesSet();
}
void PopupVideoRova::ButtonClose() {
  close();
  FirebaseHandler::Instance()->PopupClosed("rova_pre-order_video", shownAt_);
}
void PopupRovaPreOderEvent::enabled() { shownAt_ = clock().unscaledNow; }
void PopupRovaPreOderEvent::propertiesSet() { FirebaseHandler::Instance()->RovaShowPopupArt(); }
void PopupRovaPreOderEvent::ButtonClose() {
  close();
  FirebaseHandler::Instance()->PopupClosed("rova_pre-order_event", shownAt_);
}
void PopupRovaPreOderEvent::ButtonGo() {
  close();
  FirebaseHandler::Instance()->RovaPopupArtClick();
  signal<RovaPreorderPopupSignal>().dispatch();
}

void RovaABTesting_SetActive::created() {
  auto& settings = FirebaseController::Instance()->RemoteSettings;
  // The last branch serves ab_rova_preorder_free_reward, which is also the default of type.
  int choice = type == ERovaABTestType::ab_rova_preorder_watch_video ? settings.ab_rova_preorder_watch_video
               : type == ERovaABTestType::ab_rova_preorder_buy_tier2 ? settings.ab_rova_preorder_buy_tier2
                                                                     : settings.ab_rova_preorder_free_reward;
  const Maybe<Ref<Node>>* objects[] = {&object0, &object1, &object2, &object3};
  // Outside 1 to 3 the first node is taken: 2 shows object2, while 7 or -1 shows object0. Nodes
  // that were not set are passed over below.
  if (choice < 1 || choice > 3) choice = 0;
  for (int i = 0; i < 4; i++)
    if (*objects[i]) (*objects[i])->setActive(i == choice);
}

}  // namespace Game
