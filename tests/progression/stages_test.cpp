// Around the stages: the team, energy and stars, on the real home scene.
#include "game/battle/level_select_window.h"
#include "game/battle/realm/realm_mode.h"
#include "game/castle/castle_window.h"
#include "game/progression/star_reward_popup.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/vip_controller.h"
#include "game/ui/notification_badge.h"
#include "tests/home/home.h"

namespace {

// Three cases, one for each third argument. With 0 the bar runs from nothing to 30, so 25 stars
// give 25/30. With 3 the expected 1/6 is (50 - 45) / (75 - 45), so the bar starts at 45. With 6,
// one past the end of the list, it runs from 60 to 75 and 75 stars fill it exactly.
TEST(Stars, TheBarShowsTheWayThroughTheCurrentThree) {
  std::vector<int> tiers{10, 20, 30, 45, 60, 75};
  EXPECT_FLOAT_EQ(starProgress(25, tiers, 0), 25 / 30.f);
  EXPECT_FLOAT_EQ(starProgress(50, tiers, 3), 1 / 6.f);
  EXPECT_FLOAT_EQ(starProgress(75, tiers, 6), (75 - 60) / (75.f - 60));
}

struct Stages : Home {
  // at() throws on a place that does not exist, so a wrong index fails the test instead of reading
  // stray memory.
  PrefsV1::SlotHeroPrefs& slot(std::size_t place) { return data().SelectHeroPrefs->SlotHeroPrefs.at(place); }
  // Each call makes a new record and puts it in the bag, even for a name and level already there.
  // The returned pointer lets a test compare ids or take that very hero out again.
  std::shared_ptr<PrefsV1::HeroPrefs> hero(const char* name, int level = 1) {
    auto made = data().GenerateHeroPrefs(name, level, RarityType::Normal);
    data().HeroBagPrefs->Add(made);
    return made;
  }
};

// Entering the realm takes 5 of the 7 energy at once. The wait is short, so the loading panel is
// still up when the program quits and the price comes back.
TEST_F(Stages, ABattleThatNeverBeginsCostsNothing) {
  own(EnumCurrency::Energy, 7);
  EXPECT_TRUE(payAndEnterRealm());
  wait(0.2f);
  EXPECT_EQ(owned(EnumCurrency::Energy), 2);
  // Two quits, because the refund must happen once: a second one would leave 12 energy instead of
  // 7.
  for (int i = 0; i < 2; i++) screens().screen("SceneLoader_Panel")->appQuit();
  EXPECT_EQ(owned(EnumCurrency::Energy), 7);
}

// The price here is 1 energy. Two presses on start take it once (2 to 1), and two quits give it
// back once (1 to 2).
TEST_F(Stages, EnergyIsPaidOnceAndLeadsToTheBattleWhateverIsTappedMeanwhile) {
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
  auto& select = opened<LevelSelectWindowController>();
  own(EnumCurrency::Energy, 0);
  select.ButtonStart();
  EXPECT_EQ(toast(), translate("Notification/energy_not_enough"));
  own(EnumCurrency::Energy, 2);  // a refusal leaves the button as it was
  select.ButtonStart();
  select.ButtonStart();
  EXPECT_EQ(owned(EnumCurrency::Energy), 1);
  select.appQuit();  // closed before the battle begins: the energy was paid for nothing
  select.appQuit();
  EXPECT_EQ(owned(EnumCurrency::Energy), 2);
  screens().closeCurrentWindow();
  data().AdventurePrefs->CurrentDifficulty = DifficultyType::Hard;  // another map is looked at
  wait(3);
  EXPECT_EQ(run.sceneName(), "game");
  // The difficulty was set to Hard after start was pressed, yet the battle opens on Easy: what
  // counts is the choice at the moment of paying.
  EXPECT_EQ(data().AdventurePrefs->CurrentDifficulty, DifficultyType::Easy);
  EXPECT_EQ(data().AdventurePrefs->CurrentStageId, 1);
}

// Opening the window must put Kai into the empty first place in both states of entry 17 of the
// steps, with those of lower id already done. The place is cleared on each pass, or the second
// would only find what the first left there.
TEST_F(Stages, TheFirstBattleIsFoughtWithAHeroAlsoByWhoLookedAtItsStageBefore) {
  auto& steps = data().TutorialPrefs->StepPrefs;
  for (auto& step : steps) step.Status = step.Id < 17;
  for (bool isLed : {false, true}) {
    steps.at(17).Status = isLed;
    slot(0).Clear();
    signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
    wait(0.8f);
    EXPECT_EQ(slot(0).HeroName, "Kai");
    screens().closeCurrentWindow();
    wait(0.8f);
  }
}

// Fara may not lead in the rift. Opening the window only warns of it and leaves the team as it
// was; pressing start with the price in hand is what takes her out, and the other three keep their
// order.
TEST_F(Stages, WhoMayNotStandFirstInTheRiftGoesWhenTheBattleBegins) {
  const char* names[] = {"Fara", "Kado", "Gluto", "Oro"};
  for (std::size_t i = 0; i < 4; i++) {
    // The places are opened by hand, so that all four heroes count as standing in the team.
    slot(i).IsUnlock = true;
    slot(i).Take(*hero(names[i]));
  }
  signal<DarkRiftSelectWindowSignal>().dispatch();
  auto& select = opened<LevelSelectWindowController>();
  EXPECT_EQ(toast(), translate("Notification/primitive_first"));
  EXPECT_EQ(data().SelectHeroPrefs->Names(), "Fara,Kado,Gluto,Oro") << "a look changes nothing";
  own(EnumCurrency::Energy, 5);
  select.ButtonStart();
  EXPECT_EQ(data().SelectHeroPrefs->Names(), "Kado,Gluto,Oro");
}

// With the stages below id 15 won, the first two places are open and the third is closed. Kai
// holds the first, so one place is free for the clicks that follow.
TEST_F(Stages, TheTeamTakesEachHeroOnceAndOnlyInOpenPlaces) {
  for (auto& stage : data().AdventurePrefs->GetStages(0)) stage.Status = stage.Id < 15 ? StageWon : StageLocked;
  auto fara = hero("Fara", 3), twin = hero("Fara", 2);
  hero("Fara", 3);  // looks like the first: no card of its own
  hero("Kado");
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 14});
  auto& select = opened<LevelSelectWindowController>();
  std::vector<UIHeroCardSelectLevel*> cards;
  select.heroList->eachInChildren<UIHeroCardSelectLevel>([&](auto& card) { cards.push_back(&card); });
  // Five heroes are in the bag, but the two Faras of level 3 share a card, which leaves four. The
  // clicks below rely on the order, highest level first.
  ASSERT_EQ(cards.size(), 4u);  // Kai 4, Fara 3, Fara 2, Kado 1
  EXPECT_EQ(cards[0]->HeroPrefs()->Name, "Kai");
  EXPECT_TRUE(slot(1).IsUnlock);
  EXPECT_FALSE(slot(2).IsUnlock);

  cards[1]->ButtonClicked();
  EXPECT_EQ(slot(1).HeroId, fara->Id);
  // A hero of the same name is refused even with another id and level, and the first Fara keeps
  // her place.
  cards[2]->ButtonClicked();
  EXPECT_EQ(slot(1).HeroId, fara->Id);
  EXPECT_EQ(toast(), translate("Notification/hero_exist", {{"0", "Fara"}}));
  cards[3]->ButtonClicked();  // no place left
  EXPECT_FALSE(data().SelectHeroPrefs->Contains("Kado"));
  // Pressing an occupied place empties it, takes the mark off the hero's card and clears the
  // message still showing.
  select.slots[0]->ButtonOpen();
  EXPECT_TRUE(slot(0).IsEmpty());
  EXPECT_EQ(toast(), "") << "it asked for what is now done";
  EXPECT_FALSE(cards[0]->selected->activeSelf());
  cards[2]->ButtonClicked();  // her twin is there: the free place is not for her
  EXPECT_TRUE(slot(0).IsEmpty());

  data().HeroBagPrefs->Remove(fara);  // gone elsewhere
  // The bag was changed behind the window's back, so the places are brought up to date by hand;
  // one whose hero has left the bag must come out empty.
  select.UpdateSlots();
  EXPECT_TRUE(slot(1).IsEmpty());
}

