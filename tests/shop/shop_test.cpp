// The shop, its markets and offers, with a player's hands.
#include "engine/globals/time.h"
#include "game/collection/equipment_chest.h"
#include "game/home/top_panel.h"
#include "game/progression/feature_unlock.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/market_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/save_version_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/shop/gift_pack_window.h"
#include "game/shop/iap_controller.h"
#include "game/shop/markets.h"
#include "game/shop/offers.h"
#include "game/shop/shop_window.h"
#include "game/shop/vip_window.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/item_detail_panel.h"
#include "tests/home/home.h"

namespace {

// Plays the shop, the gift packs, both markets and the VIP pages through their controllers. A test
// sets what the player owns, opens a window by its id or by a signal, presses, and compares what
// is owned afterwards. The helpers carry that path: open() clears the windows and brings up one of
// them, confirm() answers the popup, tile() and pack() find a ware by its number. Packs for money
// are reported straight to App::Iap, except in the last test, which goes through the practice
// store. The clock is moved with setUtcNow, and frames must run before a window is looked at
// again.
struct Shop : Home {
  void SetUp() override {
    Home::SetUp();
    // Starting from no scrolls lets the tests compare with plain totals, such as 10 after a pack
    // of ten.
    own(EnumCurrency::Normal_Summon_Scroll, 0);
  }
  template <class T> T& open(std::string_view id) {
    // Windows left from an earlier step go first, so that the one asked for does not end up below
    // them.
    screens().closeAllWindows(false);
    signal<BotPanelSignal>().dispatch(id);
    return opened<T>();
  }
  void confirm() { opened<ConfirmPopupController>().confirm(); }
  // Gives null when no tile has this number, and the last one when several have it. The tests use
  // the result unchecked, so a ware that is missing ends the run.
  template <class T> T* tile(Node& in, int id) {
    T* found = nullptr;
    in.eachInChildren<T>([&](T& t) {
      if (t.id == id) found = &t;
    });
    return found;
  }
  bool pack(Node& in, int id) {  // does its button tell that it was the last?
    bool isLast = false;
    in.eachInChildren<GiftPackItem>([&](GiftPackItem& p) {
      if (p._id != id) return;
      p.OnClickBuy();
      // The look is read after the click, so it tells the state that the purchase left behind.
      // With no pack of this number the answer stays false.
      isLast = p._tmpPrice->node().getInParents<Button>()->looksOff();
    });
    return isLast;
  }
};

TEST_F(Shop, AnOfferCostsWhatItSaysAndIsPaidOnce) {
  // Exactly the price: 900 gems become 0 and the scrolls go from 0 to 10.
  own(EnumCurrency::Gem, 900);
  auto& shop = open<ShopWindowController>("Shop_Window");
  shop.ButtonPackNormalScrollx10();
  auto& popup = opened<ShopBuyConfirmPopupController>();
  popup.ButtonBuyConfirm();
  // The second press lands on the same popup, as a hasty player's would. It may neither charge
  // again nor bring ten more scrolls.
  popup.ButtonBuyConfirm();
  EXPECT_EQ(owned(EnumCurrency::Gem), 0);
  EXPECT_EQ(owned(EnumCurrency::Normal_Summon_Scroll), 10);
  wait(0.5f);
  screens().closeCurrentWindow(false);
  // Ten shards, not a hundred.
  own(EnumCurrency::Gem, 50);
  shop.ButtonPackPlatinumShard();
  opened<ShopBuyConfirmPopupController>().ButtonBuyConfirm();
  EXPECT_EQ(owned(EnumCurrency::Platinum_Crystal_Shard), 10);
}

TEST_F(Shop, AChestCostsWhatItSaysAndOpens) {
  signal<ShopWindowSignal>().dispatch({3});
  auto& chest = *tile<UIShopGachaItem>(opened<ShopWindowController>().node(), 3);
  own(EnumCurrency::Gem, 1000);
  chest.OnClick();
  confirm();
  // The price is taken from what was really spent: if 300 gems went, the text must end in " 300".
  // The space in front keeps a tag of 1300 from passing for 300.
  EXPECT_TRUE(chest.price->text.ends_with(" " + std::to_string(1000 - owned(EnumCurrency::Gem)))) << chest.price->text;
  opened<GachaEquipmentPopupController>();
}

TEST_F(Shop, TheGemsOfTheDayComeAgainWithTheNextPack) {
  auto& bar = screen<TopPanelController>("Top_Panel");
  // Two rounds, because the second purchase must start its days afresh and bring just as much as
  // the first.
  for (int packs = 0; packs < 2; packs++) {
    for (auto* pack : {"Gem Gift Pack 10", "Gem Gift Package"}) App::Iap->EventSuccess(pack);
    // Counted after both purchases, so gems handed over at the purchase itself stay out of the
    // sum.
    int gems = owned(EnumCurrency::Gem);
    for (int day = 0; day < 60; day++) {  // so long after the last gems it can be bought again
      setUtcNow(utcNow().plusDays(1));
      wait(1.2f);
      bar.OnButtonGiftPackGemWeekly();
      bar.OnButtonGiftPackGem();
    }
    // The weekly pack gives 30 gems on 6 days and the other one 40 on 29 days, 180 + 1160 = 1340.
    // The remaining presses of the 60 days must bring nothing.
    EXPECT_EQ(owned(EnumCurrency::Gem) - gems, 6 * 30 + 29 * 40);
    EXPECT_FALSE(data().GemGiftWeeklyPackPrefs->IsPurchased);
    EXPECT_FALSE(data().GemGiftPackPrefs->IsPurchased);
  }
}

TEST_F(Shop, TheGemsOfTheWeekAreSoldAgainWhenTheirCountdownSaidSo) {
  auto& bar = screen<TopPanelController>("Top_Panel");
  signal<GiftPackWindowSignal>().dispatch({7});
  auto& pack = *opened<GiftPackWindowController>().node().getInChildren<GemGiftWeeklyPackPanelController>();
  App::Iap->EventSuccess("Gem Gift Pack 10");
  // Thirteen passes, from "12d:" down to "0d:". The text is read before the day moves on, so even
  // at 0 days the pack must still be closed to buyers.
  for (int days = 12; days >= 0; days--) {
    wait(1.2f);
    // U+2066, the mark that opens left-to-right text, stands right before the number. Searching
    // with it keeps "2d:" from being found inside "12d:".
    EXPECT_NE(pack._tmpRefreshTime->text.find("\u2066" + std::to_string(days) + "d:"), std::string::npos)
        << days << ": " << pack._tmpRefreshTime->text;
    EXPECT_FALSE(pack._btnPurchase->activeSelf());
    setUtcNow(utcNow().plusDays(1));
    wait(0.1f);
    bar.OnButtonGiftPackGemWeekly();
  }
  wait(1.2f);
  // The clock has now moved 13 days, one past the "0d:" that was shown last, and the button is
  // back.
  EXPECT_TRUE(pack._btnPurchase->activeSelf());
}

TEST_F(Shop, GemsThatArePaidForWaitForWhoIsAwayForLong) {
  auto& bar = screen<TopPanelController>("Top_Panel");
  signal<GiftPackWindowSignal>().dispatch({7});
  auto& pack = *opened<GiftPackWindowController>().node().getInChildren<GemGiftWeeklyPackPanelController>();
  App::Iap->EventSuccess("Gem Gift Pack 10");
  int gems = owned(EnumCurrency::Gem);
  // Some absences are far longer than the whole countdown. Six returns still make six claims, one
  // for each, so the days in between neither pile up nor run out.
  for (int away : {3, 14, 100, 1, 400, 1}) {
    setUtcNow(utcNow().plusDays(away));
    wait(1.2f);
    // The countdown follows the rewards taken and not the calendar: with DayRewarded at 4 it must
    // show 13 - 4 - 1 = 8 days, however long the player was away.
    std::string told = std::to_string(13 - data().GemGiftWeeklyPackPrefs->DayRewarded - 1) + "d:";
    EXPECT_NE(pack._tmpRefreshTime->text.find("\u2066" + told), std::string::npos) << told << pack._tmpRefreshTime->text;
    bar.OnButtonGiftPackGemWeekly();
  }
  EXPECT_EQ(owned(EnumCurrency::Gem) - gems, 6 * 30);
}

TEST_F(Shop, TheOpenShopTurnsToThePageThatIsAskedFor) {
  signal<ShopWindowSignal>().dispatch({0});
  auto& shop = opened<ShopWindowController>();
  // Sent while the window is still open, so the page has to change without a closing and opening
  // in between.
  signal<ShopWindowSignal>().dispatch({2});
  wait(0.3f);
  EXPECT_TRUE(shop.node().need("pageMaterial").activeSelf());
  EXPECT_FALSE(shop.node().need("pageGold").activeSelf());
}

TEST_F(Shop, MarketsSellOutAndOpenAnewWhileTheyAreShown) {
  // Twice the price of the scroll. The second buy() could be paid for, so it is the empty shelf
  // that stops it and 6000 gold stays.
  own(EnumCurrency::Gold, 12000);
  auto& market = open<BlackMarketWindowController>("Black_Market_Window");
  auto* scroll = tile<UIBlackMarketMaterialItem>(market.node(), 0);
  scroll->buy();
  scroll->buy();
  EXPECT_EQ(owned(EnumCurrency::Gold), 6000);
  EXPECT_EQ(owned(EnumCurrency::Normal_Summon_Scroll), 1);
  EXPECT_TRUE(scroll->soldOut->activeSelf());
  setUtcNow(utcNow().plusDays(1));
  // A single frame on the new day, so that the next purchase comes before the window has had its
  // time to follow the date. Ware 0 must be back on its shelf all the same.
  run.frame();
  own(EnumCurrency::Gold, 8000);
  tile<UIBlackMarketMaterialItem>(market.node(), 1)->buy();  // in the first moment of the day
  wait(1.2f);
  EXPECT_EQ(data().BlackMarketPrefs->GetElement(0)->Buyed, 0);

  own(EnumCurrency::Valan_Coin, 100000);
  auto& vendor = open<NightVendorPopupController>("Night_Vendor_Popup");
  auto& first = *vendor.itemList->getInChildren<UINightVendorItem>();
  // Five tries against a stock of three: the coins would last, so the count of 3 scrolls below
  // comes from the limit.
  for (int i = 0; i < 5; i++) {  // three a week
    first.OnClickBuy();
    confirm();
    // What the purchase laid over the vendor is closed until the vendor is the current window
    // again, and the next try starts from the same state.
    wait(0.5f);
    while (screens().currentWindow() != &vendor) screens().closeCurrentWindow(false);
  }
  EXPECT_EQ(owned(EnumCurrency::Premium_Summon_Scroll), 3);
  EXPECT_EQ(data().BattlePassPrefs->WeeklyQuestPrefses[7].Status, 0) << "the quest of the pass is done";
  // One gem short of the 500 that new shelves cost. The confirmed refresh must leave the count at
  // 3.
  own(EnumCurrency::Gem, 499);
  vendor.refresh();
  confirm();
  EXPECT_EQ(data().NightVendorPrefs->GetItem(0)->Count, 3);
  own(EnumCurrency::Gem, 500);
  wait(0.5f);
  vendor.refresh();
  confirm();
  EXPECT_EQ(data().NightVendorPrefs->GetItem(0)->Count, 0);
  EXPECT_EQ(owned(EnumCurrency::Gem), 0);
  EXPECT_FALSE(vendor.Refresh->interactable) << "all is there";

  data().NightVendorPrefs->GetItem(0)->Count = 3;
  // The count was changed behind the window's back, so the tile has to be told to draw itself
  // again.
  first.UpdateUI();
  EXPECT_TRUE(first.soldOut->activeSelf());
  own(EnumCurrency::Gem, 500);
  // The question is opened before the week passes and answered after it. By then the shelves have
  // filled by themselves, so the answer must cost nothing. Moving the clock first would miss this
  // case.
  vendor.refresh();
  setUtcNow(utcNow().plusDays(7));
  wait(2.2f);
  EXPECT_FALSE(first.soldOut->activeSelf());
  confirm();
  EXPECT_EQ(owned(EnumCurrency::Gem), 500) << "the shelves were filled for nothing meanwhile";
}

TEST_F(Shop, OnTheBlackMarketAPictureTellsWhatItIsAndItsPriceBuysIt) {
  // Enough gold and orbs for one purchase of each ware, so 0 afterwards means that it was bought
  // at its full price.
  own(EnumCurrency::Gold, 6000);
  own(EnumCurrency::Chaos_Orb, 3);
  auto& market = open<BlackMarketWindowController>("Black_Market_Window");
  wait(0.8f);
  struct {
    int id;
    EnumCurrency price;
  } wares[] = {{0, EnumCurrency::Gold}, {11, EnumCurrency::Chaos_Orb}};  // a scroll, and a card whose name stands nowhere
  for (auto [id, price] : wares) {
    auto& ware = *tile<UIBlackMarketMaterialItem>(market.node(), id);
    // A ware shows either a currency or a card, and the picture to tap is the one that is active.
    Node& picture = ware.currencyItem->node().activeSelf() ? ware.currencyItem->node() : ware.cardItem->node();
    // The taps go to places on the screen instead of calling the tile, so that picture and price
    // have to be told apart by where the finger lands.
    tap(screenPlace(picture));
    wait(0.8f);
    EXPECT_TRUE(screen<ItemDetailPanelController>("Item_Detail_Panel").isVisible()) << id;
    EXPECT_GT(owned(price), 0) << "the player only wanted to know what it is: " << id;
    back();
    wait(0.8f);
    tap(screenPlace(ware.price->node()));
    wait(0.8f);
    EXPECT_EQ(owned(price), 0) << id;
    // Closes what the purchase opened, or it would lie over the next ware.
    back();
    wait(0.8f);
  }
}

TEST_F(Shop, ADoubleTapOnTheMapBuysNothingOnTheBlackMarket) {
  data().passTutorial();
  for (auto* button : {"blackmarket", "smithy", "talent", "gold_dungeon_i", "tournament"}) openFeature(button);
  // Ware 10 must be affordable. Otherwise the first tap on it would buy nothing for the wrong
  // reason.
  for (auto tag : {EnumCurrency::Chaos_Orb, EnumCurrency::Memory_Fragment, EnumCurrency::Gem}) own(tag, 1000);
  go("levelmap");
  wait(1);
  auto& market = open<BlackMarketWindowController>("Black_Market_Window");
  wait(0.8f);
  // The place is measured while the market is open and kept as plain coordinates, since the later
  // tap comes when the window has barely appeared.
  Vec2 price = screenPlace(tile<UIBlackMarketMaterialItem>(market.node(), 10)->price->node());
  back();
  wait(0.8f);
  tap(screenPlace(run.scene().need("_blackmarketButton")));
  wait(0.25f);
  // A quarter of a second after the tap on the map, as the second half of a double tap. The market
  // must still be on top, with no reward over it.
  tap(price);
  wait(0.5f);
  ASSERT_EQ(window(), "Black_Market_Window");
  // The same place once the window has settled. Now it buys, which proves that the earlier tap was
  // aimed at a ware and was really held back.
  tap(price);
  wait(0.5f);
  EXPECT_EQ(window(), "Reward_X1_Popup") << "a ware lies there";
}

TEST_F(Shop, ABreakBringsItsGiftOnce) {
  signal<ShopWindowSignal>().dispatch({4});
  auto& gift = *opened<ShopWindowController>().node().getInChildren<UIShopAdsItem>();
  for (int breaks = 0; breaks < 5; breaks++) data().AdsGiftPrefs->CountBreak("shop_gold");  // one is left today
  wait(1);
  gift.OnClickWatch();
  wait(6);
  EXPECT_EQ(window(), "Reward_X1_Popup");
  back();
  wait(0.5f);
  // The sixth break was used up by the first press, so this one must leave the shop on top without
  // another reward.
  gift.OnClickWatch();
  wait(6);
  EXPECT_EQ(window(), "Shop_Window");
}

TEST_F(Shop, AFreePackIsThereOnceAWeek) {
  win(0, 50);
  // -1 names no page and leaves the choice to the window, which turns to a page where something
  // free is waiting.
  signal<GiftPackWindowSignal>().dispatch({-1});
  auto& packs = opened<GiftPackWindowController>();
  EXPECT_EQ(packs.CurTabIndex(), 1);  // the hero's page is not open
  int dust = owned(EnumCurrency::Spirit_Dust);
  EXPECT_TRUE(pack(packs.node(), 61));
  // Pressed again although the button is off: the dust must rise by 20 in total, not by 40.
  pack(packs.node(), 61);
  EXPECT_EQ(owned(EnumCurrency::Spirit_Dust), dust + 20);
  for (auto page : {2, 1}) {  // the next free one, then the first page again
    screens().closeAllWindows(false);
    signal<GiftPackWindowSignal>().dispatch({-1});
    wait(0.8f);
    EXPECT_EQ(packs.CurTabIndex(), page);
    // Marks the packs of the second page as taken after it was shown, so the next pass finds
    // nothing free there and expects page 1.
    for (auto& item : data().CastleGiftPackPrefs->CastleGiftPackItemPrefses) item.Count = 1;
  }
  setUtcNow(utcNow().plusDays(7));
  wait(1.2f);
  // The window stayed open over the week, so its buttons have to light up again without being
  // opened anew.
  packs.node().eachInChildren<GiftPackItem>(
      [](GiftPackItem& p) { EXPECT_FALSE(p._tmpPrice->node().getInParents<Button>()->looksOff()) << p._id; });
  pack(packs.node(), 61);
  EXPECT_EQ(owned(EnumCurrency::Spirit_Dust), dust + 40);
  EXPECT_TRUE(data().PrimitiveGiftPackPrefs->CloseTimeBinary.empty()) << "the days of the hero's packs begin on her page";
}

TEST_F(Shop, TheFirstPurchaseAndTheSuperSaleAreForOnce) {
  auto& first = open<FirstPurchasePopupController>("First_Purchase_Popup");
  // Before any purchase the claim hands out nothing and leads to the shop.
  first.ButtonClaim();
  wait(0.8f);
  EXPECT_EQ(window(), "Shop_Window");
  data().FirstPurchasePrefs->HasFirstPurchase = true;
  int gold = owned(EnumCurrency::Gold);
  first.ButtonClaim();
  // Claimed twice in a row, yet the gold may grow by 3000 only once.
  first.ButtonClaim();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 3000);
  screens().closeAllWindows(false);  // the sale waits for other popups

