/*
 * Sells goods for the game's own currencies in two shops, each with a cell per ware and a screen
 * around the cells. A cell reads its ware from the tables and its count from the player's record,
 * and draws itself again after a sale. A purchase tests the stock, spends the price, raises the
 * count and then opens the reward popup. The screens show the time until the next refresh and
 * redraw when a new day begins. The night vendor asks before it sells, so it tests the stock again
 * after the answer.
 */
#include "game/shop/markets.h"
#include "engine/figures/effect.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/core/string_extensions.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/market_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/ui/cell_list.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIBlackMarketMaterialItem)
REGISTER(BlackMarketWindowController)
REGISTER(UINightVendorItem)
REGISTER(NightVendorPopupController)

// ---- The black market.
void UIBlackMarketMaterialItem::firstFrame() {
  auto* row = tables().DB_Black_Market->GetMaterialItem(id);
  // A cell whose id has no row in the table hides itself and is left unfilled.
  node().setActive(row != nullptr);
  if (!row) return;
  auto& goods = *row->ItemBuy;
  // Prophecy cards are drawn by a cell of their own; other goods use the currency cell, and just
  // one of the two is switched on.
  auto* card = goods.CurrencyTag == EnumCurrency::Prophecy_Card ? goods.ToProphecyCard() : nullptr;
  currencyItem->node().setActive(!card);
  cardItem->node().setActive(card);
  if (card) cardItem->SetData(card->ProphecyId, PrefsV1::CurrencyPrefs{goods.CurrencyTag, goods.Amount});
  else currencyItem->SetData({goods.CurrencyTag, goods.Amount});
  UpdateUI();
}
void UIBlackMarketMaterialItem::UpdateUI() {
  auto* row = tables().DB_Black_Market->GetMaterialItem(id);
  auto* state = player().BlackMarketPrefs->GetElement(id);
  // A ware is sold out after one purchase. A ware without an entry in the record counts as sold as
  // well, since there would be nowhere to note the sale.
  bool isSold = !state || state->Buyed > 0;
  soldOut->setActive(isSold);
  if (row) price->set(isSold ? translate("Button/btn_sold_out") : priceText(*row->ItemPrice));
}
void UIBlackMarketMaterialItem::buy() {
  auto* row = tables().DB_Black_Market->GetMaterialItem(id);
  auto& market = *player().BlackMarketPrefs;
  auto* state = market.GetElement(id);
  // UpdateUI only changes what is seen, so the stock is tested here again before anything is
  // spent.
  if (!row || !state || state->Buyed > 0 || !canPay(*row->ItemPrice)) return;
  auto& cost = *row->ItemPrice;
  // Spending comes before the count, so a payment that fails leaves the ware on sale.
  if (!player().TrySpend(cost.CurrencyTag, cost.Amount)) return;
  state->Buyed++;
  sound().play("ui_purchase");
  // The countdown of the window runs from this time to the midnight after it.
  market.SetLastRefreshTime();
  if (cost.CurrencyTag == EnumCurrency::Gem)
    FirebaseHandler::Instance()->GemConsume(LocationKey::Black_Market, wordOf(row->ItemBuy->CurrencyTag), cost.Amount);
  EventSummonController::Instance().BlackMarketBuyed(1);
  UpdateUI();
  // The goods leave this method only through the popup's signal; nothing above hands them over.
  signal<RewardX1PopupSignal>().dispatch(row->ItemBuy);
}

void BlackMarketWindowController::created() {
  auto refreshShown = [this] {
    if (isVisible()) OnUpdateTimer();
  };
  every(1, refreshShown, this);
  signal<NewDaySignal>().add(this, refreshShown);  // at once: who taps on what is sold out does not mean to buy it
}
void BlackMarketWindowController::OnUpdateTimer() {
  double left = secondsToMidnightAfter(player().BlackMarketPrefs->GetLastRefreshDateTime());
  // The cells are redrawn with each tick, so a sold-out sign goes away once the record has been
  // refreshed.
  node().eachInChildren<UIBlackMarketMaterialItem>([](auto& item) { item.UpdateUI(); });
  refreshTime->set(translate("Common/refresh_in") + ": " + countdown(left, HoursPadded));
}

