// What players get for their money, and that it is theirs whatever happens next.
#include "engine/platform/preferences.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_rova_preorder.h"
#include "game/tables/db_shop.h"
#include "game/ui/confirm_popup.h"
#include "game/wallet/reward_popups.h"
#include "tests/save/save_fixture.h"
#include <set>

namespace {
using namespace Game;

// Buys products in a running game and notes what the player would notice: the lines of each reward
// popup in `shown`, the rows declared bought in `announced`. begin() starts the game, runs one
// frame so that events are taken, and only then listens. Both lists go on growing over further
// starts, so a test that compares them for each purchase empties them itself. What was really
// given is read from the records through owned(), and from the event log through reported().
struct Purchases : Save {
  std::vector<std::string> shown;  // each popup's lines
  std::vector<int> announced;      // ids of rows

  GameData& begin() {
    auto& game = restart();
    FirebaseController::Instance();
    run->frame();  // events are taken from now on
    // One text for each popup with its lines joined, such as "[Gem;100][Vip_Point;100]", whichever
    // of the two reward popups it was.
    auto note = [this](const RewardRecord& popup) {
      std::string text;
      for (auto& line : popup.Rewards) text += line.write();
      shown.push_back(text);
    };
    signal<RewardPopupSignal>().add(nullptr, note);
    signal<RewardX1PopupSignal>().add(nullptr, note);
    signal<IapPurchaseSuccess>().add(nullptr, [this](auto& row) { announced.push_back(row.Id); });
    return game;
  }
  // Enters where the store reports a success, so no question is asked first.
  static void buy(std::string_view product) { IapController::Instance()->EventSuccess(product); }
  // The currency alone is not enough to tell lines apart: fragments of two heroes share it and
  // differ only in the details.
  static std::string kindOf(const RewardLine& line) { return std::string(wordOf(line->CurrencyTag)) + line->details(); }
  static int owned(GameData& game, const DB_Reward_Model_Base& line) {
    // Not everything lies in the wallet. Heroes are counted all together, whichever they are,
    // fragments by name and rarity, and tickets in the record of the event.
    switch (line.CurrencyTag) {
      case EnumCurrency::Hero: return game.HeroBagPrefs->Count();
      case EnumCurrency::Fragment: return game.GetFragmentValue(line.ToFragment()->Name, line.ToFragment()->RarityType);
      case EnumCurrency::Special_Ticket: return game.EventSummonPrefs->TicketPrefs.Value;
      default: return game.GetCurrencyValue(line.CurrencyTag);
    }
  }
  static int reported(std::string_view event, std::string_view product) {
    int times = 0;
    // The quotes belong to the search, so that "Gold Pack 1" would not match a "Gold Pack 10".
    std::string value = "\"product_id\":\"" + std::string(product) + "\"";
    for (auto& line : analyticsLog().recent()) times += line.starts_with(event) && line.find(value) != line.npos;
    return times;
  }
};

// ---- Each product of the tables, and where its purchase is written down.
struct Sold {
  // Names in one row share one counter, so it must go up by one with each of them.
  std::vector<const char*> names;
  // Null for products that have no such counter; the test then skips that check.
  int (*count)(GameData&);
};
// Makes a function that reads one counter. `at` throws if the list has no such place, and the
// fixed return type lets flags and numbers fit the same pointer.
#define IN(record, list, place, counter) [](GameData& d) -> int { return d.record->list.at(place).counter; }
// The place is the position in the record's list and not the number in the name: "Elemental Gift
// Package 0" lies at place 2, and tier 2 of the preorder at place 1. Flags are read as 0 or 1,
// turned round for Locked, and can only stand in a row with a single name, because a second one
// would have to reach 2.
const Sold sold[] = {
    {{"Gold Pack 1", "Gold Pack 2", "Gold Pack 3", "Gold Pack 4", "Gold Pack 5", "Gem Pack 1", "Gem Pack 2", "Gem Pack 3",
      "Gem Pack 4", "Gem Pack 5", "Gem Pack 6", "Special Ticket Pack 1", "Special Ticket Pack 2", "Primitive Rova Hero"},
     nullptr},
    {{"Stater Package"},
     [](GameData& d) -> int { return d.StarterPackPrefs->IsBuyed && !d.StarterPackPrefs->LastTimeBinary.empty(); }},
    {{"Battle Pass Pack 1"}, [](GameData& d) { return 1 - d.BattlePassPrefs->Locked; }},
    {{"Battle Pass Pack 2"}, [](GameData& d) { return d.BattlePassPrefs->Purchased; }},
    {{"Gold Gift Pack 1"}, IN(GoldGiftPackPrefs, GoldGiftPackElementPrefses, 0, Counter)},
    {{"Gold Gift Pack 2"}, IN(GoldGiftPackPrefs, GoldGiftPackElementPrefses, 1, Counter)},
    {{"Gold Gift Pack 3"}, IN(GoldGiftPackPrefs, GoldGiftPackElementPrefses, 2, Counter)},
    {{"Bow Gift Pack 1"}, IN(BowGiftPackPrefs, BowGiftPackElementPrefses, 0, Counter)},
    {{"Bow Gift Pack 2"}, IN(BowGiftPackPrefs, BowGiftPackElementPrefses, 1, Counter)},
    {{"Bow Gift Pack 3"}, IN(BowGiftPackPrefs, BowGiftPackElementPrefses, 2, Counter)},
    {{"Castle Gift Pack 1"}, IN(WallGiftPackPrefs, WallGiftPackElementPrefses, 0, Counter)},
    {{"Castle Gift Pack 2"}, IN(WallGiftPackPrefs, WallGiftPackElementPrefses, 1, Counter)},
    {{"Castle Gift Pack 3"}, IN(WallGiftPackPrefs, WallGiftPackElementPrefses, 2, Counter)},
    {{"Element Gift Pack 1", "Elemental Gift Package 1"},
     IN(ElementGiftPackPrefs, ElementGiftPackElementPrefses, 0, Counter)},
    {{"Element Gift Pack 2", "Elemental Gift Package 2"},
     IN(ElementGiftPackPrefs, ElementGiftPackElementPrefses, 1, Counter)},
    {{"Elemental Gift Package 0"}, IN(ElementGiftPackPrefs, ElementGiftPackElementPrefses, 2, Counter)},
    {{"Castle Gift Pack 10", "Castle Gift Pack 11", "Castle Gift Package 1"},
     IN(CastleGiftPackPrefs, CastleGiftPackItemPrefses, 0, Count)},
    {{"Castle Gift Pack 20", "Castle Gift Pack 21", "Castle Gift Package 2"},
     IN(CastleGiftPackPrefs, CastleGiftPackItemPrefses, 1, Count)},
    {{"Castle Gift Pack 30", "Castle Gift Pack 31", "Castle Gift Package 3"},
     IN(CastleGiftPackPrefs, CastleGiftPackItemPrefses, 2, Count)},
    {{"Castle Gift Package 0"}, IN(CastleGiftPackPrefs, CastleGiftPackItemPrefses, 3, Count)},
    {{"Heroes Gift Pack 10", "Heroes Gift Pack 11", "Heroes Gift Package 1"},
     IN(HeroesGiftPackPrefs, HeroesGiftPackItemPrefses, 0, Count)},
    {{"Heroes Gift Pack 20", "Heroes Gift Pack 21", "Heroes Gift Package 2"},
     IN(HeroesGiftPackPrefs, HeroesGiftPackItemPrefses, 1, Count)},
    {{"Heroes Gift Package 0"}, IN(HeroesGiftPackPrefs, HeroesGiftPackItemPrefses, 2, Count)},
    {{"Gem Gift Package", "Gem Gift Pack 11"}, [](GameData& d) { return d.GemGiftPackPrefs->DayRewarded; }},
    {{"Gem Gift Pack 10"}, [](GameData& d) { return d.GemGiftWeeklyPackPrefs->DayRewarded; }},
    {{"Primitive Gift Pack 10", "Primitive Gift Pack 11"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 0, Count)},
    {{"Primitive Gift Pack 20", "Primitive Gift Pack 21"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 1, Count)},
    {{"Primitive Gift Pack 30", "Primitive Gift Pack 31"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 2, Count)},
    {{"Primitive Gift Pack 40", "Primitive Gift Pack 41"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 3, Count)},
    {{"Primitive Gift Pack 50", "Primitive Gift Pack 51"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 4, Count)},
    {{"Primitive Gift Pack 60", "Primitive Gift Pack 61"},
     IN(PrimitiveGiftPackPrefs, PrimitiveGiftPackItemPrefses, 5, Count)},
    {{"Summon Special Pack", "Summon Special Pack 1499", "Summon Special Pack 2999"},
     [](GameData& d) { return d.SummonSpecialPackPrefs->Counter; }},
    {{"Super Sale Pack"}, [](GameData& d) -> int { return d.SuperSalePrefs->IsEnded; }},
    {{"Rova Pack Tier 2"}, IN(RovaPreorderPrefs, TierPrefses, 1, Purchased)},
    {{"Rova Pack Tier 3"}, IN(RovaPreorderPrefs, TierPrefses, 2, Purchased)},
    {{"Rova Pack Tier 4"}, IN(RovaPreorderPrefs, TierPrefses, 3, Purchased)},
    {{"Rova Pack Tier 5"}, IN(RovaPreorderPrefs, TierPrefses, 4, Purchased)},
};
#undef IN

// Goes through `sold`, buys each product once and compares the records before and after with its
// row in the tables. At the end it looks the other way round, from the tables to `sold`, so that a
// new product cannot be forgotten.
TEST_F(Purchases, EveryProductGivesWhatItsRowSaysAndIsCountedInItsPlace) {
  auto& game = begin();
  // Tickets belong to an event, so one has to be set before any are bought.
  game.EventSummonPrefs->Week = "Rova";
  std::multiset<std::string> offered, known;
  for (auto* row : tables().DB_Shop->Purchasese()) offered.insert(row->Name);
  // The tiers have a table of their own and would be missing from the shop's list.
  for (int tier : {1, 2, 3, 4}) offered.insert(tables().DB_Rova_Preorder->GetModel(tier)->Name);

  for (auto& [names, count] : sold) {
    int times = 0;
    for (std::string name : names) {
      SCOPED_TRACE(name);
      known.insert(name);
      // Only names that begin with "Rova" come from the preorder; "Primitive Rova Hero" is an
      // ordinary row of the shop.
      bool isTier = name.starts_with("Rova");
      auto* row = isTier ? nullptr : &tables().DB_Shop->GetPurchaseItem(name);
      auto lines = row ? row->DB_Reward_Models : tables().DB_Rova_Preorder->GetModel(name).DB_Rewards;
      std::map<std::string, int> before, wanted;  // by what it is
      // Added up by kind, since two lines of one product may give the same thing; the difference
      // in the records is then the sum of both.
      for (auto& line : lines) wanted[kindOf(line)] += line->Amount;
      // These packs count double the first time, so a total of 100 must add 200. The other lines,
      // such as the points, leave the comparison here and are checked in
      // CurrencyCountsDoubleTheFirstTime.
      if (name.starts_with("Gold Pack") || name.starts_with("Gem Pack"))
        wanted = {{kindOf(lines[0]), 2 * row->TotalValue()}};
      // Has to be read before buying, and by the same kinds as `wanted`.
      for (auto& line : lines) before[kindOf(line)] = owned(game, *line);
      float paid = game.VersionPrefs->IapAmount;

      shown.clear(), announced.clear();
      buy(name);
      auto written = document();  // what a power cut leaves
      // Saving again must not change the document, which proves that the purchase had already
      // written all of its changes.
      game.Save();
      EXPECT_EQ(document(), written);
      for (auto& line : lines)
        if (auto found = wanted.find(kindOf(line)); found != wanted.end())
          EXPECT_EQ(owned(game, *line) - before[found->first], found->second) << found->first;
      if (count) EXPECT_EQ(count(game), ++times);
      EXPECT_EQ(shown.size(), lines.empty() ? 0u : 1u);
      // Only rows of the shop are announced by their id; for a tier the list stays empty.
      EXPECT_EQ(announced, row ? std::vector{row->Id} : std::vector<int>());
      // The price text begins with the currency sign, so "$0.99" is read from its second
      // character. The sum is a float, hence the tolerance.
      EXPECT_NEAR(game.VersionPrefs->IapAmount - paid, std::stof(IapController::Instance()->PriceText(name).substr(1)),
                  0.001);
    }
  }
  // Exactly 1 also finds a product that was entered twice.
  for (auto& name : offered) EXPECT_EQ(known.count(name), 1u) << name << ": `sold` must tell where it is counted";
  EXPECT_TRUE(recentLog(LogLevel::Error).empty());
}

TEST_F(Purchases, CurrencyCountsDoubleTheFirstTime) {
  auto& game = begin();
  auto& row = tables().DB_Shop->GetPurchaseItem("Gold Pack 2");
  std::string gold = "[Gold;" + std::to_string(row.TotalValue()) + "]",
              points = "[Vip_Point;" + std::to_string(row.VipPoint) + "]";
  buy("Gold Pack 2");
  buy("Gold Pack 2");
  // The doubling is a further line at the end of the first popup: gold, points, gold again. The
  // second purchase shows gold and points only, so the points are not doubled.
  EXPECT_EQ(shown, (std::vector{gold + points + gold, gold + points}));
  EXPECT_EQ(game.ShopPrefs->Get(row.Id)->Amount, 2);
  EXPECT_EQ(game.GetCurrencyValue(EnumCurrency::Vip_Point), 2 * row.VipPoint);
  EXPECT_EQ(reported("gold_source", "Gold Pack 2"), 2);
  // The first purchase is reported once, with the product's name in small letters and underscores;
  // gold_source keeps the name from the table.
  EXPECT_EQ(reported("first_buy", "gold_pack_2"), 1);

  // Takes away the entry that would count this product. Without it the game cannot know a first
  // purchase, so the 100 gems come once.
  std::erase_if(game.ShopPrefs->ShopItemPrefses, [](auto& entry) { return entry.Id == 5; });
  buy("Gem Pack 1");  // is not counted, so never doubled
  EXPECT_EQ(shown.back(), "[Gem;100][Vip_Point;100]");
}

// From 10 to 30 and from 30 to 50 are the full twenty levels; from 40 the pass stops at 50, its
// highest.
TEST_F(Purchases, ThePassWithLevelsGoesTwentyLevelsUp) {
  for (auto [level, reached] : {std::pair{10, 30}, {30, 50}, {40, 50}}) {
    auto& pass = *begin().BattlePassPrefs;
    auto levelNow = [] { return BattlePassController::Instance().GetBattlePassModel()->Level; };
    // One point more than the row at level - 2 requires puts the pass on `level`: for 10, that is
    // row 8. The ASSERT checks this before anything is bought.
    pass.Exp = tables().DB_Battle_Pass->GetModel(level - 2)->ExpRequire + 1;
    ASSERT_EQ(levelNow(), level);
    int heard = 0;
    // Adds the flag as it stands when the signal comes. A sum of 1 means that the signal came once
    // and that the record was already set by then.
    signal<BattlePassPurchaseSuccessSignal>().add(nullptr, [&] { heard += pass.Purchased; });  // screens read it then
    buy("Battle Pass Pack 2");
    EXPECT_EQ(levelNow(), reached);
    EXPECT_EQ(heard, 1);
  }
}

TEST_F(Purchases, ThePassLastsASeasonAlsoWhenTheOldOneWaitsForItsEnd) {
  begin().Save();
  // Bought on day 8, the pass must still be open on days 9 and 14 and locked on day 15, seven days
  // after the purchase.
  for (int day : {8, 9, 14, 15}) {  // after a week away
    // The day is moved before begin(), so that the game already starts on it.
    today = noon.plusDays(day);
    auto& game = begin();
    if (day == 8) buy("Battle Pass Pack 1");
    EXPECT_EQ(game.BattlePassPrefs->Locked, day == 15) << day;
  }
}

TEST_F(Purchases, TicketsBelongToTheEvent) {
  auto& game = begin();
  game.EventSummonPrefs->Week = "Rova";
  buy("Special Ticket Pack 2");
  buy("Summon Special Pack");
  // The line carries the week the tickets are for. Both products give 10, which makes the 20 in
  // the record below.
  EXPECT_EQ(shown[0], "[Special_Ticket;10;Rova]");
  EXPECT_TRUE(shown[1].starts_with("[Special_Ticket;10;Rova][Gem;")) << shown[1];
  EXPECT_EQ(game.EventSummonPrefs->TicketPrefs.Value, 20);
}

TEST_F(Purchases, SurviveAPowerCutAndArePaidOutOnce) {
  auto& game = begin();
  int heroes = game.HeroBagPrefs->Count(), gems = game.GetCurrencyValue(EnumCurrency::Gem);
  buy("Super Sale Pack");
  // Starts again without a Save of its own, so everything checked below must have been written by
  // the purchase itself, and only once.
  auto& again = restart();  // nothing else was saved, and no popup was ever seen
  EXPECT_EQ(again.HeroBagPrefs->Count(), heroes + 1);
  EXPECT_EQ(again.GetCurrencyValue(EnumCurrency::Gem), gems + 500);
  EXPECT_TRUE(again.SuperSalePrefs->IsEnded && again.FirstPurchasePrefs->HasFirstPurchase);
  EXPECT_FLOAT_EQ(again.VersionPrefs->IapAmount, 4.99f);
  auto* quest = findBy(again.DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, "Shop_Buyed");
  // The quest may not be among those of the day; if it is, it has counted one purchase.
  EXPECT_TRUE(!quest || quest->Value == 1);
}

// Each attempt must throw before anything is given, shown, announced or logged. The save at the
// end shows that the records in memory have not changed either.
TEST_F(Purchases, WhatCannotBeGivenChangesNothing) {
  auto& game = begin();
  game.Save();
  auto before = document();
  // With four entries the places run from 0 to 3, so the 4 passed below is the first one beyond
  // the end.
  game.CastleGiftPackPrefs->CastleGiftPackItemPrefses.resize(4);
  // An empty name, one without its number, and tiers on both sides of the real ones. "Tier 21"
  // begins like the existing "Tier 2", so names must be compared as a whole.
  for (auto name : {"", "Gold Pack", "Rova Pack Tier 1", "Rova Pack Tier 21"})
    EXPECT_THROW(buy(name), engine::Error) << name;
  EXPECT_THROW(IapController::Instance()->CastleGiftPackage("Castle Gift Package 0", 4), engine::Error);
  EXPECT_FALSE(game.FirstPurchasePrefs->HasFirstPurchase);
  EXPECT_TRUE(shown.empty() && announced.empty() && analyticsLog().recent().empty());
  game.Save();
  EXPECT_EQ(document(), before);
}

TEST_F(Purchases, TheStoreAsksFirst) {
  auto& game = begin();
  std::vector<ConfirmPopupProperties> asked;
  // Keeps the store's question instead of showing it; the test answers later by calling its
  // ConfirmAction.
  signal<PracticeStorePopupSignal>().add(nullptr, [&](auto question) { asked.push_back(question); });
  auto store = IapController::Instance();
  store->Purchase("Gold Pack 1");
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_NE(asked[0].Message.find("$0.99"), std::string::npos);
  // The click is reported as soon as the question is asked, while nothing has been given yet.
  EXPECT_EQ(reported("purchase_click", "gold_pack_1"), 1);
  EXPECT_TRUE(shown.empty());
  // With both tokens set the purchase also reports its revenue, as the last event: 0.99 times 0.85
  // is 0.8415.
  preferences().set("adjust_app_token", "an app");
  preferences().set("adjust_purchase_token", "a sale");
  asked[0].ConfirmAction();
  EXPECT_EQ(shown.size(), 1u);
  EXPECT_NE(analyticsLog().recent().back().find(R"("revenue":0.8415)"), std::string::npos) << analyticsLog().recent().back();

  store->Purchase("Special Ticket Pack 1");  // there is no event to use it in
  EXPECT_EQ(asked.size(), 1u);
  game.EventSummonPrefs->Week = "Rova";
  auto& event = *game.EventSummonOnline;
  // Makes the event open until tomorrow by the server's clock, with its time received just now;
  // then the store asks its question.
  event.isOpen = "1";
  event.TimeNow = event.Received = utcNow();
  event.closeTime = utcNow().plusDays(1).write();
  store->Purchase("Special Ticket Pack 1");
  ASSERT_EQ(asked.size(), 2u);
  // The event closes between question and answer, so the confirmation has to look at it again and
  // must not give the tickets.
  event.closeTime = utcNow().write();
  asked[1].ConfirmAction();
  EXPECT_EQ(game.EventSummonPrefs->TicketPrefs.Value, 0) << "the event has ended while the question stood there";
}

}  // namespace