  data().SuperSalePrefs->ShowTime = utcNow().binaryText();
  wait(1.1f);
  EXPECT_TRUE(find<UISuperSaleIcon>().node().activeSelf());
  signal<SuperSalePopupSignal>().dispatch({});
  auto& sale = opened<SuperSalePopupController>();
  EXPECT_FALSE(sale.Thanks->activeSelf());
  App::Iap->EventSuccess("Super Sale Pack");
  EXPECT_TRUE(sale.Thanks->activeSelf());
  EXPECT_FALSE(find<UISuperSaleIcon>().node().activeSelf());
  EXPECT_FALSE(data().SuperSalePrefs->CheckCanShow());
}

TEST_F(Shop, ThePacksStayOnThePageWhereOneWasBought) {
  data().RovaPreorderPrefs->IsClaimed = true;  // the first page is there
  signal<GiftPackWindowSignal>().dispatch({2});
  auto& packs = opened<GiftPackWindowController>();
  // Another page than the 2 the window was opened with, so a window that falls back to its first
  // request after the purchase would be caught.
  packs.UITabView().SetIndex(0);
  App::Iap->EventSuccess("Primitive Gift Pack 10");
  for (int popups = 0; popups < 2; popups++) {  // what was in it, and the first VIP level
    wait(0.5f);
    back();
  }
  wait(0.5f);
  EXPECT_EQ(window(), "Gift_Pack_Window");
  EXPECT_EQ(packs.CurTabIndex(), 0);
}