// ---- The night vendor.
void UINightVendorItem::SetData(int id) {
  // Must find a row before UpdateUI or a purchase may run, as both use row_ without a test.
  row_ = tables().DB_Night_Vendor->GetItem(id);
  if (!row_) return;
  auto& goods = *row_->ItemBuy;
  // Lets fillCell choose by the kind of goods: whichever cell it asks for is switched on. Both are
  // switched off first, because the same cell may have shown other goods before.
  struct {
    UINightVendorItem& ware;
    UIEquipmentItem& equipment() { return switchedOn(ware.equipmentItem); }
    UICurrencyItem& currency() { return switchedOn(ware.currencyItem); }
  } cells{*this};
  equipmentItem->node().setActive(false);
  currencyItem->node().setActive(false);
  fillCell(goods, cells);
  itemName->set(rewardName(goods));
  UpdateUI();
}
void UINightVendorItem::UpdateUI() {
  auto* state = player().NightVendorPrefs->GetItem(row_->Id);
  // A negative MaxTimes means no limit. With MaxTimes 3 and Count 1 the label reads 2/3 with the 2
  // in green; at Count 3 the ware is sold out.
  bool isLimited = row_->MaxTimes >= 0, isSold = !state || (isLimited && state->Count >= row_->MaxTimes);
  soldOut->setActive(isSold);
  buyButton->setActive(!isSold);
  times->node().setActive(isLimited && state);
  if (isLimited && state)
    times->set(coloured("green", std::to_string(std::max(0, row_->MaxTimes - state->Count))) + "/" +
               std::to_string(row_->MaxTimes));
  price->set(priceText(*row_->ItemPrice, 50));
}
void UINightVendorItem::OnClickBuy() {
  // The cell may be gone by the time the player answers, so the question holds a Ref and tests it.
  askPrice("Notification/buy_sure", row_->ItemPrice->CurrencyTag, row_->ItemPrice->Amount,
           [self = Ref<UINightVendorItem>(this)] {
             if (self) self->buy();
           });
}
void UINightVendorItem::buy() {
  auto* state = player().NightVendorPrefs->GetItem(row_->Id);
  // Tested after the answer, as stock and purse may have changed while the question was open.
  if (!state || (row_->MaxTimes >= 0 && state->Count >= row_->MaxTimes) || !canPay(*row_->ItemPrice)) return;
  auto& cost = *row_->ItemPrice;
  if (!player().TrySpend(cost.CurrencyTag, cost.Amount)) return;
  state->Count++;
  sound().play("ui_purchase");
  BattlePassController::Instance().BuyNightVendor(1);
  FirebaseHandler::Instance()->ValanCoinSpend(LocationKey::Night_Vendor, wordOf(cost.CurrencyTag), row_->ItemBuy->Amount);
  UpdateUI();
  signal<RewardX1PopupSignal>().dispatch(row_->ItemBuy);
}

void NightVendorPopupController::created() {
  whileShown(*this, [this] { OnUpdateTimer(); });
  signal<NewDaySignal>().add(this, [this] {  // a week may have begun
    if (isVisible()) showGoods();
  });
  // Keeps the figure moving: when "atk" ends "idle" follows, and after any other animation "atk"
  // comes again.
  vendor->onComplete.add(
      this, [](Figure& figure, const Figure::Entry& entry) { figure.restart(entry.name == "atk" ? "idle" : "atk", false); });
  // An event inside the animation sets off the effect, which is restarted so that it plays from
  // the beginning each time.
  vendor->onEvent.add(this, [this](Figure&, const Figure::Entry&, const std::string&) {
    vendorEffect->setActive(true);
    if (auto* effect = vendorEffect->get<Effect>()) effect->restart();
  });
}
void NightVendorPopupController::propertiesSet() {
  OnUpdateTimer();
  showGoods();
}
void NightVendorPopupController::showGoods() {
  showCells(*itemList, vendorItem, tables().DB_Night_Vendor->DB_Values(),
            [](UINightVendorItem& cell, auto* row) { cell.SetData(row->Id); });
}
static bool isAllThere() {
  // Only wares with a limit can be missing. An empty record counts as full too, which leaves the
  // refresh button at rest.
  return std::ranges::all_of(player().NightVendorPrefs->ItemPrefses, [](auto& item) {
    auto* row = tables().DB_Night_Vendor->GetItem(item.Id);
    return !row || row->MaxTimes < 0 || item.Count == 0;
  });
}
void NightVendorPopupController::OnUpdateTimer() {
  // Counts to the midnight that ends a span of seven days, where the black market uses the default
  // span.
  double left = secondsToMidnightAfter(player().NightVendorPrefs->GetLastRefreshDateTime(), 7);
  refreshTime->set(translate("Common/refresh_in") + ": " + countdown(left, DaysInWords));
  Refresh->interactable = !isAllThere();
}
void NightVendorPopupController::refresh() {
  constexpr int price = 500;
  askPrice("Notification/refresh_confirm", EnumCurrency::Gem, price, [self = Ref<NightVendorPopupController>(this)] {
    if (isAllThere()) return;  // a new week has filled the shelves while the question stood there
    // The shelves are filled only after the gems are spent.
    if (!canPay(EnumCurrency::Gem, price) || !player().TrySpend(EnumCurrency::Gem, price)) return;
    player().NightVendorPrefs->Refresh();
    // The paid refresh does not depend on the popup; only the redraw does, so a popup closed
    // meanwhile is left alone.
    if (self && self->isVisible()) self->propertiesSet();
  });
}

}  // namespace Game
