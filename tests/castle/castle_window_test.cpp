// The bow and the wall as players raise them: levels, awakenings and the orbs of the elements.
#include "game/castle/castle_window.h"
#include "game/castle/castle_upgrade_popup.h"
#include "game/castle/element_popups.h"
#include "game/core/string_extensions.h"
#include "game/progression/counters.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/ui/colours.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"

namespace {

// Drives the castle's popups through their signals, buttons and screen taps, then checks the saved
// records, the currencies and the texts on screen. A test usually sets a level or an amount in the
// records, opens a popup by dispatching its signal and presses its button. Where a record changes
// behind an open popup, propertiesSet is called before the next press. Waits let a popup appear,
// or let the pause pass that a fast tapper has to make.
struct CastleWindow : Home {};

TEST(Castle, LevelsCountFromEachAwakening) {
  struct Case {
    // The level runs on through all tiers, while shown starts again at 1 in each of them. Level
    // 460 is shown as 140 in tier 8, so that tier began at 321, and 461 is shown as 1 in tier 9.
    int tier, level, shown;
    bool awakens;
  };
  for (auto& c : {Case{1, 1, 1, false},
                  {1, 10, 10, true},
                  {2, 11, 1, false},
                  {2, 20, 10, true},
                  {3, 40, 20, true},
                  {8, 460, 140, true},
                  {9, 461, 1, false},
                  {9, 640, 180, false}}) {
    PrefsV1::BowPrefs bow{c.level, c.tier};
    CastlePart part{bow};
    EXPECT_EQ(part.levelText(), "Lv." + std::to_string(c.shown)) << c.level;
    EXPECT_EQ(part.awakensNext(), c.awakens) << c.level;
    // None of the cases has tier 5, so the check passes only if jumpTo works the tier out from the
    // level.
    part.Tier = 5;
    part.jumpTo(c.level);
    EXPECT_EQ(part.Tier, c.tier) << c.level;
  }
}

TEST_F(CastleWindow, ALevelOfTheCastleTakesWhatItsButtonSays) {
  // One of the two pointers is set and the other is null, which tells the popup whether it raises
  // the bow or the wall.
  for (CastleUpgradePopupProperties part :
       {CastleUpgradePopupProperties{&*data().BowPrefs, nullptr}, {nullptr, &*data().WallPrefs}}) {
    own(EnumCurrency::Gold, 100'000);
    signal<CastleUpgradePopupSignal>().dispatch(part);
    auto& popup = opened<CastleUpgradePopupController>();
    // The price is read before the purchase, because the popup shows the next level's price
    // afterwards.
    std::string price = popup._materialGroup->getInChildren<UICurrencyItem>()->_tmpQuantity->text;
    popup.ButtonUpgrade();
    EXPECT_EQ(price, "<color=good>" + std::to_string(100'000 - owned(EnumCurrency::Gold)) + "</color>");
    popup.close();
  }
  auto& wall = *data().WallPrefs;
  // Plenty of gold is left from the loop above, so a lack of gold cannot be what stops the wall at
  // 10.
  wall.Level = 10;
  signal<CastleUpgradePopupSignal>().dispatch({nullptr, &wall});
  opened<CastleUpgradePopupController>().ButtonUpgrade();
  EXPECT_EQ(wall.Level, 10) << "an awakening takes crystals, too";
}

TEST_F(CastleWindow, TheBowIsRaisedAndAwakened) {
  auto& bow = *data().BowPrefs;
  signal<CastleUpgradePopupSignal>().dispatch({&bow, nullptr});
  auto& popup = opened<CastleUpgradePopupController>();
  // The first press takes 100 of the 150 gold. The 50 left do not pay for a second level, so the
  // bow stays at 2 and the popup about missing currency opens.
  own(EnumCurrency::Gold, 150);
  popup.ButtonUpgrade();
  popup.ButtonUpgrade();
  EXPECT_EQ(bow.Level, 2);
  EXPECT_EQ(owned(EnumCurrency::Gold), 50);
  wait(0.8f);
  EXPECT_EQ(window(), "Not_Enough_Popup");
  screens().closeCurrentWindow(false);

  int tier = 0;
  // The listener keeps the tier that the signal carries, and 0 would mean that no awakening was
  // announced.
  signal<BowAwakenedSignal>().add(nullptr, [&](int reached) { tier = reached; });
  // The record is changed directly, so the popup has to be set up again before its button stands
  // for an awakening.
  bow.Level = 10;
  popup.propertiesSet();
  popup.ButtonUpgrade();
  EXPECT_EQ(bow.Tier, 1);
  EXPECT_EQ(toast(), translate("Notification/not_enough_material"));
  own(EnumCurrency::Platinum_Crystal_Shard, 8);
  popup.ButtonUpgrade();
  EXPECT_EQ(std::pair(bow.Level, bow.Tier), std::pair(11, 2));
  EXPECT_EQ(owned(EnumCurrency::Platinum_Crystal_Shard), 0);
  EXPECT_EQ(tier, 2);

  // Level 640 in tier 9 is the end: the bottom panel and the preview of the next level are hidden,
  // and a press changes nothing.
  bow.Level = 640;
  bow.Tier = 9;
  popup.propertiesSet();
  EXPECT_FALSE(popup._rootBotPanel->activeSelf());
  EXPECT_FALSE(popup._uiNext->_bodyContent->activeSelf());
  popup.ButtonUpgrade();
  EXPECT_EQ(bow.Level, 640);
}

TEST_F(CastleWindow, OrbsTakeGoldAndOrbsInOneStep) {
  auto& metal = *data().WallPrefs->GetElemental("Metal");
  signal<WallElementalPopupSignal>().dispatch({&*data().WallPrefs});
  auto& popup = opened<WallElementalPopupController>();
  popup.node().need("Metal").need<Button>().click();
  own(EnumCurrency::Gold, 100000);
  // There is gold enough but no orb. The gold must stay whole, since a price of two currencies is
  // paid completely or not at all.
  own(EnumCurrency::Metal_Orb, 0);
  popup.ButtonUpgrade();
  EXPECT_EQ(owned(EnumCurrency::Gold), 100000);
  wait(0.8f);
  EXPECT_EQ(window(), "Not_Enough_Popup");
  screens().closeCurrentWindow(false);
  own(EnumCurrency::Metal_Orb, 1000);
  std::string price = popup._uiMaterialGroup->getInChildren<UICurrencyItem>()->_tmpQuantity->text;
  popup.ButtonUpgrade();
  EXPECT_EQ(metal.Level, 1) << "still the chosen one";
  EXPECT_EQ(price, coloured("good", ToCurrencyString(100000 - owned(EnumCurrency::Gold))));
  // One level below the limit, the first press reaches 200 and the second must do nothing.
  metal.Level = 199;
  popup.propertiesSet();
  popup.ButtonUpgrade();
  popup.ButtonUpgrade();
  EXPECT_EQ(metal.Level, 200);
  EXPECT_FALSE(popup._uiMaterialGroup->activeSelf());
  EXPECT_FALSE(popup.upgradeButton->interactable);
}

TEST_F(CastleWindow, WhoDrumsThroughTheLevelsPaysNoAwakeningUnseen) {
  auto& bow = *data().BowPrefs;
  // Ten quick taps could carry the bow from 8 far past 10, as gold and crystals suffice. Two of
  // them count, then the awakening at 10 holds the rest back until the player has paused.
  bow.Level = 8;
  own(EnumCurrency::Gold, 1000000);
  own(EnumCurrency::Platinum_Crystal_Shard, 1000);
  signal<CastleUpgradePopupSignal>().dispatch({&bow, nullptr});
  // Taps at the button's place on the screen take the way of a player's finger, which a direct
  // call of ButtonUpgrade would skip.
  Vec2 button = screenPlace(opened<CastleUpgradePopupController>().node().need("_upgradeButton"));
  for (int taps = 0; taps < 10; taps++) {
    tap(button);
    wait(0.15f);
  }
  EXPECT_EQ(bow.Level, 10);
  wait(0.5f);
  tap(button);
  EXPECT_EQ(bow.Level, 11);
}

TEST_F(CastleWindow, TheCastleOpensOnItsFirstPageWithFreshNumbers) {
  signal<BotPanelSignal>().dispatch(ScreenIds::CASTLE_WINDOW);
  auto& castle = opened<CastlePopupController>();
  EXPECT_TRUE(castle.m_CastlePanel->isVisible());
  // The window is closed on its second page, so that opening it again shows whether it returns to
  // the first.
  castle.m_TabView->SetIndex(1);
  EXPECT_FALSE(castle.m_CastlePanel->isVisible());
  EXPECT_TRUE(castle.m_ProphecyPanel->activeSelf());
  castle.close();
  wait(0.5f);
  signal<BotPanelSignal>().dispatch(ScreenIds::CASTLE_WINDOW);
  EXPECT_TRUE(castle.m_CastlePanel->isVisible());
  castle.m_CastlePanel->OnBtnUpBow();
  wait(0.8f);
  // The level changes while the upgrade popup lies over the castle. Closing the popup has to
  // refresh the text beneath it.
  data().BowPrefs->Level = 7;
  screens().closeCurrentWindow();
  EXPECT_EQ(castle.m_CastlePanel->_tmpLevelTurret->text, "Lv.7");
  castle.ButtonElementalCastle();
  EXPECT_EQ(toast(), translate("Notification/unlock_require", {{"0", "48"}}));
  // Setting the flag in the record stands in for reaching the condition that the toast has just
  // named.
  data().FeatureUnlockPrefs->GetFeature("wall_elemental")->Unlocked = true;
  castle.ButtonElementalCastle();
  wait(0.8f);
  EXPECT_EQ(window(), "Wall_Element_Popup");
}

}  // namespace