TEST_F(Shop, ThePageOfAHeroWhosePacksAreAllBoughtGoes) {
  data().RovaPreorderPrefs->IsClaimed = true;
  auto& packs = data().PrimitiveGiftPackPrefs->PrimitiveGiftPackItemPrefses;
  for (auto& pack : packs) pack.Count = 1;
  // With 0 the last pack is still for sale: the deal and its tab are shown and page 0 opens. With
  // 1 everything is bought: both are hidden and the request for page 0 ends on page 1. So the
  // number doubles as the expected page.
  for (int last : {0, 1}) {
    packs.back().Count = last;
    EXPECT_EQ(open<ShopWindowController>("Shop_Window").primitiveDeal->activeSelf(), last == 0);
    signal<GiftPackWindowSignal>().dispatch({0});
    auto& window = opened<GiftPackWindowController>();
    wait(0.5f);
    EXPECT_EQ(window.CurTabIndex(), last);
    EXPECT_EQ(window._tabPrimitivePack->activeSelf(), last == 0);
    screens().closeAllWindows(false);
  }
}

TEST_F(Shop, VipPagesEndAtBothEnds) {
  auto& vip = open<VipWindowController>("Vip_Window");
  EXPECT_FALSE(vip.previousButton->activeSelf());
  // More presses than there are levels. The surplus ones must stop at level 10 instead of running
  // past it.
  for (int i = 0; i < 12; i++) vip.next();
  EXPECT_FALSE(vip.nextButton->activeSelf());
  EXPECT_EQ(vip.privileges->text, translate("Vip/i2_vip_privileges", {{"0", "10"}}));
}
TEST_F(Shop, VipShowsTheLevelThatCameInTheShop) {
  auto& vip = open<VipWindowController>("Vip_Window");
  vip.shop();
  wait(0.8f);
  // The level rises while the shop lies over the VIP window, so coming back has to draw the page
  // again.
  data().VipPrefs->Level = 3;
  back();
  wait(0.8f);
  EXPECT_EQ(vip.privileges->text, translate("Vip/i2_vip_privileges", {{"0", "3"}}));
}

