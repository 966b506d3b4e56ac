// Summons: what a pull brings is settled beforehand, paid and owned in one step, and shown afterwards.
#include "game/collection/expand_inventory_popup.h"
#include "game/collection/quick_buy_summon_ticket_popup.h"
#include "game/collection/summon_reward_popup.h"
#include "game/collection/summon_window.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/player_limits.h"
#include "game/save/records/summon_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include "game/tables/db_summon.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"
#include "tests/save/save_fixture.h"
#include <map>

using namespace Game;

// Writes name and rarity in the order of the pull. Two pulls are equal if the same kinds come in
// the same order; the heroes' ids are left out.
static std::string names(const HeroList& heroes) {
  std::string text;
  for (auto& hero : heroes) text += hero->Name + std::to_string(int(hero->RarityType)) + " ";
  return text;
}

// Works on the save alone, without screens, for the rules of the pulls and their odds.
struct Summons : Save {};

// The save is read back twice, once without the pull on the disk and once with it. Scrolls and
// heroes must go back or stay together.
TEST_F(Summons, APowerCutLeavesNothingOrAll) {
  start();
  data->SetCurrency(EnumCurrency::Normal_Summon_Scroll, 20, true);
  // The coming heroes are settled and saved before the pull. Without that, the pull after the
  // reload would be drawn afresh and the comparison below could not hold.
  data->HeroSummonsPrefs->settleNext(false);
  ASSERT_TRUE(data->Save());
  std::string first = names(normalSummons.pull(10, SummonPay::Scrolls));
  // Counted after the pull, so the ten new heroes are in it and the older state has ten fewer.
  int bag = data->HeroBagPrefs->Count();

  data->Load();  // as after a power cut: the pull was not on the disk yet
  EXPECT_EQ(data->HeroBagPrefs->Count(), bag - 10);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Normal_Summon_Scroll), 20);
  // Another seed, so that equal names cannot come from equal dice: they have to come from the
  // save.
  engine::random().seed(99);
  auto again = normalSummons.pull(10, SummonPay::Scrolls);
  EXPECT_EQ(names(again), first);
  EXPECT_EQ(again.back()->RarityType, RarityType::Magic) << "the tenth hero";
  ASSERT_TRUE(data->Save());

  data->Load();
  EXPECT_EQ(data->HeroBagPrefs->Count(), bag);
  EXPECT_EQ(data->GetCurrencyValue(EnumCurrency::Normal_Summon_Scroll), 10);
  EXPECT_TRUE(normalSummons.pull(10, SummonPay::Gems).empty()) << "nobody comes for nothing";
  EXPECT_EQ(data->HeroBagPrefs->Count(), bag);
}

// Draws 10000 heroes from each pool and asks two things: whether the kinds come as often as the
// table says, and whether the row of draws repeats itself after some distance.
TEST_F(Summons, TheOddsAreThoseShownAndNothingRepeats) {
  start();
  for (bool isPremium : {false, true}) {
    auto& pools = *data->HeroSummonsPrefs;
    constexpr int count = 10000;
    std::map<std::string, int> seen;
    std::vector<std::string> all;
    for (int i = 0; i < count; i++) {
      auto pull = pools.GetHeroIDSummon(isPremium);
      // One string for name and rarity serves both as the key of the count and as the entry in the
      // row of draws.
      seen[all.emplace_back(pull.row->Name + std::to_string(int(pull.rarity)))]++;
    }
    double total = pools.totalChance(isPremium), strange = 0, sameByChance = 0;
    int kinds = 0;
    for (auto* row : pools.summonable(isPremium))
      for (int rarity = 0; rarity < 5; rarity++) {
        // The table holds weights; divided by their total they are shares, and a share times 10000
        // is the number to expect. A share of 0.01 makes 100.
        double share = row->RarityChance[std::size_t(rarity)] / total, expected = share * count;
        int drawn = seen[row->Name + std::to_string(rarity)];
        // A kind with no chance may not turn up at all, a thing the sum below could not tell.
        if (share == 0) EXPECT_EQ(drawn, 0);
        // Two independent draws are both of this kind with the square of its share. Summed over
        // the kinds, this is how often two draws agree by mere chance.
        sameByChance += share * share;
        // With fewer than five expected, one draw more or less would weigh too much in a sum that
        // divides by the expected number.
        if (expected < 5) continue;
        strange += (drawn - expected) * (drawn - expected) / expected;
        kinds++;
      }
    // The chi-square test: for honest draws the sum lies around the number of kinds, with a spread
    // of the root of twice that number. Five spreads are allowed, so for 50 kinds the limit is 50
    // + 5 * 10 = 100. Tightening it would make honest draws fail now and then.
    EXPECT_LT(strange, kinds + 5 * std::sqrt(2.0 * kinds));
    for (std::size_t shift = 1; shift <= 120; shift++) {
      int same = 0;
      // Compares each draw with the one "shift" places earlier. A series that repeats after that
      // many draws would agree almost everywhere, not at the rate of chance.
      for (std::size_t i = shift; i < all.size(); i++) same += all[i] == all[i - shift];
      // Divided by the full count although there are "shift" pairs fewer. At 120 that lowers the
      // rate by 1.2 percent of itself, little beside the tolerance.
      EXPECT_NEAR(same / double(count), sameByChance, 0.02) << "a series of " << shift;
    }
  }
}

