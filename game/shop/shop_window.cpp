/*
 * Fills the shop's tiles from table rows and turns their buttons into purchases, chests,
 * confirmations and gifts for breaks. A tile finds its row in firstFrame, and later clicks and
 * timers rely on that. Money packs go to App::Iap. Materials and the lasting offers go through
 * askToBuy to the confirm popup, which does the spending itself. The gift tiles and the daily gems
 * work out from times in the player's prefs whether a button is ready, and hand their rewards on
 * as popup signals.
 */
#include "game/shop/shop_window.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/core/string_extensions.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/ads.h"
#include "game/services/firebase_handler.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIShopPurchaseItem)
REGISTER(UIShopGachaItem)
REGISTER(UIShopMaterialItem)
REGISTER(UIShopAdsItem)
REGISTER(UIListViewHotDeal)
REGISTER(UIHotDealItem)
REGISTER(ShopWindowController)
REGISTER(ShopBuyConfirmPopupController)
OPENS(ShopBuyConfirmPopupSignal, ScreenIds::BUY_CONFIRM_POPUP, inHome)

// ---- Packs for money.
void UIShopPurchaseItem::firstFrame() {
  // Only the address is kept, so the row has to outlive the tile; OnClickBuy and Package read it
  // later.
  row_ = &tables().DB_Shop->Pack(id);
  // The label counts the first reward only, and at() throws for a pack without rewards. An amount
  // of 500 with a BonusValue of 50 reads 500 (+50), the +50 in green.
  std::string many = ToCurrencyString(row_->DB_Reward_Models.at(0)->Amount);
  if (row_->BonusValue > 0) many += " (" + coloured("green", "+" + ToCurrencyString(row_->BonusValue)) + ")";
  amount->set(many);
  price->set(App::Iap->PriceText(row_->Name));
  vip->set(inlineIcon("ico_vip_point") + " <size=26>" +
           coloured(Colours::HEX(ColorName::Lime), ToCurrencyString(row_->VipPoint)) + "</size>");
  showBadge();
  // Runs after a purchase of any pack; showBadge looks up its own id, so the bought model can be
  // ignored.
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) { showBadge(); });
}
// The badge shows until the bought amount rises above zero. Without a record for this id it stays
// as it was.
void UIShopPurchaseItem::showBadge() {
  if (auto* bought = player().ShopPrefs->Get(id)) firstBadge->setActive(bought->Amount <= 0);
}
void UIShopPurchaseItem::OnClickBuy() { App::Iap->Purchase(row_->Name); }

// ---- Chests.
void UIShopGachaItem::firstFrame() {
  row_ = tables().DB_Shop->GetGachatem(id);
  if (!row_) fail("the shop has no chest " + std::to_string(id));
  price->set(priceText(*row_->ItemPrice));
}
// A price of zero goes through a break, any other price through canPay and then a question. Both
// ways end in the same open call.
void UIShopGachaItem::OnClick() {
  auto& cost = *row_->ItemPrice;
  auto open = [type = gachaType] { signal<GachaEquipmentPopupSignal>().dispatch(type); };
  if (cost.Amount == 0) return forBreak(Placement::SHOP_SILVER_CHEST_1, open);
  if (!canPay(cost)) return;
  // The callback holds the row and open but not this, so it does not need the tile when the answer
  // comes.
  askToPay("Shop_Window/gacha_confirm", cost.CurrencyTag, cost.Amount, [row = row_, open] {
    auto& paid = *row->ItemPrice;
    // Only gems are reported as consumed; a chest with another price opens without that event.
    if (paid.CurrencyTag == EnumCurrency::Gem)
      FirebaseHandler::Instance()->GemConsume(LocationKey::Shop_Secret_Chest, row->ItemTag, paid.Amount);
    open();
  });
}

// ---- Materials.
static void askToBuy(const DB_Shop_Material_Model& row) {
  // Nothing is paid here. What is bought goes first and what it costs second; the popup spends
  // when ButtonBuyConfirm runs.
  signal<ShopBuyConfirmPopupSignal>().dispatch(
      {row.ItemBuy->CurrencyTag, row.ItemBuy->Amount, row.ItemPrice->CurrencyTag, row.ItemPrice->Amount});
}
void UIShopMaterialItem::firstFrame() {
  auto* row = tables().DB_Shop->GetMaterialItem(id);
  if (!row) fail("the shop has no material " + std::to_string(id));
  currencyItem->SetData({row->ItemBuy->CurrencyTag, row->ItemBuy->Amount});
  price->set(priceText(*row->ItemPrice));
}
// Dereferences the row unchecked, which rests on the fail in firstFrame for an unknown id.
void UIShopMaterialItem::OnClickBuy() { askToBuy(*tables().DB_Shop->GetMaterialItem(id)); }

