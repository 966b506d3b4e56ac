/*
 * Runs the gift pack window: its tabs, the packs on each page and the countdowns. A pack reads its
 * row from the shop table and its counter from the player's record, and shows what is left after a
 * purchase or on a new day. Paid packs go through App::Iap, while free ones are claimed here and
 * saved. The primitive page has a time limit of its own and gives way to the next tab when all is
 * bought. The gem panels show either the purchase button or the time until the next sale.
 */
#include "game/shop/gift_pack_window.h"
#include "engine/globals/time.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/services/firebase_handler.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/ui/colours.h"
#include "game/ui/countdown.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"

namespace Game {
REGISTER(GiftPackWindowController)
REGISTER(UICurrencyGiftPackItem)
REGISTER(UIGoldPackItem)
REGISTER(UIBowPackItem)
REGISTER(UIWallPackItem)
REGISTER(UICastlePackItem)
REGISTER(UIElementPackItem)
REGISTER(UIHeroesPackItem)
REGISTER(UIPrimitivePackItem)
REGISTER(PrimitiveGiftPackPanelController)
REGISTER(UIPrimitiveRovaItem)
REGISTER(GemGiftPackPanelController)
REGISTER(GemGiftWeeklyPackPanelController)
REGISTER(GemGiftMonthlyPackPanelController)

static constexpr int PrimitiveHero = 56;

// ---- The window.
static bool ownsPrimitive() {
  // The hero counts as owned by either way, a claimed preorder or a bought shop row. The shop
  // record may have no entry for her, hence the null check.
  auto* bought = player().ShopPrefs->Get(PrimitiveHero);
  return player().RovaPreorderPrefs->IsClaimed || (bought && bought->Amount > 0);
}
void GiftPackWindowController::created() {
  _uiTabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
void GiftPackWindowController::propertiesSet() {
  // The tabs are switched on or off before a page is chosen, because firstOpenTab skips those that
  // are not active.
  auto& adventure = *player().AdventurePrefs;
  _tabCastlePack->setActive(adventure.IsWon(0, 0));
  _tabHeroPack->setActive(adventure.IsWon(0, 9));
  _tabElementPack->setActive(adventure.IsWon(1, 49));
  _tabPrimitivePack->setActive(ownsPrimitive() && !player().PrimitiveGiftPackPrefs->IsAllPurchased());
  for (auto key : {"castle_gift_pack", "heroes_gift_pack", "elemental_gift_pack"})
    signal<NotificationBadgeSignal>().dispatch(key);
  // Coming back to the window keeps the page that was open. Otherwise the caller's index counts,
  // and a negative one leaves the choice to firstOpenTab.
  int index = isReturn() ? _curTabIndex : hasProperties() ? properties().IndexTabFocus : -1;
  if (index < 0) index = firstOpenTab();  // whoever asks for no page in particular
  _curTabIndex = index;
  _uiTabView->SetIndex(index);
  OnTabChanged(index);
}
// With tab 0 hidden, tab 1 open and tab 2 open with an active badge, the answer is 2. Without that
// badge it is 1, and with no open tab at all it is 0, so the result is never negative.
int GiftPackWindowController::firstOpenTab() const {  // a free pack comes before those for sale
  auto& tabs = _uiTabView->m_Container;
  int first = -1;
  for (int i = 0; i < int(tabs.size()); i++) {
    auto& button = tabs[std::size_t(i)].UIButton;
    if (!button || !button->node().activeSelf()) continue;
    if (auto* badge = button->node().get<NotificationBadge>(); badge && badge->IsActive()) return i;
    if (first < 0) first = i;
  }
  return std::max(first, 0);
}
void GiftPackWindowController::OnTabChanged(int index) {
  // Stored before the check below, so a tab without a mask still becomes the current one, though
  // the masks then stay as they were.
  _curTabIndex = index;
  if (index >= int(_maskTabViews.size())) return;
  for (int i = 0; i < int(_maskTabViews.size()); i++) _maskTabViews[std::size_t(i)]->setActive(i != index);
}

// ---- Packs.
const DB_Shop_Purchase_Model& GiftPackItem::row() const { return tables().DB_Shop->Pack(_id); }
void GiftPackItem::created() {
  // Sent for any purchase, not just for this pack. Packs out of sight skip it, since enabled()
  // refreshes them when they are shown again.
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) {
    if (node().active()) showLimit();
  });
  signal<NewDaySignal>().add(this, [this] { showLimit(); });  // a week may have begun
}
void GiftPackItem::showLimit() {
  int* count = bought();
  // A limit of 3 with 1 bought leaves 2. The count may exceed the limit, for instance after the
  // table was lowered, and then shows 0. A missing counter also gives 0, which marks the button as
  // spent.
  int left = count ? std::max(0, row().LimitValue - *count) : 0;
  _tmpLimit->set(translate("Common/purchase_limit") + ": " + std::to_string(left));
  _tmpPrice->set(isFree() ? translate("Button/btn_free") : App::Iap->PriceText(row().Name));
  _tmpPrice->node().getInParents<Button>()->isSpent = left == 0;
}
// The order of the checks matters: a missing counter or a lock ends the click silently, a used-up
// limit shows a toast, and a priced pack is handed to the shop. Whatever follows is reached by
// free packs only.
void GiftPackItem::OnClickBuy() {
  int* count = bought();
  if (!count || isLocked()) return;
  if (*count >= row().LimitValue) return toast(limitTerm());
  if (!isFree()) return App::Iap->Purchase(row().Name);
  if (auto* known = player().ShopPrefs->Get(_id)) known->Amount++;
  // Does nothing unless the family overrides it, so a family that gets a free row needs its own
  // claimFree. The save and the new display come after it, so that both see what it has changed.
  claimFree();
  player().SaveSoon();
  showLimit();
  signal<NotificationBadgeSignal>().dispatch("gift_pack");
}