// The normal free pull is back within a day, the premium one exactly a day after it. One second of
// tolerance covers a clock that moves on between the two questions.
TEST_F(Summons, FreePullsComeBackAtMidnight) {
  start();
  normalSummons.useFree();
  premiumSummons.useFree();
  EXPECT_FALSE(normalSummons.isFree());
  EXPECT_NEAR(premiumSummons.secondsToFree() - normalSummons.secondsToFree(), 86400, 1);
  EXPECT_GT(normalSummons.secondsToFree(), 0);
  EXPECT_LE(normalSummons.secondsToFree(), 86400);
}

// ---- On the screen.
struct SummonScreens : Home {
  SummonWindowController& openWindow() {
    signal<BotPanelSignal>().dispatch(ScreenIds::SUMMON_WINDOW);
    return opened<SummonWindowController>();
  }
  int bag() { return data().HeroBagPrefs->Count(); }
  static Vec2 middle() { return {640, 360}; }
};

// One payment for three presses, then the popup step by step: the cards come, they turn, and a tap
// closes it once they have been seen for a moment.
TEST_F(SummonScreens, PaysOnceShowsAllAndClosesAtATap) {
  auto& shown = openWindow();
  own(EnumCurrency::Normal_Summon_Scroll, 30);
  int before = bag();
  shown._panelNormal->OnBtnScroll10();
  shown._panelNormal->OnBtnScroll10();  // a second finger
  // Gems instead of scrolls: the other way of paying must be closed as well while a pull is under
  // way.
  shown._panelNormal->OnBtnGem10();
  EXPECT_EQ(bag(), before + 10);
  EXPECT_EQ(owned(EnumCurrency::Normal_Summon_Scroll), 20);
  EXPECT_EQ(window(), "Summon_Reward_Popup");
  wait(1);
  tap(middle());  // all cards come
  EXPECT_EQ(window(), "Summon_Reward_Popup");
  tap(middle());  // and turn at once
  // Too short for the cards to be seen, so the next tap must not close the popup.
  wait(0.1f);
  tap(middle());
  EXPECT_EQ(window(), "Summon_Reward_Popup") << "nobody has seen them yet";
  wait(0.5f);
  auto& popup = screen<SummonRewardPopupController>(ScreenIds::SUMMON_REWARD_POPUP);
  // A place beside the close button. The same place is tapped again after the popup is gone, to
  // show that a late tap hits nothing there that has a price.
  Vec2 close = screenPlace(*popup.normalPanel->closeButton) - Vec2{60, 0};
  tap(close);
  EXPECT_EQ(window(), "Summon_Window");
  wait(0.5f);
  tap(close);
  EXPECT_EQ(bag(), before + 10) << "nothing that costs lies below";
}

// Taps go on at one place, where the button for ten summons lies, through the cards and beyond the
// closing of the popup. The gems would pay for more, as the last step shows, so they are not what
// stops it.
TEST_F(SummonScreens, WhoDrumsThroughTheCardsPaysForNoMore) {
  auto& shown = openWindow();
  own(EnumCurrency::Gem, 5000);
  int before = bag();
  wait(1);
  Vec2 summon = screenPlace(shown._panelNormal->node().need("G10"));
  // Sixty taps 0.2 seconds apart, twelve seconds in all. In that rhythm the first tap alone buys.
  for (int taps = 0; taps < 60; taps++) {
    tap(summon);
    wait(0.2f);
  }
  EXPECT_EQ(window(), "Summon_Window");
  EXPECT_EQ(bag(), before + 10);
  // With the wait after the last tap this makes 0.6 seconds of rest, after which a tap on the
  // button counts again.
  wait(0.4f);
  tap(summon);
  EXPECT_EQ(bag(), before + 20) << "after a rest he means it";
}