// Kado is put into the fourth place, which was never opened. Showing the window must not throw him
// out, and his card must not look chosen, since he is not in this battle's team.
TEST_F(Stages, WhoStandsInAClosedPlaceForTheMazeStaysThere) {
  auto kado = hero("Kado");
  slot(3).Take(*kado);
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
  auto& select = opened<LevelSelectWindowController>();
  EXPECT_EQ(slot(3).HeroId, kado->Id);
  select.slots[0]->ButtonOpen();
  std::vector<UIHeroCardSelectLevel*> cards;
  select.heroList->eachInChildren<UIHeroCardSelectLevel>([&](auto& card) { cards.push_back(&card); });
  EXPECT_FALSE(cards.at(1)->selected->activeSelf());
  cards.at(1)->ButtonClicked();  // unless he is wanted here
  // Choosing him moves him: he appears in the first place and leaves the fourth, so he never
  // stands in two at once.
  EXPECT_EQ(slot(0).HeroId, kado->Id);
  EXPECT_TRUE(slot(3).IsEmpty());
}

// The unlocked feature alone is not enough for repeating: the first press is refused until the VIP
// level is raised. Turning on going on to the next stage then switches repeating off.
TEST_F(Stages, RepeatingAndGoingOnExcludeEachOther) {
  data().FeatureUnlockPrefs->GetFeature("auto")->Unlocked = true;
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0});
  auto& select = opened<LevelSelectWindowController>();
  select.OnButtonAutoRepeat();
  EXPECT_EQ(toast(), translate("Notification/unlock_auto_repeat"));
  EXPECT_FALSE(data().IsAutoRepeatEnable);
  data().VipPrefs->Level = 10;
  // The level was written straight into the record, so the controller is set up again before the
  // button is tried a second time.
  VipController::Instance().Initialize();
  select.OnButtonAutoRepeat();
  EXPECT_TRUE(data().IsAutoRepeatEnable);
  select.OnButtonAutoNext();
  EXPECT_TRUE(data().IsAutoNextEnable);
  EXPECT_FALSE(data().IsAutoRepeatEnable);
}