void UICurrencyGiftPackItem::SetData(const DB_Reward_Model_Base& model) {
  // Kept for OnClick, which shows the details of the same currency and amount.
  shown_ = {model.CurrencyTag, model.Amount};
  _tmpIcon->set(inlineIcon(iconOf(model.CurrencyTag)));
  _tmpQuantity->set(ToCurrencyString(model.Amount));
}
void UICurrencyGiftPackItem::OnClick() { showDetail(shown_.Tag, shown_.Value); }
void UICurrencyGiftPackItem::firstFrame() {
  // Decided once, on the first frame: changing _viewable later neither connects nor disconnects
  // the click.
  if (_viewable) _button->clicked.add(this, [this] { OnClick(); });
}
void FixedPackItem::showContents() {
  UICurrencyGiftPackItem* cells[] = {_uiCurrencyGiftPackItem1, _uiCurrencyGiftPackItem2, _uiCurrencyGiftPackItem3};
  // The layout has three fixed cells, so the row needs at least three rewards, and a fourth would
  // not be shown.
  for (std::size_t i = 0; i < std::size(cells); i++) cells[i]->SetData(*row().DB_Reward_Models.at(i));
}
// Adds new cells under _parent without removing earlier ones. It must therefore run once per item,
// as firstFrame does it; a second call would show everything twice.
void ListedPackItem::showContents() {
  for (auto& line : row().DB_Reward_Models)
    if (line->CurrencyTag == EnumCurrency::Fragment) addFragment(*line);
    else _uiCurrencyItem.make(*_parent).SetData({line->CurrencyTag, line->Amount});
}
void UIHeroesPackItem::addFragment(const DB_Reward_Model_Base& line) {
  // A line that yields no fragment is left out without a cell.
  if (auto* fragment = line.ToFragment())
    _uiFragmentItem.make(*_parent).SetData(
        std::make_shared<PrefsV1::HeroFragmentPrefs>(fragment->Name, fragment->RarityType, line.Amount));
}

// Where each family counts.
#define COUNTED_IN(Item, Record) \
  int* Item::bought() const { return player().Record->bought(_index); }
// Each family asks its own record for the counter at _index. If the record has none it gives null,
// and the pack can then be neither bought nor claimed.
COUNTED_IN(UIGoldPackItem, GoldGiftPackPrefs)
COUNTED_IN(UIBowPackItem, BowGiftPackPrefs)
COUNTED_IN(UIWallPackItem, WallGiftPackPrefs)
COUNTED_IN(UIElementPackItem, ElementGiftPackPrefs)
COUNTED_IN(UICastlePackItem, CastleGiftPackPrefs)
COUNTED_IN(UIHeroesPackItem, HeroesGiftPackPrefs)
COUNTED_IN(UIPrimitivePackItem, PrimitiveGiftPackPrefs)
#undef COUNTED_IN
void UICastlePackItem::claimFree() {
  // The claim names both the shop row and the place in the family's record, so _id and _index of
  // the item have to belong to the same pack.
  App::Iap->CastleGiftPackage(row().Name, _index);
  signal<NotificationBadgeSignal>().dispatch("castle_gift_pack");
}
void UIHeroesPackItem::claimFree() {
  App::Iap->HeroesGiftPackage(row().Name, _index);
  signal<NotificationBadgeSignal>().dispatch("heroes_gift_pack");
}
void UIElementPackItem::claimFree() {
  App::Iap->ElementalGiftPackage(row().Name, _index);
  signal<NotificationBadgeSignal>().dispatch("elemental_gift_pack");
}