TEST_F(SummonScreens, TheBackKeyHurriesAndNothingIsLost) {
  auto& shown = openWindow();
  shown.OnTabChanged(1);
  own(EnumCurrency::Premium_Summon_Scroll, 10);
  int before = bag();
  shown._panelPremium->OnBtnScroll10();
  EXPECT_EQ(bag(), before + 10);
  // Ten cards are counted towards the bonuses at once, not when they are shown.
  EXPECT_EQ(data().SummonRewardPrefs->TotalCardSummonPremium, 10);
  // The last of the ten is Epic here, where the tenth of the normal scrolls is Magic.
  EXPECT_EQ(data().HeroBagPrefs->HeroPrefs.back()->RarityType, RarityType::Epic);
  EXPECT_FALSE(opened<SummonRewardPopupController>().normalPanel->node().activeSelf())
      << "its button would lie above the cards";
  // The limit of ten lets a popup that will not close fail the test instead of holding it for
  // good.
  for (int i = 0; i < 10 && window() == "Summon_Reward_Popup"; i++) {
    back();
    wait(0.3f);
  }
  EXPECT_EQ(window(), "Summon_Window");
  EXPECT_EQ(bag(), before + 10);
  // By itself, too, without a tap.
  shown._panelPremium->OnBtnScroll1();
  // In this time the card comes and turns unaided, so that one tap is enough to close.
  wait(5);
  tap(middle());
  EXPECT_EQ(window(), "Summon_Window");
}

TEST_F(SummonScreens, AFullBagSaysSoBeforeAnythingIsPaid) {
  auto& shown = openWindow();
  // Leaves nine places free: too few for ten heroes, enough for the single one below.
  while (bag() < Global::MaxHeroInventorySlot() - 9)
    data().HeroBagPrefs->Add(data().GenerateHeroPrefs("Kai", 1, RarityType::Normal));
  own(EnumCurrency::Gem, 1000);
  shown._panelNormal->OnBtnGem10();
  // The refusal comes before the payment, which is why all the gems are still there.
  EXPECT_EQ(toast(), translate("Notification/bag_full"));
  EXPECT_EQ(owned(EnumCurrency::Gem), 1000);
  shown._panelNormal->OnBtnScroll1();  // free
  EXPECT_EQ(window(), "Summon_Reward_Popup");
  EXPECT_FALSE(normalSummons.isFree());
}

// The page is already open when the day changes, so it has to notice by itself.
TEST_F(SummonScreens, AFreePullIsOfferedAsSoonAsItIsBack) {
  normalSummons.useFree();
  auto& page = *openWindow()._panelNormal;
  EXPECT_NE(page.scroll1Label->text, translate("Summon_Window/summon_free"));
  // Two seconds before the next midnight. The wait of four goes past it without a new visit to the
  // window.
  setUtcNow(utcNow().date().plusDays(1).plusSeconds(-2));
  wait(4);
  EXPECT_TRUE(normalSummons.isFree());
  EXPECT_EQ(page.scroll1Label->text, translate("Summon_Window/summon_free"));
  EXPECT_EQ(page.timerLabel->text, "");
}

// The page counts down to a sure Magic hero. Pulls made before lesson 7 is done do not count, so
// the ten steps begin after it.
TEST_F(SummonScreens, SomebodySpecialComesWhenItIsTold) {
  auto& page = *openWindow()._panelNormal;
  auto summonOne = [&] {
    page.OnBtnScroll1();
    // Keeps the hero before the popup is closed; the newest stands at the end of the bag.
    auto hero = data().HeroBagPrefs->HeroPrefs.back();
    for (int i = 0; i < 10 && window() == "Summon_Reward_Popup"; i++) {
      back();
      wait(0.3f);
    }
    return hero->RarityType;
  };
  // A reference into the record, so setting it to 0 or 1 opens or completes the lesson at once.
  auto& lesson = data().TutorialPrefs->StepPrefs.at(7).Status;
  lesson = 0;
  summonOne();
  lesson = 1;
  EXPECT_EQ(data().SummonFreePrefs->CountSummon, 0);
  own(EnumCurrency::Normal_Summon_Scroll, 30);
  // The text is read before the pull: it says 10 before the first and 1 before the tenth, and the
  // tenth is the one that must be Magic.
  for (int left = 10; left > 0; left--) {
    EXPECT_EQ(page.tenthText->params, "0=" + std::to_string(left));
    auto rarity = summonOne();
    if (left == 1) EXPECT_EQ(rarity, RarityType::Magic);
  }
  EXPECT_FALSE(page.tenthNote->activeSelf());
}

