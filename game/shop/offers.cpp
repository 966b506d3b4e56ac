/*
 * Shows the first-purchase gift, the starter pack and the super sale, as popups, shop panels and
 * icons. What is paid for goes through App::Iap->Purchase, and the views learn of the result from
 * its signals or from their own timers. The gift is different: a purchase unlocks it, and claim()
 * here hands it over once. Popup and panel of one offer share their logic through common
 * functions, so both follow the same record.
 */
#include "game/shop/offers.h"
#include "engine/globals/time.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/save/game_data.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/ui/countdown.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(FirstPurchasePopupController)
REGISTER(FirstPurchasePackPanelController)
REGISTER(StarterPackagePopupController)
REGISTER(StarterPackPanelController)
REGISTER(UIStarterPackIcon)
REGISTER(SuperSalePopupController)
REGISTER(UISuperSaleIcon)

static constexpr int StarterPack = 9, SuperSale = 55;
static const DB_Shop_Purchase_Model& packRow(int id) { return tables().DB_Shop->Pack(id); }
// Under the name on an icon, while time is left.
static std::string iconLabel(std::string_view term, double seconds) {
  std::string text = translate(term);
  return seconds > 0 ? text + "\n<size=16>" + countdown(seconds, HoursPadded) + "</size>" : text;
}

// ---- The first purchase.
std::vector<RewardLine> FirstPurchaseOffer::gifts() {
  std::vector<RewardLine> lines;
  for (auto* row : tables().DB_First_Purchase->GetAll()) {
    if (!row) continue;
    // Heroes and fragments also need a name and a rarity; for other currencies the amount is
    // enough.
    if (row->CurrencyTag == EnumCurrency::Hero) lines.push_back(heroReward(row->Name, row->RarityType, row->Amount));
    else if (row->CurrencyTag == EnumCurrency::Fragment)
      lines.push_back(fragmentReward(row->Name, row->RarityType, row->Amount));
    else lines.push_back(reward(row->CurrencyTag, row->Amount));
  }
  return lines;
}
void FirstPurchaseOffer::show(Node& button, Text& label) {
  auto& state = *player().FirstPurchasePrefs;
  // The button goes away for good once the gift is taken. Until then its label tells whether a tap
  // will claim or lead to the shop.
  button.setActive(!state.IsReceived);
  label.set(translate(state.HasFirstPurchase ? "Button/claim" : "Button/btn_purchase"));
}
void FirstPurchaseOffer::claim() {
  auto& state = *player().FirstPurchasePrefs;
  // Before the first purchase the same button only opens the shop, and the gift stays unclaimed.
  if (!state.HasFirstPurchase) {
    FirebaseHandler::Instance()->ShopClick("first_purchase");
    return signal<ShopWindowSignal>().dispatch({0});
  }
  // Marks the gift as received and reads the old value in one step, before any popup opens. A
  // second tap finds true and gives nothing.
  if (std::exchange(state.IsReceived, true)) return;
  auto lines = gifts();
  signal<RewardPopupSignal>().dispatch(lines);
  signal<FirstPurchaseSuccessSignal>().dispatch();
  for (auto& line : lines)
    FirebaseHandler::Instance()->RewardSource(LocationKey::First_Purchase, wordOf(line->CurrencyTag), line->CurrencyTag,
                                              line->Amount);
}
void FirstPurchasePopupController::propertiesSet() {
  // Properties may be set again while the popup is open; the time of the first opening is kept.
  if (shownAt_ == 0) shownAt_ = clock().unscaledNow;
  FirstPurchaseOffer::show(*claimButton, *claimLabel);
}
void FirstPurchasePopupController::hiding() {
  // Reports when the popup was opened and puts the time back to 0, so that the next opening is
  // measured anew.
  FirebaseHandler::Instance()->PopupClosed(screenId(), std::exchange(shownAt_, 0));
}
void FirstPurchasePopupController::ButtonClaim() {
  FirstPurchaseOffer::claim();
  // Claiming may have changed the state, so the button is drawn again and disappears once the gift
  // is received.
  FirstPurchaseOffer::show(*claimButton, *claimLabel);
}
void FirstPurchasePackPanelController::enabled() { FirstPurchaseOffer::show(*_btnClaim, *_tmpButton); }
void FirstPurchasePackPanelController::ButtonClaim() {
  FirstPurchaseOffer::claim();
  enabled();
}
// Defines the same three handlers for popup and panel. The amounts are fixed here and not read
// from the table of gifts, so a change there has to be made here too.
#define DETAILS(Controller)                                                           \
  void Controller::OnGoldClick() { showDetail(EnumCurrency::Gold, 3000); }            \
  void Controller::OnSpiritDustClick() { showDetail(EnumCurrency::Spirit_Dust, 10); } \
  void Controller::OnEnergyClick() { showDetail(EnumCurrency::Energy, 10); }
DETAILS(FirstPurchasePopupController)
DETAILS(FirstPurchasePackPanelController)
#undef DETAILS