// ---- The weeks.
void WeeklyPacksPanel::created() {
  whileShown(*this, [this] { OnUpdateTimer(); });
}
void WeeklyPacksPanel::OnUpdateTimer() {
  // Counts to the midnight that ends the seven days after the family's last refresh, so the hour
  // of the refresh does not matter.
  _tmpRefreshTime->set(translate("Common/refresh_in") + ":\n" + countdown(secondsToMidnightAfter(start(), 7), Days));
}
// Registers the page's class and ties it to the record of the same name. A new weekly family needs
// a line here and one in the header's list.
#define WEEK_OF(Name)                     \
  REGISTER(Name##GiftPackPanelController) \
  DateTime Name##GiftPackPanelController::start() const { return player().Name##GiftPackPrefs->GetLastRefreshDateTime(); }
WEEK_OF(Gold)
WEEK_OF(Bow)
WEEK_OF(Wall)
WEEK_OF(Castle)
WEEK_OF(Heroes)
WEEK_OF(Element)
#undef WEEK_OF

// ---- What belongs to the primitive hero.
static double hiddenPacksSeconds() {
  auto& packs = *player().PrimitiveGiftPackPrefs;
  // Asking for the closing time would already begin the period, so an empty one is replaced by the
  // present moment and nothing is stored.
  DateTime begin = packs.CloseTimeBinary.empty() ? utcNow() : packs.GetCloseDateTime();  // empty: nobody has seen them yet
  // Ends at a midnight, not at the hour it began: begun on the 1st at 15:00 it ends as the 15th
  // starts, after 13 days and 9 hours. Zero or less means that it is over.
  return utcNow().secondsUntil(begin.plusDays(14).date());
}
// Only items marked Hidden can be locked, and they open when the player has Rova and time is left.
// Items without a state are not locked here, but OnClickBuy still needs their counter.
bool UIPrimitivePackItem::isLocked() const {
  auto* state = player().PrimitiveGiftPackPrefs->GetItemPrefs(_index);
  return state && state->Hidden && (!player().HeroBagPrefs->Contains("Rova") || hiddenPacksSeconds() <= 0);
}
void UIPrimitivePackItem::showLimit() {
  GiftPackItem::showLimit();
  _locked->setActive(isLocked());
  auto* state = player().PrimitiveGiftPackPrefs->GetItemPrefs(_index);
  // Out of time, a hidden pack disappears altogether, whereas one that merely lacks the hero stays
  // visible under its lock.
  if (state && state->Hidden && hiddenPacksSeconds() <= 0) node().setActive(false);
}

void PrimitiveGiftPackPanelController::created() {
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) { leaveWhenSoldOut(); });
  whileShown(*this, [this] { OnUpdateTimer(); });
}
void PrimitiveGiftPackPanelController::firstFrame() {
  // A value other than 0 or 1 leaves both layouts switched off.
  int layout = FirebaseController::Instance()->RemoteSettings.ab_primitive_gift_pack;
  _packType0->setActive(layout == 0);
  _packType1->setActive(layout == 1);
}
void PrimitiveGiftPackPanelController::enabled() {
  // leaveWhenSoldOut compares the window's current tab, which may still be the earlier one while
  // the page is being enabled.
  after(
      0,
      [this] {  // once the window has chosen this page
        if (node().active()) OnUpdateTimer();
        leaveWhenSoldOut();
      },
      this);
}
void PrimitiveGiftPackPanelController::leaveWhenSoldOut() {
  // This page must be tab 0 of the window. Without the comparison, a purchase made on another page
  // could pull the player away from it.
  if (!player().PrimitiveGiftPackPrefs->IsAllPurchased() || !node().active() || _controller->CurTabIndex() != 0) return;
  _tabPrimitive->setActive(false);
  _controller->UITabView().SetIndex(1);
  // Called directly, as in propertiesSet, so that the current index and the masks follow the new
  // tab.
  _controller->OnTabChanged(1);
}
void PrimitiveGiftPackPanelController::OnUpdateTimer() {
  // Must come before hiddenPacksSeconds, which stores nothing itself and would otherwise count a
  // full period from now at each look.
  player().PrimitiveGiftPackPrefs->GetCloseDateTime();  // the first look at this page begins their days
  double left = hiddenPacksSeconds();
  _tmpCloseTime->set(left > 0 ? translate("Common/end_in") + ": " + countdown(left, Days) : "");
}
void PrimitiveGiftPackPanelController::OnGetPrimitiveClicked() { signal<RovaPreorderPopupSignal>().dispatch(); }