// A quick finger is on the royal page before the first lesson shows its hand.
TEST_F(SummonScreens, ANewcomerOnTheRoyalPageIsLedToHisLesson) {
  // Lessons before the seventh count as done, the seventh and later ones as open, so the lesson
  // about summoning is the next.
  for (auto& step : data().TutorialPrefs->StepPrefs) step.Status = step.Id < 7;
  go("levelmap");
  auto& shown = openWindow();
  // Changes the page at once, before the lesson has begun.
  shown.tabView->OnClickBtnWithSound(1);
  wait(1.5f);
  ASSERT_TRUE(TutorialController::Instance().IsVisible());
  // The lesson must first lead back to the normal page, and only there does it ask for the single
  // summon.
  tap(screenPlace(shown.tabView->node().need("TabNormal")));
  wait(1.5f);
  EXPECT_TRUE(TutorialController::Instance().IsVisible({ScriptTutorial::Tag::GoSummonX1}));
  tap(screenPlace(*shown._summon1));
  EXPECT_EQ(data().HeroBagPrefs->HeroPrefs.back()->Name, "Kai");
  EXPECT_EQ(window(), "Summon_Reward_Popup");
}

// 120 premium cards are enough for the first bonus. Two clicks bring its 50 fragments once, and
// the record of the next bonus stays as it was.
TEST_F(SummonScreens, RoyalSummonsBringFragmentsOnTop) {
  data().SummonRewardPrefs->TotalCardSummonPremium = 120;
  auto& shown = openWindow();
  shown.OnTabChanged(1);
  auto& page = *shown._panelPremium;
  int before = data().GetFragmentValue("Empty", RarityType::Epic);
  page._bonus1->OnClick();
  page._bonus1->OnClick();
  EXPECT_EQ(data().GetFragmentValue("Empty", RarityType::Epic), before + 50);
  EXPECT_TRUE(data().SummonRewardPrefs->SummonBonusPrefs[1].IsUnlock);
  EXPECT_FALSE(data().SummonRewardPrefs->SummonBonusPrefs[2].IsUnlock);
}

// Each row is a purse, the scrolls chosen, the gems left and whether the popup closes. Nine cost
// 900, and so do ten; with 899 for ten nothing is taken and the popup stays. With none chosen it
// closes and costs nothing.
TEST_F(SummonScreens, ScrollsAndBedsForGems) {
  struct Case {
    int gems, chosen, left;
    bool closes;
  };
  for (auto c : {Case{900, 10, 0, true}, {899, 10, 899, false}, {900, 9, 0, true}, {50, 0, 50, true}}) {
    own(EnumCurrency::Gem, c.gems);
    own(EnumCurrency::Normal_Summon_Scroll, 0);
    signal<QuickBuySummonTicketPopupSignal>().dispatch({EnumCurrency::Normal_Summon_Scroll});
    auto& shop = opened<QuickBuySummonTicketPopupController>();
    EXPECT_FALSE(shop.Buy->interactable) << "it tells the price of one, and none is chosen yet";
    // The slider takes a fraction of one hundred scrolls: ten are 0.1.
    shop.Amount->slide(float(c.chosen) / 100);
    EXPECT_EQ(shop.Buy->interactable, c.chosen > 0);
    // Pressed twice, as a hasty finger would. The gems and scrolls below allow for one purchase.
    shop.ButtonBuy();
    shop.ButtonBuy();
    EXPECT_EQ(owned(EnumCurrency::Gem), c.left);
    EXPECT_EQ(owned(EnumCurrency::Normal_Summon_Scroll), c.closes ? c.chosen : 0);
    EXPECT_EQ(window().empty(), c.closes);
    screens().closeAllWindows(false);
  }
  int beds = Global::MaxHeroInventorySlot(), told = 0;
  own(EnumCurrency::Gem, 800);
  signal<ExpandInventoryPopupSignal>().dispatch({ExpandType::HeroBag, [&] { told++; }});
  auto& popup = opened<ExpandInventoryPopupController>();
  // Slides to the end: 40 places for 800 gems, 20 each. The second press may neither buy again nor
  // call back again.
  popup.Amount->slide(1);
  popup.ButtonExpand();
  popup.ButtonExpand();
  EXPECT_EQ(Global::MaxHeroInventorySlot(), beds + 40);
  EXPECT_EQ(owned(EnumCurrency::Gem), 0);
  EXPECT_EQ(told, 1);
}