TEST_F(Shop, EveryPriceTagIsWhatTheStoreTakes) {
  // The clock is set first, because the first opening and the start of the sale are then written
  // down from it.
  setUtcNow(DateTime::of(2027, 3, 2, 10));  // a guest is there
  data().FirstOpenPrefs->SetOpenGameDateTime();
  data().SuperSalePrefs->ShowTime = utcNow().binaryText();
  data().RovaPreorderPrefs->GetTier(0)->Purchased = 1;
  go("levelmap");
  beginSummonEvent(data().EventSummonOnline->heroName);
  int sold = 0;
  auto buyAll = [&](ScreenController& screen) {
    // The buttons are gathered before any is pressed, since a purchase can change the tree that is
    // being walked.
    std::vector<Button*> buttons;
    screen.node().eachInChildren<Button>([&](Button& button) { buttons.push_back(&button); });
    for (auto* button : buttons) {
      std::string price;
      button->node().eachInChildren<Text>([&](Text& text) {
        // A hidden tag does not count. The price is read at the button's turn, so one that an
        // earlier purchase took away is skipped.
        if (text.node().active() && text.text.starts_with("$")) price = text.text;
      });
      if (price.empty()) continue;
      SCOPED_TRACE(std::string(screen.screenId()) + ", " + button->node().name + ", " + price);
      float before = data().VersionPrefs->IapAmount;
      button->click();
      wait(0.4f);
      // A failure here leaves the lambda and not the test, so the other pages are still tried.
      ASSERT_EQ(window(), "Practice_Store_Popup");
      click("Confirm");
      // A tag of "$4.99" must add 4.99 to the sum. The sum is a float, hence the small tolerance.
      EXPECT_NEAR(data().VersionPrefs->IapAmount - before, std::stof(price.substr(1)), 0.01);
      for (wait(0.4f); screens().currentWindow() != &screen; wait(0.4f)) screens().closeCurrentWindow(false);
      ++sold;
    }
  };
  for (auto* id : {"Shop_Window", "Gift_Pack_Window", "Starter_Pack_Popup", "Super_Sale_Popup", "Battle_Pass_Purchase_Popup",
                   "Event_Summon_Purchase_Popup", "Event_Summon_Window", "Rova_Preoder_Popup"}) {
    auto& screen = open<ScreenController>(id);
    auto* tabs = screen.node().getInChildren<UITabView>();
    if (!tabs) buyAll(screen);
    else
      for (int page = 0; page < int(tabs->m_Container.size()); page++) {
        tabs->OnClickBtnWithSound(page);
        wait(0.1f);
        buyAll(screen);
      }
  }
  // Without this floor the test would also pass if no price tag were found at all.
  EXPECT_GT(sold, 40);
}

}  // namespace