void UIPrimitiveRovaItem::firstFrame() {
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) { showPrice(); });
}
void UIPrimitiveRovaItem::showPrice() {
  auto* row = tables().DB_Shop->GetPurchaseItem(m_Id);
  // Without a row the name is empty and the last argument is true, just as for a hero already
  // owned.
  showProductPrice(*m_TmpPrice, row ? row->Name : "", ownsPrimitive() || !row);
}
void UIPrimitiveRovaItem::OnWatchVideo() {
  FirebaseHandler::Instance()->RovaShowInfoClick();
  signal<PopupRovaInfo_Signal>().dispatch();
}
void UIPrimitiveRovaItem::OnClickBuy() {
  auto* row = tables().DB_Shop->GetPurchaseItem(m_Id);
  // Tests the ownership again at the click, so a button still showing a price cannot buy her a
  // second time.
  if (row && !ownsPrimitive()) App::Iap->Purchase(row->Name);
}

// ---- Gems day by day.
void GemGiftPackPanelController::firstFrame() {
  int layout = FirebaseController::Instance()->RemoteSettings.user_type;
  _packType0->setActive(layout == 0);
  _packType1->setActive(layout == 1);
}
const DB_Shop_Purchase_Model& GemPackPanel::row() const { return tables().DB_Shop->Pack(_id); }
void GemPackPanel::created() {
  signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model&) { update(); });
  whileShown(*this, [this] { update(); });
}
void GemPackPanel::firstFrame() {
  // The row needs two reward lines. The middle field shows the VIP points, which come from the row
  // itself and not from its rewards.
  auto& lines = row().DB_Reward_Models;
  _tmpReward1->set(ToCurrencyString(lines.at(0)->Amount));
  _tmpReward2->set(ToCurrencyString(row().VipPoint));
  _tmpReward3->set(ToCurrencyString(lines.at(1)->Amount));
  _tmpPrice->set(App::Iap->PriceText(row().Name));
}
void GemPackPanel::update() {
  auto now = run();
  // The button and the countdown exclude each other, both following the purchase flag of the same
  // run.
  _btnPurchase->setActive(!now.isPurchased);
  _tmpRefreshTime->node().setActive(now.isPurchased);
  _tmpRefreshTime->set(translate("Common/refresh_in") + ": " + countdown(now.secondsLeft, Days));
}
void GemPackPanel::OnClickGem() { showDetail(EnumCurrency::Gem, row().DB_Reward_Models.at(0)->Amount); }
void GemPackPanel::OnClickVip() { showDetail(EnumCurrency::Vip_Point, row().VipPoint); }
void GemPackPanel::OnClickBuy() {
  if (run().isPurchased) toast("Notification/purchase_limited");
  else App::Iap->Purchase(row().Name);
}
// Gems that are still to come take a day each, the next ones today at the earliest.
static double secondsToNextSale(auto& pack) {
  // With 7 days of which 2 are rewarded, 5 are still to come. More rewarded days than the pack has
  // count as none to come, not as a negative number.
  int toCome = std::max(0, pack.Days - pack.DayRewarded);
  DateTime last = pack.GetLastRefreshDateTime();
  // If the last refresh was three days ago and gems are still due, one day ago is taken instead,
  // so days the player missed do not bring the next sale closer.
  if (toCome > 0) last = std::max(last, utcNow().plusDays(-1));
  return secondsToEnd(last, toCome + pack.Days);
}
// Both records go through the same helper, which takes the length of the pack from the record's
// own Days.
#define RUNS_IN(Panel, Record)                          \
  GemPackPanel::Run Panel::run() const {                \
    auto& pack = *player().Record;                      \
    return {pack.IsPurchased, secondsToNextSale(pack)}; \
  }
RUNS_IN(GemGiftWeeklyPackPanelController, GemGiftWeeklyPackPrefs)
RUNS_IN(GemGiftMonthlyPackPanelController, GemGiftPackPrefs)
#undef RUNS_IN

}  // namespace Game