// ---- The starter pack.
static double starterSeconds() { return utcNow().secondsUntil(player().StarterPackPrefs->GetLastTime()); }
static std::string starterTime() {
  // A bought pack counts as having no time left, which yields an empty text.
  double left = player().StarterPackPrefs->IsBuyed ? 0 : starterSeconds();
  return left > 0 ? translate("Common/time_remaining") + ": " + countdown(left, HoursPadded) : "";
}
static void buyStarterPack() {
  // The test stands here for both views, so a tap that comes after the purchase does not open the
  // question again.
  if (!player().StarterPackPrefs->IsBuyed) App::Iap->Purchase(packRow(StarterPack).Name);
}
void StarterPackagePopupController::created() {
  // Setting the properties again after the purchase hides the buy button and clears the time.
  signal<StarterPackagePurchaseSuccessSignal>().add(this, [this] {
    if (isVisible()) propertiesSet();
  });
  every(1, [this] { OnUpdateTimer(); }, this);
}
void StarterPackagePopupController::propertiesSet() {
  if (shownAt_ == 0) shownAt_ = clock().unscaledNow;
  buyButton->setActive(!player().StarterPackPrefs->IsBuyed);
  price->set(App::Iap->PriceText(packRow(StarterPack).Name));
  OnUpdateTimer();
}
void StarterPackagePopupController::OnUpdateTimer() {
  if (isVisible()) time->set(starterTime());
}
void StarterPackagePopupController::hiding() {
  // If the popup was opened with properties, it reports under the id given there, otherwise under
  // that of the screen.
  FirebaseHandler::Instance()->PopupClosed(hasProperties() ? properties().PopupId : screenId(), std::exchange(shownAt_, 0));
}
void StarterPackagePopupController::ButtonBuy() { buyStarterPack(); }

void StarterPackPanelController::created() {
  signal<StarterPackagePurchaseSuccessSignal>().add(this, [this] { UpdateUI(); });
  whileShown(*this, [this] { UpdateUI(); });
}
void StarterPackPanelController::UpdateUI() {
  _tmpTime->set(starterTime());
  // Drawn with each tick as well as on the signal, so the button rests once the pack is sold.
  showProductPrice(*_tmpPrice, packRow(StarterPack).Name, player().StarterPackPrefs->IsBuyed);
}
void StarterPackPanelController::ButtonBuy() { buyStarterPack(); }
#define DETAILS(Controller)                                                                       \
  void Controller::OnNormalScrollClick() { showDetail(EnumCurrency::Normal_Summon_Scroll, 10); }  \
  void Controller::OnPremiumScrollClick() { showDetail(EnumCurrency::Premium_Summon_Scroll, 5); } \
  void Controller::OnVipClick() { showDetail(EnumCurrency::Vip_Point, 300); }
DETAILS(StarterPackagePopupController)
DETAILS(StarterPackPanelController)
#undef DETAILS

void UIStarterPackIcon::firstFrame() {
  every(1, [this] { label->set(iconLabel("Common/starter_pack_icon", starterSeconds())); }, this);
}

// ---- The super sale.
static double saleSeconds() { return player().SuperSalePrefs->SecondsLeft(); }
void SuperSalePopupController::firstFrame() {
  auto& row = packRow(SuperSale);
  // The cells are made once, in the first frame; the timer changes only the button and the time.
  for (auto& line : row.DB_Reward_Models)
    if (line->CurrencyTag == EnumCurrency::Hero) heroItem.make(*rewardList).SetData(heroOf(*line));
    else currencyItem.make(*rewardList).SetData({line->CurrencyTag, line->Amount});
  price->set(App::Iap->PriceText(row.Name));
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model& bought) {
    // Thanks are shown only for this pack, though other purchases also refresh the time.
    if (bought.Id == SuperSale) Thanks->setActive(true);
    OnUpdateTimer();
  });
  every(1, [this] { OnUpdateTimer(); }, this);
}
void SuperSalePopupController::OnUpdateTimer() {
  double left = saleSeconds();
  buyButton->setActive(left > 0);  // it ends when it says so, also while it is looked at
  endTime->set(left > 0 ? translate("Common/end_in") + " " + countdown(left, HoursPadded) : "");
}
void SuperSalePopupController::buy() {
  // The button is hidden by a timer that ticks once a second, so the time is tested again at the
  // tap.
  if (saleSeconds() > 0) App::Iap->Purchase(packRow(SuperSale).Name);
}
void SuperSalePopupController::hiding() {
  // The action is taken out of the properties before it runs, so it runs once even if hiding is
  // called again.
  if (auto then = hasProperties() ? std::exchange(properties().OnCloseAction, {}) : nullptr) then();
}

void UISuperSaleIcon::created() {
  // Draws the icon at once instead of leaving it to the first tick.
  update();
  every(1, [this] { update(); }, this);
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) { update(); });
}
void UISuperSaleIcon::update() {
  auto& sale = *player().SuperSalePrefs;
  double left = saleSeconds();
  // Over by time alone: the offer has begun, was not ended by a purchase, and has no seconds left.
  bool isOver = !sale.ShowTime.empty() && !sale.IsEnded && left <= 0;
  // EventSuccess adds each price to IapAmount. With 0 the sale is closed in the record; after a
  // purchase of 4.99 IsEnded stays false, and the icon is merely hidden below.
  if (isOver && player().VersionPrefs->IapAmount <= 0) sale.IsEnded = true;  // for who has never bought anything
  node().setActive(left > 0);
  label->set(iconLabel("Common/hot_deal", left));
}
void UISuperSaleIcon::open() { signal<SuperSalePopupSignal>().dispatch({}); }

}  // namespace Game