// ---- Gifts for breaks.
const DB_Shop_Admob_Model* currentVideoGifts() {
  // Counts open stages instead of remembering the last open row. With the stages of three rows
  // open, reached goes from -1 to 2 and Get(2) is the set. This fits only while stages open in the
  // order of the rows.
  const DB_Shop_Admob_Model* set = nullptr;
  int reached = -1;
  for (auto* row : tables().DB_Shop_Admob->DB_Values())
    if (auto* stage = player().AdventurePrefs->FindStage(row->StageUnlocked); stage && stage->Status != StageLocked)
      ++reached;
  if (reached >= 0) set = tables().DB_Shop_Admob->Get(reached);
  return set;
}
// A tile's index picks its placement here, so the order has to match the Rewards and Cooldowns of
// the sets. The number of entries also caps the index in UIShopAdsItem::firstFrame.
static constexpr std::string_view giftPlaces[] = {Placement::SHOP_GOLD,   Placement::SHOP_GEM, Placement::SHOP_SCROLL,
                                                  Placement::SHOP_TICKET, Placement::SHOP_BOX, Placement::SHOP_EQUIP};

// Cooldowns are in minutes: 30 becomes 1800 seconds after the last receipt. Neither the saved item
// nor the index is checked here, so the caller must have done it.
static double secondsOfRest(const DB_Shop_Admob_Model& set, std::size_t index) {
  return secondsToReturn(
      player().ShopAdPrefs->GetItem(int(index))->GetLastReceiveTime().plusSeconds(set.Cooldowns[index] * 60));
}
// Used up means that videos are ready in general but not for this placement; if none is ready at
// all, only the cooldown counts. With 600 seconds of cooldown left and 7200 to midnight, a used-up
// placement gives 7200.
double secondsToVideoGift(const DB_Shop_Admob_Model& set, std::size_t index) {
  double left = secondsOfRest(set, index);
  auto& videos = *App::IronSource;
  bool isUsedUp = videos.IsRewardedAdReady() && !videos.IsRewardedAdReady(giftPlaces[index]);
  return isUsedUp ? std::max(left, secondsToMidnightAfter(utcNow())) : left;
}
void UIShopAdsItem::firstFrame() {
  set_ = currentVideoGifts();
  // Later code indexes without checks, so the tile shows only if the index fits rewards, cooldowns
  // and placements alike and has a saved item. The null test must stay first, as the sizes are
  // read through set_.
  bool exists = set_ && index >= 0 &&
                index < int(std::min({set_->Rewards.size(), set_->Cooldowns.size(), std::size(giftPlaces)})) &&
                player().ShopAdPrefs->GetItem(index);
  node().setActive(exists);
  if (!exists) return;
  auto& reward = *set_->Rewards[std::size_t(index)];
  amountText->set("x" + ToCurrencyString(reward.Amount));
  auto& row = *tables().DB_Currency->Get(reward.CurrencyTag);
  Icon->sprite = Sprite::find("inline/" + row.Icon);
  Back->sprite = AtlasManager::Instance().GetBaseItemIcon(lower(row.Rarity));
  every(1, [this] { OnUpdateTimer(); }, this);
}
double UIShopAdsItem::secondsLeft() const { return secondsToVideoGift(*set_, std::size_t(index)); }
// Decides whether OnClickWatch reacts: isWatch_ turns true once no seconds are left, and text,
// background and dot follow it.
void UIShopAdsItem::OnUpdateTimer() {
  nameText->set(nameOf(set_->Rewards[std::size_t(index)]->CurrencyTag));
  double left = secondsLeft();
  isWatch_ = left <= 0;
  buttonText->set(isWatch_ ? translate("Button/btn_watch") : countdown(left, HoursPadded));
  buttonBackground->piece = isWatch_ ? "button_violet_up" : "button_violet_off";
  dot->setActive(isWatch_);
}
void UIShopAdsItem::OnClickWatch() {
  if (isWatch_)
    forBreak(giftPlaces[index], [self = Ref<UIShopAdsItem>(this)] {
      // The tile may be gone when the break ends, so its Ref is tested before the call.
      if (self) self->OnWatch();
    });
}
void UIShopAdsItem::OnWatch() {
  if (secondsOfRest(*set_, std::size_t(index)) > 0) return;  // the last break of the day has used them up, and pays
  // The receipt is stored before the reward goes out, so with a cooldown above zero a second
  // callback stops at the test above.
  player().ShopAdPrefs->GetItem(index)->SetReceiveTime();
  // Refreshes isWatch_ at once; otherwise the button would look ready until the next tick.
  OnUpdateTimer();
  DailyQuestController::Instance().WatchAds();
  RewardLine reward = set_->Rewards[std::size_t(index)];
  auto& events = *FirebaseHandler::Instance();
  std::string what(wordOf(reward->CurrencyTag));
  int amount = reward->Amount;
  // Gear may list several ids. From a,b,,c the empty part is dropped and one of a, b and c is
  // drawn.
  if (auto* gear = reward->CurrencyTag == EnumCurrency::Equipment ? reward->ToEquipment() : nullptr) {
    auto ids = split(gear->ItemId, ',');
    std::erase_if(ids, [](auto& id) { return id.empty(); });
    if (ids.empty()) return;
    // The draw is written to a copy, since the table's row has to keep its whole list for later
    // breaks.
    auto one = std::make_shared<DB_Reward_Equipment_Model>(*gear);
    one->ItemId = ids[std::size_t(generalRandom().range(0, int(ids.size())))];
    reward = RewardLine(one);
  }
  signal<RewardX1PopupSignal>().dispatch(reward);
  events.AdRewardClaim(LocationKey::Shop_Ad, what, amount);
  events.RewardSource(LocationKey::Shop_Ad, what, reward->CurrencyTag, amount);
}
void UIShopAdsItem::CreateRewardItem(const DB_Reward_Model_Base& reward) {
  currencyItem.make(*rewardParent).SetData({reward.CurrencyTag, reward.Amount});
}
void UIShopAdsItem::CreateRewardChestEquipment(const DB_Reward_Model_Base& reward) {
  if (auto* gear = reward.ToEquipment()) chestItem.make(*rewardParent).SetData(pieceOf(gear->ItemId, gear->Amount));
}

