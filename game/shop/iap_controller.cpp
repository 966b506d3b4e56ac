/*
 * Turns the name of a product into goods in the player's records. The name is looked up in a fixed
 * list that gives its kind and its place, while price and contents come from the shop table or the
 * pre-order table. Purchase only asks the question; its answer runs EventSuccess, which gives the
 * pack, counts the money, saves and then shows the popups. Inside, give() changes the records and
 * show() tells of it, in that order. The single-pack methods use the same pair but leave out the
 * purchase counters, the revenue reports and the save.
 */
#include "game/shop/iap_controller.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/script.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/attribution.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_rova_preorder.h"
#include "game/tables/db_shop.h"
#include "game/ui/notice_popup.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"

namespace Game {

namespace {

// What the packs of a kind have in common.
struct PackKind {
  void (*stamp)(int place) = nullptr;  // writes the purchase into its record, or fails and changes nothing
  // Runs from show(), so its listeners find the pack already credited.
  void (*announce)() = nullptr;
  bool tellsGold = false, tellsGem = false;  // to the analytics
  bool isMoney = false;                      // one currency with a bonus, and double the first time
  bool isSingle = false;                     // shown as one thing
  bool isPreorder = false;                   // a row of that table
};
// Ties a name to its kind and place. The kinds are constants of this file, so holding one by
// reference is enough.
struct Product {
  // A view, not a copy. From productNamed it points at a literal in the list below; from the
  // single-pack methods it points at the caller's text, which must last through the call.
  std::string_view name;
  const PackKind& kind;
  // What the number means depends on the kind: an index for the counted gifts, a tier id for the
  // pre-order, and for the battle pass 0 or 1, which openPass reads as without or with levels.
  int place = 0;  // in the record of its kind
};

// ---- How each kind is written down.
template <class Item> Item& stamped(Item* item, std::string_view what, int place) {
  // The stamp runs before anything is credited, so a place that is missing stops the whole pack
  // here. The next line relies on fail() not returning.
  if (!item) fail("the player's record of " + std::string(what) + " has no place " + std::to_string(place));
  return *item;
}
// Without a capture the lambda converts to the plain function pointer that PackKind holds. The
// record's name is also turned into text for the failure message.
#define COUNTS(record) [](int place) { ++stamped(player().record->bought(place), #record, place); }
// For packs that pay out over days. The clock starts now and the day counter goes up at once,
// because give() credits the contents of the row with the purchase itself. The place is ignored,
// as there is one record for the pack.
#define BEGINS_DAYS(record)        \
  [](int) {                        \
    auto& pack = *player().record; \
    pack.SetLastRefreshTime();     \
    pack.IsPurchased = true;       \
    ++pack.DayRewarded;            \
  }

// Receives the product's place as its argument. The target row is looked up before the first write
// to the pass, so a missing level fails with the record untouched. Without a current model the
// levels are skipped, but the pass still opens.
void openPass(int withLevels) {
  auto& pass = *player().BattlePassPrefs;
  auto* now = withLevels ? BattlePassController::Instance().GetBattlePassModel() : nullptr;
  if (now) {
    constexpr int levels = 20, last = Global::MaxLevelBattlePass - 1;
    // Near the top the jump is cut to the last row. If the maximum were 100, level 85 would give
    // 105 and so take row 99, while level 30 with Id 30 would take row 30 + 20 - 1 = 49.
    int id = now->Level + levels > Global::MaxLevelBattlePass ? last : now->Id + levels - 1;
    auto* target = tables().DB_Battle_Pass->GetModel(id);
    if (!target) fail("the battle pass has no level " + std::to_string(id));
    // Experience beyond the target is kept; the purchase can raise it but not lower it.
    pass.Exp = std::max(pass.Exp, target->ExpRequire);
  }
  // A season whose end is not confirmed yet begins anew: what is paid for lasts its days.
  if (pass.GetLastRefreshDateTime().date().plusDays(pass.SeasonDays) <= utcNow()) pass.SetLastRefreshTime();
  pass.Locked = 0;
  // Buying the plain pass leaves this flag as it was, so it does not take back an earlier purchase
  // with levels.
  if (withLevels) pass.Purchased = 1;
  player().UnlockRewardBattlePass();  // also what was reached before
  lightPassBadges();
}

// Money packs have no stamp, since they have no record of their own. Their purchases are counted
// by row id in ShopPrefs, and that count decides the first-time double.
const PackKind goldPack{.tellsGold = true, .isMoney = true};
const PackKind gemPack{.tellsGem = true, .isMoney = true};
const PackKind starterPack{.stamp =
                               [](int) {
                                 player().StarterPackPrefs->IsBuyed = true;
                                 player().StarterPackPrefs->SetTime();
                               },
                           .announce = [] { signal<StarterPackagePurchaseSuccessSignal>().dispatch(); }};
const PackKind battlePass{.stamp = openPass, .announce = [] { signal<BattlePassPurchaseSuccessSignal>().dispatch(); }};
const PackKind goldGift{.stamp = COUNTS(GoldGiftPackPrefs), .tellsGold = true};
const PackKind bowGift{.stamp = COUNTS(BowGiftPackPrefs), .tellsGem = true};
// Sold as "Castle Gift Pack 1" to "Castle Gift Pack 3". The similar names "Castle Gift Pack 10"
// and up belong to castleGift and write to another record.
const PackKind wallGift{.stamp = COUNTS(WallGiftPackPrefs), .tellsGem = true};
const PackKind elementGift{.stamp = COUNTS(ElementGiftPackPrefs)};
const PackKind castleGift{.stamp = COUNTS(CastleGiftPackPrefs), .tellsGem = true};
const PackKind heroesGift{.stamp = COUNTS(HeroesGiftPackPrefs), .tellsGold = true};
const PackKind gemsOfMonth{.stamp = BEGINS_DAYS(GemGiftPackPrefs), .tellsGem = true};
const PackKind gemsOfWeek{.stamp = BEGINS_DAYS(GemGiftWeeklyPackPrefs), .tellsGem = true};
const PackKind primitiveGift{.stamp = COUNTS(PrimitiveGiftPackPrefs), .tellsGold = true, .tellsGem = true};
// The names of this kind share one counter, whatever their price.
const PackKind summonSpecial{.stamp = [](int) { ++player().SummonSpecialPackPrefs->Counter; }, .tellsGem = true};
// Nothing is stamped. The ticket line is made for the current event in contentsOf, and show() uses
// the popup for one reward.
const PackKind specialTickets{.isSingle = true};
// Buying ends the offer at once, whatever time was left on it.
const PackKind superSale{.stamp = [](int) { player().SuperSalePrefs->IsEnded = true; }, .tellsGold = true, .tellsGem = true};
const PackKind primitiveHero{};
// Here the place is the id that GetTier looks up, and the list below starts it at 1, not 0.
const PackKind rovaTier{
    .stamp = [](int id) { stamped(player().RovaPreorderPrefs->GetTier(id), "the pre-order", id).Purchased = 1; },
    .announce = [] { signal<NotificationBadgeSignal>().dispatch("badge_rova_preorder"); },
    .isPreorder = true};
#undef COUNTS
#undef BEGINS_DAYS

// Names in one entry share a record and a place: "Castle Gift Pack 10" and "Castle Gift Package 1"
// both raise place 0 of the castle gifts. Price and contents are still looked up by the name
// itself, which is how the five gold packs differ though all stand at place 0.
const struct {
  const PackKind& kind;
  int place;
  std::vector<std::string_view> names;
} products[] = {
    {goldPack, 0, {"Gold Pack 1", "Gold Pack 2", "Gold Pack 3", "Gold Pack 4", "Gold Pack 5"}},
    {gemPack, 0, {"Gem Pack 1", "Gem Pack 2", "Gem Pack 3", "Gem Pack 4", "Gem Pack 5", "Gem Pack 6"}},
    {starterPack, 0, {"Stater Package"}},
    {battlePass, 0, {"Battle Pass Pack 1"}},
    {battlePass, 1, {"Battle Pass Pack 2"}},
    {goldGift, 0, {"Gold Gift Pack 1"}},
    {goldGift, 1, {"Gold Gift Pack 2"}},
    {goldGift, 2, {"Gold Gift Pack 3"}},
    {bowGift, 0, {"Bow Gift Pack 1"}},
    {bowGift, 1, {"Bow Gift Pack 2"}},
    {bowGift, 2, {"Bow Gift Pack 3"}},
    {wallGift, 0, {"Castle Gift Pack 1"}},
    {wallGift, 1, {"Castle Gift Pack 2"}},
    {wallGift, 2, {"Castle Gift Pack 3"}},
    {elementGift, 0, {"Element Gift Pack 1", "Elemental Gift Package 1"}},
    {elementGift, 1, {"Element Gift Pack 2", "Elemental Gift Package 2"}},
    {elementGift, 2, {"Elemental Gift Package 0"}},
    {castleGift, 0, {"Castle Gift Pack 10", "Castle Gift Pack 11", "Castle Gift Package 1"}},
    {castleGift, 1, {"Castle Gift Pack 20", "Castle Gift Pack 21", "Castle Gift Package 2"}},
    {castleGift, 2, {"Castle Gift Pack 30", "Castle Gift Pack 31", "Castle Gift Package 3"}},
    {castleGift, 3, {"Castle Gift Package 0"}},
    {heroesGift, 0, {"Heroes Gift Pack 10", "Heroes Gift Pack 11", "Heroes Gift Package 1"}},
    {heroesGift, 1, {"Heroes Gift Pack 20", "Heroes Gift Pack 21", "Heroes Gift Package 2"}},
    {heroesGift, 2, {"Heroes Gift Package 0"}},
    {gemsOfMonth, 0, {"Gem Gift Package", "Gem Gift Pack 11"}},
    {gemsOfWeek, 0, {"Gem Gift Pack 10"}},
    {primitiveGift, 0, {"Primitive Gift Pack 10", "Primitive Gift Pack 11"}},
    {primitiveGift, 1, {"Primitive Gift Pack 20", "Primitive Gift Pack 21"}},
    {primitiveGift, 2, {"Primitive Gift Pack 30", "Primitive Gift Pack 31"}},
    {primitiveGift, 3, {"Primitive Gift Pack 40", "Primitive Gift Pack 41"}},
    {primitiveGift, 4, {"Primitive Gift Pack 50", "Primitive Gift Pack 51"}},
    {primitiveGift, 5, {"Primitive Gift Pack 60", "Primitive Gift Pack 61"}},
    {primitiveHero, 0, {"Primitive Rova Hero"}},
    {summonSpecial, 0, {"Summon Special Pack", "Summon Special Pack 1499", "Summon Special Pack 2999"}},
    {specialTickets, 0, {"Special Ticket Pack 1", "Special Ticket Pack 2"}},
    {superSale, 0, {"Super Sale Pack"}},
    // A tier has a name for each price it may have; the table says which one is sold.
    {rovaTier, 1, {"Rova Pack Tier 2", "Rova Pack Tier 21", "Rova Pack Tier 22", "Rova Pack Tier 23"}},
    {rovaTier, 2, {"Rova Pack Tier 3", "Rova Pack Tier 31", "Rova Pack Tier 33"}},
    {rovaTier, 3, {"Rova Pack Tier 4", "Rova Pack Tier 41", "Rova Pack Tier 42", "Rova Pack Tier 43"}},
    {rovaTier, 4, {"Rova Pack Tier 5", "Rova Pack Tier 51", "Rova Pack Tier 53"}},
};
// Compares whole names, case included, and takes the first match. The result holds the list's own
// literal instead of the caller's view, so it may be kept after the caller's text is gone.
Product productNamed(std::string_view name) {
  for (auto& entry : products)
    for (auto known : entry.names)
      if (known == name) return {known, entry.kind, entry.place};
  fail("no product is called \"" + std::string(name) + "\"");
}

// ---- What the tables say of it.
const DB_Shop_Purchase_Model* shopRow(const Product& product) {  // null: of the pre-order
  // The shop lookup yields a reference, so a null here means just one thing to the callers: read
  // tierRow instead.
  return product.kind.isPreorder ? nullptr : &tables().DB_Shop->GetPurchaseItem(product.name);
}
// Only for products of the pre-order. It searches by name and not by tier, because one tier can be
// sold under several names.
const DB_Rova_Preorder_Model& tierRow(const Product& product) { return tables().DB_Rova_Preorder->GetModel(product.name); }
std::string priceOf(const Product& product) {
  auto* row = shopRow(product);
  // A shop row holds its price as finished text, a pre-order row as a number that still needs the
  // dollar sign.
  return row ? row->Price : "$" + numberText(tierRow(product).Price);
}
// Reads the amount back out of the label: "$4.99" gives 4.99, while "4.99" without the sign fails.
double dollars(std::string_view price) {
  double amount = 0;
  if (!price.starts_with('$') || !readNumber(price.substr(1), amount)) fail("this is no price: " + std::string(price));
  return amount;
}

// ---- One pack goes to the player.
struct Granted {
  // Kept beside the rewards because show() still needs the kind, for its announcement and choice
  // of popup, and the place, for the name of the pass.
  Product product;
  const DB_Shop_Purchase_Model* row;  // null: not one of the shop
  RewardPopupProperties rewards;
};

// For money packs the order matters: the currency comes first and the VIP points second, since
// give() doubles the first line.
std::vector<RewardLine> contentsOf(const PackKind& kind, const DB_Shop_Purchase_Model& row) {
  if (kind.isMoney) {
    int total = row.TotalValue();
    return {reward(row.DB_Reward_Models[0]->CurrencyTag, total), reward(EnumCurrency::Vip_Point, row.VipPoint)};
  }
  // A copy of the list, so putting an event's ticket in place of a general one leaves the table's
  // own list as it is.
  auto lines = row.DB_Reward_Models;
  for (auto& line : lines)
    if (line->CurrencyTag == EnumCurrency::Special_Ticket)
      line = ticketReward(player().EventSummonPrefs->Week, line->Amount);
  return lines;
}

// All of it or nothing: what can fail comes first.
Granted give(const Product& product) {
  auto& kind = product.kind;
  auto& data = player();
  auto* row = shopRow(product);
  // Contents are worked out before the stamp, so a row that cannot be found fails while the
  // records are still unchanged.
  auto lines = row ? contentsOf(kind, *row) : tierRow(product).DB_Rewards;
  if (kind.stamp) kind.stamp(product.place);
  for (auto& line : lines) {
    if (kind.tellsGold && line->CurrencyTag == EnumCurrency::Gold)
      FirebaseHandler::Instance()->GoldSource(LocationKey::Shop_Payment, product.name, line->Amount);
    if (kind.tellsGem && line->CurrencyTag == EnumCurrency::Gem)
      FirebaseHandler::Instance()->GemSource(LocationKey::Shop_Payment, product.name, line->Amount);
  }
  // EventSuccess raises Amount only after give() returns, so 0 means that this is the first time.
  // A pack of 500 then holds the 500 line twice, 1000 together, and its VIP points once. The extra
  // line comes after the analytics loop, which therefore reports 500. The row is not null here, as
  // no money pack is a pre-order.
  if (kind.isMoney)
    if (auto* bought = data.ShopPrefs->Get(row->Id); bought && bought->Amount == 0) lines.push_back(lines[0]);
  Granted granted{product, row, lines};
  // The goods enter the player's records here, before any popup is opened.
  granted.rewards.credit();
  return granted;
}

void show(const Granted& granted) {
  sound().play("ui_purchase");
  if (granted.product.kind.announce) granted.product.kind.announce();
  auto& rewards = granted.rewards;
  // With no reward lines there is nothing for a reward popup to show, so a plain notice names what
  // was bought.
  if (rewards.Rewards.empty()) {  // a pass
    auto& name =
        translate(granted.product.place == 0 ? "Battle_Pass_Window/premium_name" : "Battle_Pass_Window/premium_plus_name");
    signal<NoticePopupSignal>().dispatch({translate("Notification/purchase_done", {{"0", name}})});
  } else if (granted.product.kind.isSingle) {
    RewardX1PopupProperties one(rewards.Rewards[0]);
    // The new properties were built afresh from one line. This copies over the RewardRecord part
    // of the rewards, on which credit() has already run.
    static_cast<RewardRecord&>(one) = rewards;
    signal<RewardX1PopupSignal>().dispatch(one);
  } else {
    signal<RewardPopupSignal>().dispatch(rewards);
  }
}

}  // namespace

// ---- The store.
std::string IapController::PriceText(std::string_view productName) const { return priceOf(productNamed(productName)); }

void showProductPrice(Text& label, std::string_view product, bool isSold) {
  // A sold product shows no price, so its name is not looked up in that case.
  label.set(isSold ? translate("Button/btn_sold_out") : App::Iap->PriceText(product));
  // The label has to sit inside a Button, because the result is used without a test.
  label.node().getInParents<Button>()->interactable = !isSold;
}

// Tickets need an event.
static bool isOver(const DB_Shop_Purchase_Model* row) {
  // Pre-order products and packs without a ticket line do not depend on the event.
  if (!row || !findBy(row->DB_Reward_Models, &DB_Reward_Model_Base::CurrencyTag, EnumCurrency::Special_Ticket)) return false;
  if (!player().EventSummonPrefs->Week.empty() && player().EventSummonOnline->isRunning()) return false;
  // The test also tells the player, so callers just stop when it returns true.
  toast("Notification/event_ended");
  return true;
}
void IapController::Purchase(std::string_view productName) {
  auto product = productNamed(productName);
  auto* row = shopRow(product);
  // Reported before the event is tested, so a tap that is then refused counts as a click too.
  FirebaseHandler::Instance()->PurchaseClick(row ? row->Package : tierRow(product).Package);
  if (isOver(row)) return;
  // The name is captured as a view of the list's literal, so it still holds when the player
  // answers after this method has returned.
  auto give = [name = product.name, row] {  // the event may have ended while the question stood there
    if (!isOver(row)) Instance()->EventSuccess(name);
  };
  signal<PracticeStorePopupSignal>().dispatch(
      {translate("Notification/practice_store", {{"0", priceOf(product)}}), priceOf(product), "", give});
}
OPENS(PracticeStorePopupSignal, ScreenIds::PRACTICE_STORE_POPUP, inMenu | inHome)

void IapController::EventSuccess(std::string_view productName) {
  // The order is the rule here. Name and price are read first, so both can fail before give()
  // changes anything; the counters follow, then the save, and the popups and listeners come last.
  auto& data = player();
  auto product = productNamed(productName);
  double paid = dollars(priceOf(product));
  auto granted = give(product);
  bool& hasBought = data.FirstPurchasePrefs->HasFirstPurchase;
  if (auto* row = granted.row) {
    // Raised after give(), which needs the old count to tell a first purchase. Pre-order tiers
    // have no shop row and are not counted here.
    if (auto* entry = data.ShopPrefs->Get(row->Id)) ++entry->Amount;
    // Must come before the flag is set below, otherwise the first purchase would not be reported.
    if (!hasBought) FirebaseHandler::Instance()->FirstBuy(row->Package);
  }
  hasBought = true;
  // The running total in dollars. The super sale icon reads it to tell whether the player has ever
  // bought something.
  data.VersionPrefs->IapAmount += float(paid);
  // The time in the last argument sets one purchase apart from the next.
  AdjustMgr::Instance()->TrackingPurchaseRevenue(paid, "USD", "practice-" + utcNow().binaryText());
  AppsFlyerController::Instance()->RevenueTracking(numberText(paid), "USD");
  DailyQuestController::Instance().ShopBuyed();
  data.Save();
  show(granted);
  // Listeners receive a shop row, so a pre-order tier does not reach them; it announces itself
  // through the badge signal of its kind.
  if (granted.row) signal<IapPurchaseSuccess>().dispatch(*granted.row);
}

// ---- Single packs.
void IapController::CastleGiftPackage(std::string_view name, int index) { show(give({name, castleGift, index})); }
void IapController::HeroesGiftPackage(std::string_view name, int index) { show(give({name, heroesGift, index})); }
void IapController::ElementalGiftPackage(std::string_view name, int index) { show(give({name, elementGift, index})); }
void IapController::PrimitiveGiftPack(std::string_view name, int id) { show(give({name, primitiveGift, id})); }
void IapController::GemGiftPack10(std::string_view name) { show(give({name, gemsOfWeek})); }
void IapController::GemGiftPack11(std::string_view name) { show(give({name, gemsOfMonth})); }
void IapController::SuperSalePack(std::string_view name) { show(give({name, superSale})); }
void IapController::PrimitiveHero(std::string_view name) { show(give({name, primitiveHero})); }
// The id is one less than the number in the method's name: tier 2 is place 1, and so on up to tier
// 5 at place 4.
void IapController::RovaPackTier2(std::string_view name) { show(give({name, rovaTier, 1})); }
void IapController::RovaPackTier3(std::string_view name) { show(give({name, rovaTier, 2})); }
void IapController::RovaPackTier4(std::string_view name) { show(give({name, rovaTier, 3})); }
void IapController::RovaPackTier5(std::string_view name) { show(give({name, rovaTier, 4})); }

static const ScriptStep buy{"buy",
                            [](ScriptLine& line) {
                              // A script takes the same way as a button: the question opens first,
                              // and nothing is given until it is answered.
                              App::Iap->Purchase(line.word(1));
                              return true;
                            },
                            true};

}  // namespace Game