// The cap is 20, so from 17 only three units fit, at two gems each.
TEST_F(Stages, EnergyIsBoughtUpToTheCapAndOnce) {
  own(EnumCurrency::Energy, 17);
  own(EnumCurrency::Gem, 5);
  // Opens the popup, checks that nothing can be bought before a unit is chosen, then presses Plus
  // the given number of times. Presses beyond the cap add nothing: nine still choose three.
  auto buy = [&](int units) {
    signal<ExchangeEnergyPopupSignal>().dispatch();
    wait(0.8f);
    auto& exchange = screens().currentWindow()->node().need("Exchange").need<Button>();
    EXPECT_FALSE(exchange.interactable) << "it tells the price of one, and none is chosen yet";
    for (int i = 0; i < units; i++) click("Plus");
    EXPECT_TRUE(exchange.interactable);
    click("Exchange");
  };
  buy(9);  // three fit, for six gems
  EXPECT_EQ(toast(), translate("Notification/gem_not_enough"));
  EXPECT_EQ(window(), "Exchange_Energy_Popup");
  // After the refusal the popup stays open with its three units chosen, so the next click buys
  // without pressing Plus again.
  own(EnumCurrency::Gem, 20);
  // Taken before the purchase, because the popup is no longer the current window once it starts to
  // close. The second click must still reach its button, and must not pay again: 20 - 6 = 14 gems,
  // not 8.
  auto& popup = screens().currentWindow()->node();
  click("Exchange");
  popup.need("Exchange").need<Button>().click();  // again while it goes
  EXPECT_EQ(owned(EnumCurrency::Gem), 14);
  EXPECT_EQ(owned(EnumCurrency::Energy), 20);
  EXPECT_EQ(window(), "");

  own(EnumCurrency::Energy, 17);
  signal<ExchangeEnergyPopupSignal>().dispatch();
  wait(0.8f);
  click("Plus");
  own(EnumCurrency::Energy, 20);  // the machine slept
  EXPECT_FALSE(screens().currentWindow()->node().need("Exchange").need<Button>().interactable) << "no more fits";
}