// ---- The window.
void ShopWindowController::created() {
  whileShown(*this, [this] { OnUpdateTimer(); });
  // OnUpdateTimer redraws the counter and the time but not the gift's amount or the button's look,
  // so an open window needs this call when the day changes.
  signal<NewDaySignal>().add(this, [this] { SetItemAdsUI(); });
}
void ShopWindowController::propertiesSet() {
  // Coming back keeps the current tab; a fresh opening takes the asked tab, or 0 without
  // properties.
  if (!isReturn()) OpenTabByIndex(hasProperties() ? properties().IndexTabFocus : 0);
  primitiveDeal->setActive(!player().PrimitiveGiftPackPrefs->IsAllPurchased());
  SetItemAdsUI();
  OnUpdateTimer();
  after(0.5f, [] { signal<NotificationBadgeSignal>().dispatch("badge_shop"); }, this);
}
void ShopWindowController::ButtonGoldOfferWall() { App::IronSource->ShowOfferWallAd(Placement::OFFER_SHOP_GOLD); }
void ShopWindowController::ButtonGemOfferWall() { App::IronSource->ShowOfferWallAd(Placement::OFFER_SHOP_GEM); }
void ShopWindowController::openPacks(int tab) {
  FirebaseHandler::Instance()->GiftPackClick();
  signal<GiftPackWindowSignal>().dispatch({tab});
}
// An id without a row does nothing here, unlike in the tiles, which fail.
void ShopWindowController::offer(int id) {
  if (auto* row = tables().DB_Shop->GetMaterialItem(id)) askToBuy(*row);
}

// The daily gems: more each time, and for who has come further.
static int gemGiftsLeft() { return Global::MaxAdsShopCounter - player().AdsShopPrefs->Counter; }
// The row is found by how many gifts are left, not by how many were taken: with a maximum of 5 and
// a counter of 2 it is item 3. Without a row the result is empty, and callers test for that.
static RewardLine nextGemGift() {
  auto* row = tables().DB_Shop->GetAdsItem(gemGiftsLeft());
  if (!row) return {};
  // A map is open when none of its stages is locked, so an empty list counts as open too.
  auto isOpen = [](int map) {
    auto& stages = player().AdventurePrefs->GetStages(map);
    return std::none_of(stages.begin(), stages.end(), [](auto& stage) { return stage.Status == StageLocked; });
  };
  // Map 1 is asked before map 0, or a player with both open would get Hard_Reward instead of
  // Hell_Reward.
  return isOpen(1) ? row->Hell_Reward : isOpen(0) ? row->Hard_Reward : row->Normal_Reward;
}
void ShopWindowController::SetItemAdsUI() {
  auto gift = nextGemGift();
  // A missing row counts as taken, which hides the amount and gives the button its off look.
  bool isTaken = !gift || gemGiftsLeft() <= 0;
  adsTaken->setActive(isTaken);
  adsAmount->node().setActive(!isTaken);
  adsButton->piece = isTaken ? "button_blue_off" : "button_violet_up";
  if (gift) adsAmount->set(ToCurrencyString(gift->Amount));
}
void ShopWindowController::OnUpdateTimer() {
  auto& gems = *player().AdsShopPrefs;
  // Whatever the getter's name says, the value is used as the moment the next gift opens: left
  // counts down to it.
  DateTime next = gems.GetLastWatchDateTime();
  double left = utcNow().secondsUntil(next);
  // Worked out anew on each tick; ButtonPackAds refuses while it is false.
  gems.Watchable = gemGiftsLeft() > 0 && left <= 0;
  std::string text = "(" + std::to_string(gemGiftsLeft()) + "/" + std::to_string(Global::MaxAdsShopCounter) + ")";
  // With a maximum of 5 and a counter of 2 the text starts with (3/5), and a running rest adds its
  // minutes below. With none left the countdown goes to midnight instead.
  if (gemGiftsLeft() <= 0) text += "\n<size=24>" + countdown(secondsToMidnightAfter(next), Hours) + "</size>";
  else if (left > 0) text += "\n<size=24>" + countdown(left, Minutes) + "</size>";
  adsPrice->set(text);
}
void ShopWindowController::giveTester(EnumCurrency tag, int amount) {
  sound().play("button_click");
  // Without a TestController the button clicks and gives nothing.
  if (TestController::HasInstance()) player().SetCurrency(tag, amount);
}
void ShopWindowController::ButtonPackAds() {
  // Chosen before the break and carried into the callback by value, so a counter that changes
  // meanwhile cannot alter the gift.
  auto gift = nextGemGift();
  if (!gift || gemGiftsLeft() <= 0 || !player().AdsShopPrefs->Watchable) return toast("Notification/no_ads_available");
  forBreak("", [self = Ref<ShopWindowController>(this), gift] {
    auto& gems = *player().AdsShopPrefs;
    // Set by hand because the timer would correct it only on its next tick.
    gems.Watchable = false;
    gems.SetLastWatchTime();
    DailyQuestController::Instance().WatchAds();
    signal<RewardX1PopupSignal>().dispatch(gift);
    signal<NotificationBadgeSignal>().dispatch("badge_shop");
    // Only the redrawing needs the window; the gift and the saved time are already dealt with if
    // it has gone.
    if (!self) return;
    self->SetItemAdsUI();
    self->OnUpdateTimer();
  });
}

// ---- Confirming.
void ShopBuyConfirmPopupController::propertiesSet() {
  auto& offer = properties();
  currencyItem->SetData({offer.CurrencyTag, offer.Quantity});
  itemName->set(nameOf(offer.CurrencyTag));
  auto* row = tables().DB_Currency->Get(offer.CurrencyTag);
  description->set(row ? translate("Currency/" + row->Desc) : "");
  int owned = player().GetCurrencyValue(offer.CostTag);
  // Owning exactly the cost is enough: 100 of 100 is good, 99 is lacking.
  ownedText->set(inlineIcon(iconOf(offer.CostTag)) + " " +
                 coloured(owned < offer.CostNumber ? "lacking" : "good", ToCurrencyString(owned)));
  cost->set("<size=48>" + inlineIcon(iconOf(offer.CostTag)) + "</size> " + ToCurrencyString(offer.CostNumber));
}
void ShopBuyConfirmPopupController::ButtonBuyConfirm() {
  // A copy, because the reward is built after close() and must not depend on what becomes of the
  // properties.
  auto offer = properties();
  // TrySpend takes the price only if canPay agreed, and everything below runs only if both did.
  if (!canPay(offer.CostTag, offer.CostNumber) || !player().TrySpend(offer.CostTag, offer.CostNumber)) return;
  if (offer.CostTag == EnumCurrency::Gem)
    FirebaseHandler::Instance()->GemConsume(LocationKey::Shop_Material, wordOf(offer.CurrencyTag), offer.CostNumber);
  DailyQuestController::Instance().ShopBuyed();
  sound().play("ui_purchase");
  close();
  signal<RewardX1PopupSignal>().dispatch(reward(offer.CurrencyTag, offer.Quantity));
}

}  // namespace Game