// The stages below id 5 with three stars each reach the first tier but not the second, which asks
// for 45. Claiming twice and then pressing the tier itself must pay its 30 gems only once, and
// closing the reward window must add nothing.
TEST_F(Stages, StarsArePaidOutOnce) {
  for (auto& stage : data().AdventurePrefs->GetStages(0)) stage.StarNumber = stage.Id < 5 ? 3 : 0;  // the first treasure
  signal<StarRewardPopupSignal>().dispatch();
  auto& popup = opened<StarRewardPopupController>();
  int gems = owned(EnumCurrency::Gem);
  popup.tiers[1]->ButtonReward();
  EXPECT_EQ(toast(), translate("Notification/star_not_enough", {{"0", "45"}}));
  popup.ButtonClaim();
  popup.ButtonClaim();
  popup.tiers[0]->ButtonReward();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 30);
  EXPECT_EQ(window(), "Reward_Popup");
  screens().closeCurrentWindow();
  wait(0.5f);
  EXPECT_TRUE(popup.tiers[0]->tick->activeSelf());
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 30);

  auto& dot = *Runtime::current().scene().need("Bounty").need<NotificationBadge>()._badgeDot;
  auto& all = data().TreasureRewardPrefs->TreasureBonusPrefs;
  for (auto& stage : data().AdventurePrefs->GetStages(0)) stage.StarNumber = 1000;
  // Every tier but the last is marked as taken, and the stars are far more than enough, so exactly
  // one reward is waiting and the badge must show its dot.
  for (auto& tier : all) tier.IsRewarded = &tier != &all.back();
  signal<NotificationBadgeSignal>().dispatch("badge_star_reward");
  EXPECT_TRUE(dot.activeSelf());
  // The records were changed by hand while the popup existed, so its properties are set again
  // before the last tier is claimed and the dot goes out.
  popup.propertiesSet();
  popup.ButtonClaim();
  EXPECT_FALSE(dot.activeSelf());
}

TEST_F(Stages, NothingLiesOverTheButtonsOfAWindow) {
  for (auto& feature : {"bow_elemental", "wall_elemental"}) data().FeatureUnlockPrefs->GetFeature(feature)->Unlocked = true;
  // For each active button of the open window, the first node touched at its place must be the
  // button or something inside it. The wait lets the window finish opening. The ASSERT leaves only
  // this lambda, so the walk through the windows goes on after a failure.
  auto check = [&] {
    wait(1);
    ASSERT_TRUE(screens().currentWindow());
    screens().currentWindow()->node().eachInChildren<Button>([&](Button& button) {
      Node& node = button.node();
      if (!node.active() || node.getInParents<ScrollView>()) return;  // what scrolls may be out of sight
      auto touched = touchedAt(screenPlace(node));
      EXPECT_TRUE(!touched.empty() && touched[0]->isInside(node)) << window() << ": " << node.name;
    });
  };
  signal<BotPanelSignal>().dispatch(ScreenIds::CASTLE_WINDOW);
  check();
  auto& castle = opened<CastlePopupController>();
  castle.ButtonElementalTurret();
  check();
  castle.ButtonElementalCastle();
  check();
  castle.m_CastlePanel->OnBtnUpWall();
  check();
  screens().closeAllWindows(false);
  for (auto id :
       {ScreenIds::STAR_REWARD_POPUP, ScreenIds::SETTING_POPUP, ScreenIds::LANGUAGE_POPUP, ScreenIds::RESONANCE_POPUP,
        ScreenIds::EXCHANGE_ENERGY_POPUP, ScreenIds::QUIT_GAME_POPUP, ScreenIds::RATE_GAME_POPUP}) {
    signal<BotPanelSignal>().dispatch(id);
    check();
    screens().closeAllWindows(false);
  }
}

}  // namespace
