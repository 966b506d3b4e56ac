// The home scene as players use it: its real templates, driven by touches, keys and signals.
#include "tests/home/home.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/platform/sound.h"
#include "engine/window/window.h"
#include "game/collection/summon.h"
#include "game/core/string_extensions.h"
#include "game/home/bot_panel.h"
#include "game/home/common_panel.h"
#include "game/home/level_map_controller.h"
#include "game/home/top_panel.h"
#include "game/liveops/free_rewards.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/achievement_prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/energy_prefs.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/gift_pack_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/market_prefs.h"
#include "game/save/records/offer_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/summon_prefs.h"
#include "game/save/records/treasure_reward_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/services/ads.h"
#include "game/services/sign_in.h"
#include "game/shop/iap_controller.h"
#include "game/shop/offers.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_vip.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/loading_window.h"
#include "game/ui/notification_badge.h"
#include "game/ui/routes.h"
#include "game/ui/rule_popup.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"
#include <gtest/gtest.h>
#include <set>

namespace {

TEST_F(Home, EveryWayLeadsToItsScreen) {
  auto ask = [&](std::string_view id, auto request) {
    SCOPED_TRACE(id);
    // Windows and the toast of the request before are cleared away, so that an old answer cannot
    // pass for the new one.
    screens().closeAllWindows(false);
    screens().hidePanel("Toast_Panel", false);
    request();
    wait(0.4f);
    bool hasNoServer = toast() == translate("Toast/connect_fail");  // rankings close again
    // Some ids are windows and some are panels, so either will do, and so will the toast that
    // tells of a failed connection.
    EXPECT_TRUE(window() == id || screens().isPanelOpen(id) || hasNoServer) << window();
    EXPECT_FALSE(screens().isPanelOpen("Loading_Window"));
  };
// HOME_SCREENS hands each of its pairs of signal and screen id to X, so a new pair is tested
// without a change here. Signals that carry data are asked for by hand below.
#define X(Name, id) ask(ScreenIds::id, [] { signal<Name>().dispatch(); });
  HOME_SCREENS(X)
#undef X
  ask("Shop_Window", [] { signal<ShopWindowSignal>().dispatch({1}); });
  ask("Gift_Pack_Window", [] { signal<GiftPackWindowSignal>().dispatch({1}); });
  ask("Level_Select_Window", [] { signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 0}); });
  ask("Setting_Popup", [] { signal<BotPanelSignal>().dispatch("Setting_Popup"); });
  ask("Login_Popup", [] { signal<LoginPopupSignal>().dispatch({LoginCallback()}); });
}

TEST_F(Home, EachButtonOpensWhatItShows) {
  for (auto& feature : data().FeatureUnlockPrefs->FeaturePrefses) feature.Unlocked = true;
  win(0, 50);
  own(EnumCurrency::Energy, 0);
  // The bars are built from the data when the scene loads, so it is loaded again after features
  // and stages have changed.
  go("levelmap");
  struct {
    std::string_view panel, button, opens;
  } cases[] = {
      {"Bot_Panel", "_castleButton", ScreenIds::CASTLE_WINDOW},
      {"Bot_Panel", "_heroButton", ScreenIds::HERO_WINDOW},
      {"Bot_Panel", "Storage", ScreenIds::STORAGE_WINDOW},
      {"Bot_Panel", "_summonButton", ScreenIds::SUMMON_WINDOW},
      {"Bot_Panel", "Quests", ScreenIds::MISSION_WINDOW},
      {"Bot_Panel", "Pass", ScreenIds::BATTLE_PASS_WINDOW},
      {"Bot_Panel", "Shop", "Shop_Window"},
      {"Bot_Panel", "Achievements", ScreenIds::ACHIEVEMENT_WINDOW},
      {"Bot_Panel", "_blackmarketButton", ScreenIds::BLACK_MARKET_WINDOW},
      {"Bot_Panel", "_smithyButton", ScreenIds::SMITHY_WINDOW},
      {"Bot_Panel", "_talentButton", ScreenIds::HERO_TALENT_WINDOW},
      {"Bot_Panel", "_challengeButton", ScreenIds::CHALLENGE_WINDOW},
      {"Bot_Panel", "_tournamentButton", ScreenIds::PopupLogin},
      {"Top_Panel", "Profile", ScreenIds::VIP_WINDOW},
      {"Top_Panel", "Settings", ScreenIds::SETTING_POPUP},
      {"Top_Panel", "GiftCode", "Confirm_Popup"},
      {"Top_Panel", "Bounty", ScreenIds::STAR_REWARD_POPUP},
      {"Top_Panel", "_btnLuckyWheel", ScreenIds::LUCKY_WHEEL_POPUP},
      {"Top_Panel", "_btnDailyLogin", ScreenIds::DAILY_REWARD_POPUP},
      {"Top_Panel", "FreeGifts", ScreenIds::FREE_REWARD_POPUP},
      {"Top_Panel", "_btnGiftSocial", ScreenIds::COMMUNITY_REWARD_POPUP},
      {"Top_Panel", "_firstPurchasePackage", ScreenIds::FIRST_PURCHASE_POPUP},
      {"Top_Panel", "_starterPackage", ScreenIds::STARTER_PACK_POPUP},
      {"Top_Panel", "Packs", ScreenIds::GIFT_PACK_WINDOW},
      {"Top_Panel", "Primitive", ScreenIds::PRIMITIVE_HERO_POPUP},
      {"Common_Panel", "_btnAddEnergy", ScreenIds::EXCHANGE_ENERGY_POPUP},
      {"Common_Panel", "_btnAddGold", "Shop_Window"},
      {"Common_Panel", "_btnAddGem", "Shop_Window"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.button);
    // Each button starts from the bare map, so the window found afterwards is the one it opened.
    screens().closeAllWindows(false);
    auto& button = screens().screen(c.panel)->node().need(c.button).need<Button>();
    button.click();
    wait(0.4f);
    EXPECT_EQ(window(), c.opens);
  }
  screens().closeAllWindows(false);
  auto& top = screen<TopPanelController>("Top_Panel");
  // The buttons below belong to the realm's panel, so the realm has to be entered before they can
  // be clicked.
  top.OnButtonValanRealmMode();
  wait(0.4f);
  for (auto [button, opens] : {std::pair{"Rift", ScreenIds::DARK_RIFT_SELECT_WINDOW},
                               {"Ranking", ScreenIds::PopupLogin},
                               {"Vendor", ScreenIds::NIGHT_VENDOR_POPUP}}) {
    SCOPED_TRACE(button);
    screens().closeAllWindows(false);
    screens().screen(ScreenIds::VALAN_REALM_PANEL)->node().need(button).need<Button>().click();
    wait(0.4f);
    EXPECT_EQ(window(), opens);
  }
}

TEST_F(Home, FeaturesStandOnTheBarOnceTheyAreOpen) {
  struct {
    const char *feature, *button;
  } cases[] = {
      {"blackmarket", "_blackmarketButton"},     {"smithy", "_smithyButton"},       {"talent", "_talentButton"},
      {"tournament", "_tournamentButton"},       {"tournament", "_tournamentHand"}, {"gold_dungeon_i", "_challengeButton"},
      {"fragment_dungeon_i", "_challengeButton"}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.feature);
    auto isSeen = [&] {
      // The bar is built anew for each look, because a change in the data alone is not expected to
      // move its buttons.
      go("levelmap");
      return screens().screen("Bot_Panel")->node().need(c.button).activeSelf();
    };
    auto& feature = *data().FeatureUnlockPrefs->GetFeature(c.feature);
    EXPECT_FALSE(isSeen());
    feature.Unlocked = true;
    EXPECT_TRUE(isSeen());
    // Locked again, so that the next case sees its own feature alone. Both dungeons share one
    // button, and each has to bring it without the other.
    feature.Unlocked = false;
  }
}

TEST_F(Home, AScreenIsMadeOnceAndOpensWithTheLastWish) {
  // Two wishes before any frame has run: nothing is open yet but the loading window, and the
  // second wish must not make a second screen.
  signal<BotPanelSignal>().dispatch("Setting_Popup");
  signal<BotPanelSignal>().dispatch("Setting_Popup");
  EXPECT_EQ(window(), "");
  EXPECT_TRUE(screens().isPanelOpen("Loading_Window"));
  // The two frames that back runs are enough to finish the loading. Had the key been heard, the
  // popup would be closed again here.
  back();  // not heard while something loads
  EXPECT_EQ(window(), "Setting_Popup");
  EXPECT_FALSE(screens().isPanelOpen("Loading_Window"));
  screens().closeAllWindows(false);
  signal<BotPanelSignal>().dispatch("Setting_Popup");
  EXPECT_EQ(window(), "Setting_Popup");  // the second time at once

  // A scene that ends in the middle takes the wish with it.
  go("levelmap");
  // No frame runs between the wish and the end of its scene, so the screen is still being loaded
  // when the scene goes.
  signal<BotPanelSignal>().dispatch("Setting_Popup");
  go("levelmap");
  wait(0.5f);
  EXPECT_EQ(window(), "");
  EXPECT_FALSE(screens().isPanelOpen("Loading_Window"));
}

TEST_F(Home, WhoComesBackFromTheShopFindsWhatHeChose) {
  struct {
    const char *id, *first, *chosen;
  } pages[] = {{"Castle_Window", "TabCastle", "TabProphecy"},      {"Hero_Window", "_upgradeButton", "TabReset"},
               {"Smithy_Window", "TabWeapon", "TabRing"},          {"Mission_Window", "TabQuest", "TabAchievement"},
               {"Event_Summon_Window", "TabOverview", "TabQuest"}, {"Novice_Gift_Window", "Week1", "Week3"}};
  for (auto& [id, first, chosen] : pages) {
    SCOPED_TRACE(id);
    // The tab that is on has an m_focus node below it. The wait lets the window come to the front
    // first.
    auto isOn = [&](const char* tab) {
      wait(0.8f);
      return window() == id && screens().currentWindow()->node().need(tab).find("m_focus") != nullptr;
    };
    signal<BotPanelSignal>().dispatch(id);
    EXPECT_TRUE(isOn(first));
    click(chosen);
    signal<ShopWindowSignal>().dispatch({0});
    wait(0.8f);
    // Closing the shop alone uncovers the same visit to the window, and the chosen tab has to be
    // still on.
    screens().closeCurrentWindow();
    EXPECT_TRUE(isOn(chosen));
    signal<ShopWindowSignal>().dispatch({0});
    wait(0.8f);
    screens().closeAllWindows();  // also the one below
    signal<BotPanelSignal>().dispatch(id);
    EXPECT_TRUE(isOn(first)) << "a new visit begins anew";
    screens().closeAllWindows(false);
  }
}
TEST_F(Home, TheBackKeyClosesOneWindowAtATimeAndAsksAtTheEnd) {
  Node& plus = run.scene().need("_btnAddGold");
  EXPECT_TRUE(plus.active());
  signal<BotPanelSignal>().dispatch("Setting_Popup");
  wait(0.4f);
  // The question is there at once, before a frame has run, while the settings had to be waited
  // for.
  signal<ConfirmPopupSignal>().dispatch({"Sure?", {}});
  EXPECT_EQ(window(), "Confirm_Popup");
  wait(0.1f);
  EXPECT_FALSE(plus.active()) << "the shop would open over the question";
  back();
  EXPECT_EQ(window(), "Setting_Popup");
  back();
  EXPECT_EQ(window(), "");
  // Nothing is left to close, so the key brings the question whether to quit. The next press only
  // takes that question away again.
  back();
  wait(0.4f);
  EXPECT_EQ(window(), "Quit_Game_Popup");
  back();
  EXPECT_EQ(window(), "");
  EXPECT_TRUE(screens().isPanelOpen("Top_Panel"));
}

TEST_F(Home, BelowAWindowTheLandStandsAndItsRibbonIsTheOnlyOne) {
  // The ribbon of the land and the figure on the first stage are both part of the map, so they
  // show whether the map rests below a window.
  Node &name = run.scene().need("Region"), &hero = *marker(0).m_Open->avatar;
  EXPECT_EQ(name.alpha, 1);
  signal<BotPanelSignal>().dispatch("Mission_Window");
  wait(1);
  Node& below = screens().currentWindow()->node().need("Ribbon");
  // An alpha of 1 marks the one ribbon that is shown. It passes from the map to the window and on
  // to the popup, and each step back has to return it to the one below.
  EXPECT_EQ(below.alpha, 1);
  EXPECT_EQ(name.alpha, 0);
  // The figure stands still while the map is covered and must walk on at speed 1 once the last
  // window is gone.
  EXPECT_EQ(hero.need<Figure>().speed, 0);
  signal<RulePopupSignal>().dispatch({"Be kind."});
  wait(1);
  EXPECT_EQ(below.alpha, 0);
  EXPECT_EQ(screens().currentWindow()->node().need("Ribbon").alpha, 1);
  back();
  wait(0.5f);
  EXPECT_EQ(below.alpha, 1);
  back();
  wait(0.5f);
  EXPECT_EQ(name.alpha, 1);
  EXPECT_EQ(hero.need<Figure>().speed, 1);
}

TEST_F(Home, MarksAreWhereSomethingCanBeTakenNow) {
  auto& top = screen<TopPanelController>("Top_Panel");
  Node &wheel = top._btnLuckyWheel->need("_badgeDot"),
       &shop = screen<BotPanelController>("Bot_Panel").node().need("Shop").need("_badgeDot");
  own(EnumCurrency::Lucky_Wheel_Ticket, 1);
  top.ButtonExpandDown();  // it was not there yet when the marks were set
  EXPECT_TRUE(wheel.activeSelf());
  own(EnumCurrency::Lucky_Wheel_Ticket, 0);
  EXPECT_FALSE(wheel.activeSelf());
  own(EnumCurrency::Lucky_Wheel_Ticket, 1);
  // No signal is sent here: the mark has to follow the currency itself, in both directions.
  EXPECT_TRUE(wheel.activeSelf()) << "a quest or a gift has brought it";
  win(0, 30);
  signal<NotificationBadgeSignal>().dispatch("badge_shop");
  wait(0.1f);
  EXPECT_TRUE(shop.activeSelf());
  // Six breaks counted at each of these places use up what the shop gives for them, so its mark
  // has to go dark.
  for (auto place : {Placement::SHOP_GOLD, Placement::SHOP_GEM, Placement::SHOP_SCROLL, Placement::SHOP_TICKET,
                     Placement::SHOP_BOX, Placement::SHOP_EQUIP})
    for (int i = 0; i < 6; i++) data().AdsGiftPrefs->CountBreak(std::string(place));
  signal<NotificationBadgeSignal>().dispatch("badge_shop");
  wait(0.1f);
  EXPECT_FALSE(shop.activeSelf());

  data().FeatureUnlockPrefs->GetFeature("gold_dungeon_i")->Unlocked = true;
  // A counter at its maximum means that no turn is left. The dungeon is open, and still its mark
  // stays dark.
  data().DungeonGoldPrefs->Counter = Global::MaxGoldDungeonCounter();
  go("levelmap");
  wait(0.5f);
  auto& dungeons = screen<BotPanelController>("Bot_Panel")._challengeButton->need<NotificationBadge>();
  EXPECT_FALSE(dungeons.IsActive());
  signal<ShopWindowSignal>().dispatch({1});
  wait(0.5f);
  // The level rises while the shop lies over the map, and no badge signal tells of it. The mark
  // has to be looked at again on the way back.
  data().VipPrefs->Level = 10;  // which allows more turns
  back();
  EXPECT_TRUE(dungeons.IsActive());
}

TEST_F(Home, TwoTapsOnTheWayBackOpenNothingOnTheMap) {
  for (auto* id : {"Hero_Window", "Summon_Window"})
    for (float pause : {0.05f, 0.2f, 0.7f}) {
      // Each pause starts from a freshly opened window, since the taps of the round before have
      // closed it.
      signal<BotPanelSignal>().dispatch(id);
      wait(1);
      ASSERT_EQ(window(), id);
      // The two templates spell the name of their back button differently.
      Vec2 at = screenPlace(screens().currentWindow()->node().need(id[0] == 'H' ? "_backButton" : "backButton"));
      tap(at);
      wait(pause);
      tap(at);
      wait(1);
      // A button of the map lies where the back button was. Taps that follow within 0.05 or 0.2
      // seconds must not reach it, while one after 0.7 seconds is meant and opens its window.
      EXPECT_EQ(window(), pause < 0.5f ? "" : "Vip_Window") << id << " " << pause;
      screens().closeAllWindows(false);
      wait(1);
    }
}

// What waits, and the marks that tell it: all others stay dark.
TEST_F(Home, EachMarkTellsOfItsOwnThing) {
  std::vector<std::string> names{
      "SummonBadge",          "FreeSummonBadge",     "PremiumSummonBadge",    "LuckyWheelBadge",       "DailyLoginBadge",
      "GroupRewardBadge",     "DailyQuestBadge",     "AchievementBadge",      "MissionBadge",          "BattlePassBadge",
      "BattlePassDailyBadge", "ChallengeBadge",      "BattlePassRewardBadge", "BattlePassWeeklyBadge", "SmithyBadge",
      "StarRewardBadge",      "NoviceGiftBadge",     "RovaPreorderBadge",     "RovaTierFreeBadge",     "GiftPackBadge",
      "CastleGiftPackBadge",  "HeroesGiftPackBadge", "ElementalGiftPackBadge"};
  // Each badge gets a node and a dot of its own in one made-up template, so the test does not
  // depend on which panels carry them.
  std::string all;
  for (auto& name : names) all += "<Object name=\"" + name + "\"><" + name + "/><Object name=\"_badgeDot\"/></Object>";
  defineTemplate("home/Marks", "<Object name=\"Marks\">" + all + "</Object>");
  Node& marks = Prefab::load("home/Marks").make(run.scene());
  auto lit = [&] {
    // All keys are sent before the look, so that each badge has judged the data as it is now.
    for (auto* key : {"badge_summon", "badge_lucky_wheel", "badge_daily_login", "badge_daily_quest", "badge_achievement",
                      "badge_battle_pass", "badge_battle_pass_reward", "badge_battle_pass_daily", "badge_battle_pass_weekly",
                      "badge_challenge", "badge_smithy", "badge_star_reward", "badge_novice_gift", "badge_rova_preorder",
                      "BADGE_ROVA_TIER_PREE", "gift_pack", "castle_gift_pack", "heroes_gift_pack", "elemental_gift_pack"})
      signal<NotificationBadgeSignal>().dispatch(key);
    std::set<std::string> found;
    // The last five letters are cut off, so SummonBadge is found as Summon.
    for (auto& name : names)
      if (marks.need(name).need<NotificationBadge>().IsActive()) found.insert(name.substr(0, name.size() - 5));
    return found;
  };
  // Brings the data to a state in which no mark is lit, which the first case checks. The cases
  // share one set of data, so whatever a case changes has to be put back here, or it would light
  // marks in the cases after it.
  auto clear = [&] {
    auto& d = data();
    d.SummonFreePrefs->Counter = d.SummonPremiumPrefs->Counter = 9;
    own(EnumCurrency::Lucky_Wheel_Ticket, 0);
    // The first day is unlocked and already rewarded, and the others are neither, so the calendar
    // has nothing to give.
    for (auto& day : d.DailyLoginPrefs->DayLoginPrefs)
      day.IsUnlock = day.IsRewarded = &day == &d.DailyLoginPrefs->DayLoginPrefs[0];
    // In the quests, the achievements and the pass a status of 0 is what waits to be taken; -1 and
    // 1 both leave the mark dark.
    for (auto& quest : d.DailyQuestPrefs->QuestPrefs) quest.Value = 0, quest.Status = -1;
    for (auto& bonus : d.DailyQuestBonusPrefs->QuestBonusPrefs) bonus = {true, true};
    for (auto& element : d.AchievementPrefs->AchievementElementPrefs)
      for (auto& step : element.AchievementNodePrefs) step.Status = -1;
    auto& pass = *d.BattlePassPrefs;
    // The paid rewards stay at status 0, and only this lock keeps them from lighting the mark. One
    // case does no more than take the lock away.
    pass.Locked = 1;
    pass.Purchased = 0;
    for (auto& level : pass.RewardPrefses) level.NormalStatus = 1, level.PremiumStatus = 0;
    for (auto& quest : pass.DailyQuestPrefses) quest.Status = -1;
    for (auto& quest : pass.WeeklyQuestPrefses) quest.Status = -1;
    // The dungeons keep their turns, so it is the locked features that hold the mark of the
    // challenges back.
    for (auto& feature : d.FeatureUnlockPrefs->FeaturePrefses) feature.Unlocked = false;
    for (auto& bonus : d.TreasureRewardPrefs->TreasureBonusPrefs) bonus.IsRewarded = false;
    for (auto& day : d.NoviceGiftPrefs->NoviceDayPrefses) day.Status = 1;
    d.RovaPreorderPrefs->IsClaimed = false;
    // IsClaimed is false, so it is the tiers from id 4 on, not purchased, that keep Rova's mark
    // dark. Those below are purchased, which leaves no first gift waiting.
    for (auto& tier : d.RovaPreorderPrefs->TierPrefses) tier.Purchased = tier.Id < 4;
    for (auto& item : d.CastleGiftPackPrefs->CastleGiftPackItemPrefses) item.Count = 1;
    for (auto& item : d.HeroesGiftPackPrefs->HeroesGiftPackItemPrefses) item.Count = 1;
    for (auto& item : d.ElementGiftPackPrefs->ElementGiftPackElementPrefses) item.Counter = 1;
    // With no stage won the packs are not offered yet. The cases for packs win stages themselves
    // where they need an offer.
    win(0, 0), win(1, 0);
    d.AdventurePrefs->GetStage(0, 0).StarNumber = 0;
  };
  // A case changes one thing and names all the marks it should light. Whole sets are compared, so
  // a mark too many fails just like one that is missing.
  struct {
    const char* what;
    std::function<void(GameData&)> wait;
    std::set<std::string> marks;
  } cases[] = {
      {"nothing", [](GameData&) {}, {}},
      {"a free summon", [](GameData& d) { d.SummonFreePrefs->Counter = 0; }, {"Summon", "FreeSummon"}},
      {"a free great summon", [](GameData& d) { d.SummonPremiumPrefs->Counter = 0; }, {"Summon", "PremiumSummon"}},
      {"a turn of the wheel",
       [](GameData& d) { d.SetCurrency(EnumCurrency::Lucky_Wheel_Ticket, 1); },
       {"LuckyWheel", "GroupReward"}},
      {"a day of the calendar",
       [](GameData& d) { d.DailyLoginPrefs->DayLoginPrefs[1].IsUnlock = true; },
       {"DailyLogin", "GroupReward"}},
      {"a quest", [](GameData& d) { d.DailyQuestPrefs->QuestPrefs[1].Status = 0; }, {"DailyQuest", "Mission"}},
      {"a chest of the quests",
       [](GameData& d) { d.DailyQuestBonusPrefs->QuestBonusPrefs[0].IsRewarded = false; },
       {"DailyQuest", "Mission"}},
      {"an achievement",
       [](GameData& d) { d.AchievementPrefs->AchievementElementPrefs[0].AchievementNodePrefs[0].Status = 0; },
       {"Achievement", "Mission"}},
      {"a later step of one",
       [](GameData& d) { d.AchievementPrefs->AchievementElementPrefs[0].AchievementNodePrefs[1].Status = 0; },
       {}},
      {"a level of the pass",
       [](GameData& d) { d.BattlePassPrefs->RewardPrefses[0].NormalStatus = 0; },
       {"BattlePass", "BattlePassReward"}},
      {"a level that was paid for", [](GameData& d) { d.BattlePassPrefs->Locked = 0; }, {"BattlePass", "BattlePassReward"}},
      {"a daily quest of the pass",
       [](GameData& d) { d.BattlePassPrefs->DailyQuestPrefses[0].Status = 0; },
       {"BattlePass", "BattlePassDaily"}},
      {"a weekly quest of the pass",
       [](GameData& d) { d.BattlePassPrefs->WeeklyQuestPrefses[0].Status = 0; },
       {"BattlePass", "BattlePassWeekly"}},
      {"a dungeon", [](GameData& d) { d.FeatureUnlockPrefs->GetFeature("gold_dungeon_i")->Unlocked = true; }, {"Challenge"}},
      {"another dungeon",
       [](GameData& d) { d.FeatureUnlockPrefs->GetFeature("fragment_dungeon_i")->Unlocked = true; },
       {"Challenge"}},
      {"a dungeon without a turn",
       [](GameData& d) {
         d.FeatureUnlockPrefs->GetFeature("gold_dungeon_i")->Unlocked = true;
         // Same unlocked feature as two cases above, but with its turns used up, which has to put
         // the mark out.
         d.DungeonGoldPrefs->Counter = Global::MaxGoldDungeonCounter();
       },
       {}},
      {"stars", [](GameData& d) { d.AdventurePrefs->GetStage(0, 0).StarNumber = 100; }, {"StarReward"}},
      {"a newcomer's gift", [](GameData& d) { d.NoviceGiftPrefs->NoviceDayPrefses[2].Status = 0; }, {"NoviceGift"}},
      {"the first gift for Rova",
       [](GameData& d) { d.RovaPreorderPrefs->TierPrefses[0].Purchased = 0; },
       {"RovaPreorder", "RovaTierFree"}},
      {"Rova", [](GameData& d) { d.RovaPreorderPrefs->TierPrefses[4].Purchased = 1; }, {"RovaPreorder"}},
      {"something to forge",
       [](GameData& d) {
         // The smithy has to be open, with something to forge and the gold to pay for it, before
         // its mark is lit.
         d.FeatureUnlockPrefs->GetFeature("smithy")->Unlocked = true;
         d.EquipmentsPrefs->Equipments = {std::make_shared<PrefsV1::EquipmentPrefs>("Weapon_1_1", EquipmentType::Weapon, 3)};
         d.SetCurrency(EnumCurrency::Gold, 600);
       },
       {"Smithy"}},
      {"a pack that is not offered yet",
       [](GameData& d) { d.HeroesGiftPackPrefs->HeroesGiftPackItemPrefses[2].Count = 0; },
       {"HeroesGiftPack"}},
      {"a pack for heroes",
       [this](GameData& d) {
         // The count is the same as in the case before this pair, where only HeroesGiftPack was
         // lit. Ten stages won make it an offer, and GiftPack joins in.
         win(0, 10);
         d.HeroesGiftPackPrefs->HeroesGiftPackItemPrefses[2].Count = 0;
       },
       {"HeroesGiftPack", "GiftPack"}},
      {"a pack for the castle",
       [this](GameData& d) {
         win(0, 40);
         d.CastleGiftPackPrefs->CastleGiftPackItemPrefses[3].Count = 0;
       },
       {"CastleGiftPack", "GiftPack"}},
      {"a pack for an element",
       [this](GameData& d) {
         win(1, 50);
         d.ElementGiftPackPrefs->ElementGiftPackElementPrefses[2].Counter = 0;
       },
       {"ElementalGiftPack", "GiftPack"}},
  };
  for (auto& c : cases) {
    // Runs before each case and not after, so even the first one starts from known data.
    clear();
    c.wait(data());
    EXPECT_EQ(lit(), c.marks) << c.what;
  }
}

TEST_F(Home, ArrivalAndMidnightBringWhatIsNew) {
  go("game");
  // The speed is changed in the battle scene, and the map has to run at the normal one again.
  timeScale().setSpeed(2);
  go("levelmap");
  EXPECT_EQ(timeScale().value(), 1);
  EXPECT_EQ(sound().currentMusic(), "bgm_map");
  auto& summons = screen<BotPanelController>("Bot_Panel")._summonButton->need<NotificationBadge>();
  wait(0.6f);
  EXPECT_TRUE(summons.IsActive());
  // Either pool alone would keep the mark lit, so the free turn of both is used.
  for (auto* pool : {&normalSummons, &premiumSummons}) pool->useFree();
  signal<NotificationBadgeSignal>().dispatch("badge_summon");
  EXPECT_FALSE(summons.IsActive());
  // The clock jumps to midnight of the next day while the map is open. No signal is sent, so the
  // scene has to notice the new day by itself within about a second.
  setUtcNow(DateTime::of(2027, 1, 2));
  wait(1.1f);
  EXPECT_TRUE(summons.IsActive());
}

TEST_F(Home, ADoubleTapOnAStageSendsNobodyAway) {
  data().passTutorial();
  win(0, 4);
  auto& places = data().SelectHeroPrefs->SlotHeroPrefs;
  const char* names[] = {"Kado", "Fara", "Oro", "Luci"};
  for (std::size_t i = 0; i < 4; i++) {
    // The heroes have to be in the bag as well, because a place refers to its hero by the id made
    // here.
    auto hero = data().GenerateHeroPrefs(names[i], 1, RarityType::Normal);
    data().HeroBagPrefs->Add(hero);
    places.at(i) = {.Id = int(i), .IsUnlock = true, .HeroId = hero->Id, .HeroName = hero->Name};
  }
  go("levelmap");
  wait(1);
  int tapped = 0;
  for (std::size_t stage = 0; stage < 5; stage++) {
    Vec2 at = screenPlace(marker(stage).node());
    if (at.x < 120 || at.x > 1160 || at.y > 500) continue;  // beyond the edge, or below the bars
    // The first tap opens the window, and the second comes a quarter of a second later at the same
    // spot, where a hero's place may lie by now. All four heroes have to be in their places still.
    tap(at);
    wait(0.25f);
    tap(at);
    wait(0.5f);
    EXPECT_EQ(window(), "Level_Select_Window");
    for (auto& place : places) EXPECT_EQ(place.HeroName, names[place.Id]) << "stage " << stage + 1;
    screens().closeAllWindows(false);
    wait(0.2f);
    tapped++;
  }
  // Markers out of reach are skipped above, so without this check the test could pass without a
  // single tap.
  EXPECT_GE(tapped, 2);
}

TEST_F(Home, MarkersShowWhatTheirStageIs) {
  // Indices 0 to 3 are won, 4 is open and the rest are locked, so the five markers looked at below
  // cover both sides of each border.
  win(0, 4);
  data().AdventurePrefs->GetStage(0, 1).StarNumber = 2;
  go("levelmap");
  for (std::size_t i : {0, 3, 4, 5, 9}) {
    SCOPED_TRACE(i);
    EXPECT_EQ(marker(i).m_Normal->node().activeSelf(), i < 4);
    EXPECT_EQ(marker(i).m_Open->node().activeSelf(), i == 4);
    EXPECT_EQ(marker(i).m_Close->node().activeSelf(), i > 4);
  }
  auto& stars = marker(1).m_Normal->stars;
  // Two stars were earned: the second picture, at index 1, is lit and the third is not.
  EXPECT_EQ(stars[1]->sprite, marker(1).m_Normal->starOn);
  EXPECT_EQ(stars[2]->sprite, marker(1).m_Normal->starOff);
  EXPECT_TRUE(marker(9).m_Close->prize->activeSelf());  // every fifth one has a prize
  EXPECT_FALSE(marker(8).m_Close->prize->activeSelf());
  // The indices are one less than the stage numbers 10, 15, 20 and 25. A prize shows exactly one
  // of its three cells.
  for (std::size_t i : {9, 14, 19, 24}) {
    auto& closed = *marker(i).m_Close;
    Node* cells[] = {&closed.currency->node(), &closed.hero->node(), &closed.equipment->node()};
    EXPECT_EQ(std::ranges::count_if(cells, [](Node* cell) { return cell->activeSelf(); }), 1) << i;
  }

  // On the screen y grows downwards, so taking 85 away aims higher.
  tap(screenPlace(*marker(4).m_Open->avatar) - Vec2{0, 85});  // the face of the warden, who covers his stone
  wait(0.4f);
  EXPECT_TRUE(window() == "Level_Select_Window");
}

TEST_F(Home, WithAllStagesWonTheWardenStandsWhereTheLastFightWas) {
  // Stage ids count from 1 and markers from 0, so id 7 belongs to marker 6.
  data().AdventurePrefs->CurrentStageId = 7;
  win(0, 50);
  go("levelmap");
  EXPECT_FALSE(marker(6).m_Normal->avatar->activeSelf());  // he is on the next map
  // Only with all five maps won is no open stage left for him to stand at, and then he goes back
  // to the stage last fought.
  for (int map = 1; map < 5; map++) win(map, 50);
  go("levelmap");
  EXPECT_TRUE(marker(6).m_Normal->avatar->activeSelf());
  EXPECT_FALSE(marker(7).m_Normal->avatar->activeSelf());
}

TEST_F(Home, TheMapOfTheDifficultyInProgressIsShownAndCanBeChanged) {
  auto& bar = screen<BotPanelController>("Bot_Panel");
  bar.ButtonDiffHard();
  // A refused choice has to leave the difficulty as it was and say why in a toast.
  EXPECT_EQ(data().AdventurePrefs->CurrentDifficulty, DifficultyType::Easy);
  EXPECT_NE(toast(), "");  // stages of the first map are still locked

  win(0, 50);
  // Two stages of the second map are won, so the third is open there. Loading the scene has to
  // choose that map by itself.
  win(1, 2);
  go("levelmap");
  EXPECT_EQ(data().AdventurePrefs->CurrentDifficulty, DifficultyType::Hard);
  // The numbers run on from map to map: 50 stages of the first and the third of the second make
  // 53, while the same marker shows 3 on the first map.
  EXPECT_EQ(marker(2).m_Open->number->text, "53");
  auto isGrey = [&](Node& button) { return button.need("Face").need<Picture>().effect == ImageEffect::grey; };
  auto& difficulties = screen<BotPanelController>("Bot_Panel");
  EXPECT_FALSE(isGrey(*difficulties._btnDiffHard));
  EXPECT_TRUE(isGrey(*difficulties._btnDiffExpert));
  Vec2 hard = marker(0).node().worldPosition();
  screen<BotPanelController>("Bot_Panel").ButtonDiffEasy();
  EXPECT_TRUE(marker(2).m_Normal->node().activeSelf());
  EXPECT_EQ(marker(2).m_Normal->number->text, "3");
  EXPECT_NE(marker(0).node().worldPosition(), hard);  // each map has its own road

  // The view is moved to the far end first, so that finding marker 2 in sight later proves that
  // the change of difficulty moved it.
  find<MapDragZoom>().SetDragAtBegin(49);
  auto isSeen = [&](std::size_t stage) {
    float x = screenPlace(marker(stage).node()).x;
    return x > 0 && x < 1280;
  };
  EXPECT_FALSE(isSeen(2));
  difficulties.ButtonDiffHard();
  run.frame();
  EXPECT_TRUE(isSeen(2));  // where the player is there
}

TEST_F(Home, DifficultiesOpenOneAfterTheOther) {
  auto& bar = screen<BotPanelController>("Bot_Panel");
  Node* buttons[] = {bar._btnDiffEasy, bar._btnDiffHard, bar._btnDiffExpert, bar._btnDiffMaster, bar._btnDiffHell};
  auto seen = [&] { return std::ranges::count_if(buttons, [](Node* button) { return button->activeSelf(); }); };
  auto now = [&] { return int(data().AdventurePrefs->CurrentDifficulty); };
  // Hides the fixture's tap within this test, and clicks the button of a difficulty directly.
  auto tap = [&](int difficulty) { buttons[difficulty]->need<Button>().click(); };
  for (int next = 1; next < 5; next++) {
    SCOPED_TRACE(next);
    // While the list is folded only the current difficulty is shown, and a click on it unfolds all
    // five.
    tap(next - 1);  // the list opens
    EXPECT_EQ(seen(), 5);
    tap(next);
    EXPECT_EQ(now(), next - 1) << "that one is not won yet";
    // The map is won without loading the scene again, so the next click has to judge by the data
    // as it is now.
    win(next - 1, 50);
    tap(next);
    EXPECT_EQ(now(), next);
    // A choice that was accepted folds the list again, down to the button of the new difficulty.
    EXPECT_EQ(seen(), 1);
    EXPECT_TRUE(buttons[next]->activeSelf());
  }
}

TEST_F(Home, TheMapFollowsTheFingerAndKeepsToItsEdges) {
  auto& view = find<MapDragZoom>();
  // Turns 144 pixels into units of the world by the share of the screen they cover. If 1280 pixels
  // showed 12.8 units, they would be 1.44.
  float start = view.node().position.x, step = 144 * viewedWorld().w / engine::screen().width;
  // Three pixels are too few to count as a drag.
  drag({700, 500}, {697, 500});
  EXPECT_EQ(view.node().position.x, start);  // a finger trembles
  input().release(0, {697, 500});
  wait(0.1f);
  drag({900, 500}, {900 - 144, 500});
  EXPECT_NEAR(view.node().position.x, start + step, 0.01f);
  input().release(0, {900 - 144, 500});
  wait(0.2f);
  // The finger was moving when it let go, so the map has to travel further than the finger did,
  // and come to rest within the next three seconds.
  EXPECT_GT(view.node().position.x, start + step + 0.1f);  // it glides on
  wait(3);
  float rest = view.node().position.x;
  wait(0.2f);
  EXPECT_EQ(view.node().position.x, rest);

  // Each of these drags covers 970 pixels towards the left edge. Twice is enough to reach it, and
  // the map has to stop there and not beyond.
  for (int i = 0; i < 2; i++) {
    drag({300, 500}, {1270, 500});
    input().release(0, {1270, 500});
    wait(0.1f);
  }
  EXPECT_NEAR(viewedWorld().x, view._scrollMap->node().worldPosition().x - StageMap::beyond, 0.01f);  // the left edge

  // A marker under the finger moves with the map, and is not meant.
  start = view.node().position.x;
  // Starts on a marker, a little above its point, so the press lands on something that could also
  // be tapped.
  Vec2 stage = worldToScreen(marker(1).node().worldPosition()) + Vec2{0, -10};
  drag(stage, stage - Vec2{144, 0});
  input().release(0, stage - Vec2{144, 0});
  wait(0.5f);
  EXPECT_GT(view.node().position.x, start + step - 0.1f);
  // Joined into one string, so a window or a toast would fail it: the release after a drag must
  // not count as a tap.
  EXPECT_EQ(window() + toast(), "");
}

TEST_F(Home, AStageAndTheNextFiveLieFreeOnArrivalWithTheirPrizes) {
  // With all features open the bars carry all their buttons, which leaves the markers the least
  // room.
  for (auto& feature : data().FeatureUnlockPrefs->FeaturePrefses) feature.Unlocked = true;
  for (int width : {960, 1280, 1600}) {
    setScreenSize(width, 720);
    go("levelmap");
    wait(0.3f);
    auto& seen = find<MapDragZoom>();
    for (int map = 0; map < 5; map++) {
      // The map is changed in place through the data and a signal. Loading the scene for each of
      // the 250 stages at each width would take far longer.
      data().AdventurePrefs->CurrentDifficulty = DifficultyType(map);
      for (int stage = 0; stage < 50; stage++) {
        win(map, stage);
        signal<DifficultySignal>().dispatch();
        seen.SetDragAtBegin(stage);
        run.frame();
        // Near the end fewer than six are left: from stage index 47 only 47, 48 and 49 are looked
        // at.
        for (int next = stage; next < std::min(50, stage + 6); next++) {
          SCOPED_TRACE(testing::Message() << width << ": " << map << "/" << stage << " to " << next);
          auto& shown = marker(std::size_t(next));
          auto isFree = [&](Vec2 at) {
            EXPECT_TRUE(at.x > 0 && at.x < float(width));
            // Whatever a touch at this point meets has to belong to the marker. A bar or a
            // neighbour lying over it would take the tap.
            for (Node* above : touchedAt(at)) EXPECT_TRUE(above->isInside(shown.node())) << above->name;
          };
          Vec2 stone = worldToScreen(shown.node().worldPosition());
          // Three points across the stone, 32 pixels to either side, so a marker that is half
          // covered fails as well.
          for (float side : {-32.f, 0.f, 32.f}) isFree(stone + Vec2{side, 4});
          // The first of them is the open stage, which has no bubble, and among the closed ones
          // only some have a prize.
          if (next == stage || !shown.m_Close->prize->activeSelf()) continue;
          Vec2 bubble = screenPlace(*shown.m_Close->prize);
          // The corners span 60 by 70 pixels around the middle of the bubble.
          for (Vec2 corner : {Vec2{-30, -35}, Vec2{30, -35}, Vec2{-30, 35}, Vec2{30, 35}}) isFree(bubble + corner);
        }
      }
    }
  }
}

TEST_F(Home, TwoFingersAndTheWheelBringTheMapNearer) {
  auto& view = find<MapDragZoom>();
  // Both fingers keep the same distance from x = 600, so a call from 100 to 125 spreads them from
  // 200 to 250 pixels apart.
  auto pinch = [&](float from, float to) {
    input().press(0, {600 - from, 400});
    input().press(1, {600 + from, 400});
    run.frame();
    input().move(0, {600 - to, 400});
    input().move(1, {600 + to, 400});
    run.frame();
    input().release(0, {600 - to, 400});
    input().release(1, {600 + to, 400});
    wait(0.1f);
  };
  float farthest = view.cam->size;
  pinch(100, 125);
  EXPECT_NEAR(view.cam->size, farthest - 0.5f, 0.01f);
  // Closing the fingers from 250 to 40 pixels asks for much more than the size at the start, and
  // the camera has to stop at that size.
  pinch(125, 20);
  EXPECT_EQ(view.cam->size, farthest);  // never past the map
  input().turnWheel({0, -600});
  wait(0.1f);
  // The turn of the wheel goes far beyond the limit too, and 4 is the nearest the camera comes.
  EXPECT_EQ(view.cam->size, 4);
  // A change of size must not show what lies past the left edge either.
  EXPECT_GE(viewedWorld().x, view._scrollMap->node().worldPosition().x - StageMap::beyond - 0.001f);
  signal<ConfirmPopupSignal>().dispatch({"Sure?", {}});
  input().turnWheel({0, 600});
  wait(0.1f);
  EXPECT_EQ(view.cam->size, 4);  // a window is in front
}

TEST_F(Home, EnergyComesBackByOneInTenMinutes) {
  data().SetCurrency(EnumCurrency::Energy, 5, true);
  data().EnergyPrefs->SetLastRecoverCountdown();
  wait(1.1f);
  auto& bar = screen<CommonPanelController>("Common_Panel");
  EXPECT_TRUE(bar._energyTimeText->node().activeSelf());
  // Just over a second has passed since the countdown began at ten minutes, so the display has
  // taken one step.
  EXPECT_TRUE(bar._energyTimeText->text.ends_with("09:59")) << bar._energyTimeText->text;
  EXPECT_EQ(owned(EnumCurrency::Energy), 5);
  // The clock jumps ahead by 35 minutes while the scene runs. That would be enough for three, but
  // only one may come.
  setUtcNow(utcNow().plusSeconds(35 * 60));
  wait(3);
  EXPECT_EQ(owned(EnumCurrency::Energy), 6);  // one, and a fresh ten minutes
  EXPECT_EQ(bar._energyText->text.substr(0, 2), "6/");
  // This is more than recovers by itself. An hour must neither add to it nor cut it down, and the
  // countdown is hidden.
  data().SetCurrency(EnumCurrency::Energy, 500, true);
  setUtcNow(utcNow().plusSeconds(3600));
  wait(2);
  EXPECT_EQ(owned(EnumCurrency::Energy), 500);
  EXPECT_FALSE(bar._energyTimeText->node().activeSelf());
}

TEST_F(Home, CountersWaitForWhatFliesToThem) {
  own(EnumCurrency::Gold, 100);
  auto& bar = screen<CommonPanelController>("Common_Panel");
  auto shown = [&] { return bar._goldText->text; };
  auto give = [](int gold) { signal<RewardX1PopupSignal>().dispatch(reward(EnumCurrency::Gold, gold)); };
  give(50);
  opened<RewardX1PopupController>();
  // The data has the gold as soon as the popup is shown. The bar keeps back what has not flown
  // yet: 150 - 50 = 100.
  EXPECT_EQ(owned(EnumCurrency::Gold), 150);
  signal<ConfirmPopupSignal>().dispatch({"Sure?", {}});  // what lies over it for a while changes nothing
  back();
  EXPECT_EQ(shown(), "100");
  own(EnumCurrency::Gold, 110);  // 40 of them were spent meanwhile
  // The 50 are still on their way, so spending shows at once as 110 - 50 = 60.
  EXPECT_EQ(shown(), "60");
  back();
  // Closing the popup lets the gold fly, and the bar catches up with the data when it has arrived.
  wait(1.5f);
  EXPECT_EQ(shown(), "110");

  give(5);  // where the bar cannot be seen, nothing flies
  opened<RewardX1PopupController>();
  signal<CommonPanelControllerClose_Signal>().dispatch();
  back();
  signal<CommonPanelController_Signal>().dispatch();
  // The bar was closed when the popup went, so its number has to be whole as soon as it is back:
  // 110 + 5.
  EXPECT_EQ(shown(), "115");
  own(EnumCurrency::Gem, 1234);
  EXPECT_EQ(bar._diamondText->text, ToCurrencyString(1234));
}

TEST_F(Home, GiftsOfTheDayAreGivenOnceHoweverOftenOneTaps) {
  auto& monthly = *data().GemGiftPackPrefs;
  monthly.IsPurchased = true;
  // One day has been paid and the refresh time is today's, so neither pack has anything due until
  // the day changes.
  monthly.DayRewarded = 1;
  monthly.SetLastRefreshTime();
  auto& weekly = *data().GemGiftWeeklyPackPrefs;
  weekly.IsPurchased = true;
  weekly.DayRewarded = 1;
  weekly.SetLastRefreshTime();
  data().VipPrefs->Level = 2;
  // The refresh time of the VIP gift ends up thirty days ahead of the clock. The gift still has to
  // be offered on the next day, and not a month later.
  setUtcNow(utcNow().plusDays(30));  // by mistake
  data().VipPrefs->SetLastRefreshTime();
  setUtcNow(utcNow().plusDays(-30));
  go("levelmap");
  EXPECT_FALSE(screen<TopPanelController>("Top_Panel")._btnGiftPackGem->activeSelf());  // the day of the purchase
  setUtcNow(utcNow().plusDays(1));
  go("levelmap");
  auto& bar = screen<TopPanelController>("Top_Panel");
  ASSERT_TRUE(bar._btnGiftPackGem->activeSelf());
  ASSERT_TRUE(bar._btnGiftVIP->activeSelf());
  int gems = owned(EnumCurrency::Gem);
  // Two calls without a frame between them stand for a quick double tap. The monthly pack gives
  // its 40 once, and the weekly one below adds 30 once, which makes 70.
  for (int i = 0; i < 2; i++) bar.OnButtonGiftPackGem();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 40);
  for (int i = 0; i < 2; i++) bar.OnButtonGiftPackGemWeekly();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 70);
  // What has to be owned afterwards is worked out before the button is pressed, while the old
  // amounts can still be read. The rewards of Level 2 stand at index 1 of the table.
  std::map<EnumCurrency, int> due;
  for (auto& line : tables().DB_Vip->GetVip(1)->DailyRewards)
    due[line->CurrencyTag] += owned(line->CurrencyTag) + line->Amount;
  bar.OnButtonGiftVIP();
  EXPECT_FALSE(due.empty());
  for (auto [tag, amount] : due) EXPECT_EQ(owned(tag), amount);
  int after = owned(EnumCurrency::Gem), gold = owned(EnumCurrency::Gold);
  // The second press comes with the popup of the first still around. The two steps back close what
  // is open, and gems and gold must not move.
  bar.OnButtonGiftVIP();
  wait(0.5f);
  back();
  wait(0.5f);
  back();
  wait(0.5f);
  EXPECT_EQ(owned(EnumCurrency::Gem), after);  // also when the popup below comes back
  EXPECT_EQ(owned(EnumCurrency::Gold), gold);
  EXPECT_EQ(monthly.DayRewarded, 2);
  EXPECT_FALSE(bar._btnGiftPackGem->activeSelf());
}

TEST_F(Home, PointsRaiseTheVipLevelAndItsGiftsComeOnce) {
  auto points = [](int amount) { signal<RewardX1PopupSignal>().dispatch(reward(EnumCurrency::Vip_Point, amount)); };
  auto& table = *tables().DB_Vip;
  points(table.GetVip(1)->Point);  // two levels at once
  // The points are owned, but the level waits until the popup that shows them has been closed.
  EXPECT_EQ(data().VipPrefs->Level, 0);
  wait(0.5f);
  back();
  EXPECT_EQ(data().VipPrefs->Level, 2);
  wait(0.5f);
  ASSERT_EQ(window(), "Gift_Vip_Reward_Popup");
  auto& gifts = screen<GiftVipRewardPopupController>("Gift_Vip_Reward_Popup");
  EXPECT_NE(gifts.welcome->shown().find("VIP 2"), std::string::npos);
  EXPECT_GT(gifts.rewardList->childCount(), 0u);
  // Read while the gift popup is already open, so that equal amounts after confirm show that
  // closing it gives nothing a second time.
  int gems = owned(EnumCurrency::Gem);
  gifts.confirm();
  wait(0.5f);
  EXPECT_EQ(window(), "");
  EXPECT_EQ(owned(EnumCurrency::Gem), gems);
  EXPECT_EQ(screen<TopPanelController>("Top_Panel")._tmpVipLevel->text, "VIP 2");

  // Set in the data without a popup, so it is the loading of the scene that has to raise the
  // level.
  own(EnumCurrency::Vip_Point, table.GetVip(2)->Point);  // found in a battle
  data().LoseNavigation = LoseNavigation::Hero;          // and the next one was lost
  // With the first visit four days back and the sale set to show now, three things want to open at
  // once: the heroes after the defeat, the VIP gift and the sale. The gift has to lie on top, and
  // the sale follows once it is confirmed.
  data().FirstOpenPrefs->OpenDateTime = utcNow().plusDays(-4).binaryText();
  data().SuperSalePrefs->ShowTime = utcNow().binaryText();  // which opens by itself, too
  go("levelmap");
  wait(0.8f);
  EXPECT_EQ(data().VipPrefs->Level, 3);
  EXPECT_EQ(window(), "Gift_Vip_Reward_Popup") << "over the heroes";
  screen<GiftVipRewardPopupController>("Gift_Vip_Reward_Popup").confirm();
  EXPECT_EQ(window(), "Super_Sale_Popup") << "one after the other";
}

TEST_F(Home, ABreakPaysWhoStaysAndEndsWithItsScene) {
  std::string said;
  // Writes the letter of who asked and then + or - for earned or not, so the string keeps the
  // order of the answers as well as their number.
  auto rest = [&](char who) {
    App::IronSource->ShowRewardedAd(Placement::ADVENTURE_VICTORY,
                                    [&said, who](bool earned) { (said += who) += earned ? '+' : '-'; });
  };
  rest('a');
  wait(0.4f);
  EXPECT_EQ(window(), "Ad_Break_Popup");
  rest('b');            // each has its own answer
  EXPECT_EQ(said, "");  // never inside the call
  // Together with the wait before, this is a little more than five and a half seconds, enough for
  // the break to end by itself.
  wait(5.2f);
  // The second request came while the first was on the screen. It is refused and answered first,
  // and the first is paid at its end.
  EXPECT_EQ(std::exchange(said, ""), "b-a+");
  EXPECT_EQ(window(), "");
  rest('c');
  wait(1);
  // Leaving with the back key is answered too, as not earned.
  back();
  wait(0.1f);
  EXPECT_EQ(std::exchange(said, ""), "c-");
  rest('d');
  wait(1);
  // The break ends with its scene. Whoever asked gets an answer even then, or he would wait for
  // one forever.
  go("levelmap");
  EXPECT_EQ(std::exchange(said, ""), "d-");
  rest('f');
  rest('g');
  go("levelmap");  // before it could be seen
  // Here f was accepted but not on the screen yet, and g was refused because of it. The refusal
  // comes first again, and f gets its answer as the scene ends.
  EXPECT_EQ(std::exchange(said, ""), "g-f-");
  preferences().set("RewardedBreaks", 0);
  EXPECT_FALSE(App::IronSource->IsRewardedAdReady());
  // With breaks switched off in the preferences a request still has to be answered, as not earned.
  rest('e');
  wait(0.1f);
  EXPECT_EQ(said, "e-");
}

TEST_F(Home, ABreakInABattleThatEndsAfterMidnightCountsForTheNewDay) {
  std::string place(Placement::ADVENTURE_VICTORY);
  // Three seconds before midnight, so a break that starts now ends on the next day.
  setUtcNow(DateTime::of(2027, 1, 1, 23, 59, 57));
  for (int i = 0; i < 9; i++) data().AdsGiftPrefs->CountBreak(place);
  go("game");
  App::IronSource->ShowRewardedAd(place, {});
  wait(6);
  // The nine of the old day must not be carried over, and the finished break has to be counted: 1,
  // not 10 and not 0.
  EXPECT_EQ(data().AdsGiftPrefs->Breaks[place], 1);
}

TEST_F(Home, AnOpenWindowShowsANewWeekAsANewLookWould) {
  win(0, 50);
  auto look = [&](std::string_view id) {
    screens().closeAllWindows(false);
    signal<BotPanelSignal>().dispatch(id);
    wait(1);
  };
  auto shown = [&] {  // without countdowns
    std::string all;
    auto& window = screens().currentWindow()->node();
    // A colon marks a countdown, whose text differs from one look to the next and would spoil the
    // comparison.
    window.eachInChildren<Text>([&](Text& text) {
      if (text.node().active() && text.text.find(':') == std::string::npos) all += text.node().name + " " + text.text + "\n";
    });
    window.eachInChildren<Button>([&](Button& button) {
      // A button that looks off is written down differently, so a change from used up to available
      // is seen even when no text changes.
      if (button.node().active()) all += button.node().name + (button.looksOff() ? " rests\n" : "\n");
    });
    return all;
  };
  for (auto* id : {"Night_Vendor_Popup", "Black_Market_Window", "Summon_Window", "Mission_Window", "Free_Reward_Popup",
                   "Dungeon_Gold_Window"}) {
    // Everything is sold, claimed or used up before the look, so that a new week has something to
    // change in each of these windows.
    for (auto& goods : data().NightVendorPrefs->ItemPrefses) goods.Count = 9;
    for (auto& goods : data().BlackMarketPrefs->BlackMarketElementPrefses) goods.Buyed = 1;
    for (auto& quest : data().DailyQuestPrefs->QuestPrefs) quest.Status = Claimed;
    data().SummonFreePrefs->Counter = data().DungeonGoldPrefs->Counter = 9;
    data().AdsGiftPrefs->Counter = 4;
    data().AdsGiftPrefs->SetLastWatchTime();
    look(id);
    auto before = shown();
    // The week passes while the window is open, and it has a little over a second to notice.
    setUtcNow(utcNow().plusDays(7));
    wait(1.2f);
    auto after = shown();
    look(id);
    // The window that stayed open has to show what a newly opened one shows. The check after it
    // makes sure that the new week changed anything at all.
    EXPECT_EQ(after, shown()) << id;
    EXPECT_NE(after, before) << id;
  }
}

TEST_F(Home, TheTournamentAsksWhoPlaysAndTheIdStays) {
  // While the feature is locked the button answers with a toast and opens nothing.
  screen<BotPanelController>("Bot_Panel").ButtonTournament();
  EXPECT_NE(toast(), "");
  EXPECT_EQ(window(), "");
  data().FeatureUnlockPrefs->GetFeature("tournament")->Unlocked = true;
  go("levelmap");
  auto& bar = screen<BotPanelController>("Bot_Panel");
  EXPECT_TRUE(bar._tournamentHand->activeSelf());
  bar.ButtonTournament();
  wait(0.4f);
  ASSERT_EQ(window(), "PopupLogin");
  auto& connect = screens().currentWindow()->node().need("_google").need<Button>();
  // The handler is called directly, as a finished click would do.
  connect.onClick(connect);
  wait(0.4f);
  ASSERT_EQ(window(), "Profile_Name_Popup");
  auto& field = *screens().currentWindow()->node().getInChildren<Input>();
  field.text = " <b>Wren ";
  field.onSubmit(field, field.text);
  EXPECT_TRUE(isSignedIn());
  // The brackets and the outer blanks are dropped from the name, and the letter between the
  // brackets stays.
  EXPECT_EQ(userName(), "bWren");
  wait(0.4f);
  EXPECT_EQ(window(), "Reward_Popup") << "Free Gifts promises it to whoever signs in";
  back();
  wait(0.4f);
  EXPECT_EQ(window(), "Tournament_Window");
  EXPECT_FALSE(bar._tournamentHand->activeSelf()) << "it is known now";
  EXPECT_FALSE(screens().isPanelOpen("Common_Panel"));
  back();
  wait(0.4f);
  EXPECT_EQ(window(), "");
  EXPECT_TRUE(screens().isPanelOpen("Common_Panel"));
  std::string id = userId();
  EXPECT_EQ(id.size(), 32u);
  App::Google->Login({});
  wait(0.4f);
  // A second login that is given up must change neither the id nor the name, so both are compared
  // with those from before.
  back();  // rather not
  EXPECT_EQ(userId(), id);
  EXPECT_EQ(userName(), "bWren");
}

TEST_F(Home, TheTopTellsWhoPlaysAndHidesWhatIsDone) {
  auto& vip = *data().VipPrefs;
  vip.Level = 2;
  vip.SetLastRefreshTime();
  int next = tables().DB_Vip->GetVip(2)->Point;
  // The points are whole numbers, so a quarter of them may be rounded down. The progress is
  // compared with a little room for that.
  data().SetCurrency(EnumCurrency::Vip_Point, next / 4, true);
  go("levelmap");
  auto* top = &screen<TopPanelController>("Top_Panel");
  EXPECT_EQ(top->_tmpVipLevel->text, "VIP 2");
  EXPECT_TRUE(top->VipIcon->node().activeSelf());
  EXPECT_NEAR(top->_vipProgress->value, 0.25f, 0.01f);
  // No scene is loaded here: the progress has to follow the currency.
  data().SetCurrency(EnumCurrency::Vip_Point, next / 2, true);
  EXPECT_NEAR(top->_vipProgress->value, 0.5f, 0.01f);
  // The refresh time was set to today above, so the gift of this day counts as taken.
  EXPECT_FALSE(top->_btnGiftVIP->activeSelf());
  setUtcNow(utcNow().plusDays(1));
  wait(1.1f);
  EXPECT_TRUE(top->_btnGiftVIP->activeSelf()) << "midnight brings it, too";

  auto isSeen = [&](std::initializer_list<Node*> buttons, bool on) {
    for (Node* button : buttons) EXPECT_EQ(button->activeSelf(), on) << button->name;
  };
  isSeen({top->_firstPurchasePackage, top->_starterPackage, top->_btnGiftSocial}, true);
  data().FirstPurchasePrefs->IsReceived = data().StarterPackPrefs->IsBuyed = true;
  data().CommunityPrefs->FanpageJoined = true;
  // The data alone does not change the bar while it stands, so the three signals tell it to look
  // again.
  signal<FirstPurchaseSuccessSignal>().dispatch();
  signal<StarterPackagePurchaseSuccessSignal>().dispatch();
  signal<CommunityCompleteSignal>().dispatch();
  isSeen({top->_firstPurchasePackage, top->_starterPackage}, false);
  isSeen({top->_btnGiftSocial}, true);  // one visit is left
  data().CommunityPrefs->GroupJoined = true;
  go("levelmap");
  // The panel belongs to the scene, so the pointer has to be fetched again after the load before
  // anything is read through it.
  top = &screen<TopPanelController>("Top_Panel");
  isSeen({top->_firstPurchasePackage, top->_starterPackage, top->_btnGiftSocial}, false);
}

TEST_F(Home, TheRealmTakesThePlaceOfTheMapAndGivesItBack) {
  data().LoseNavigation = LoseNavigation::ValanRealm;
  go("levelmap");
  EXPECT_TRUE(screens().isPanelOpen("Valan_Realm_Panel"));
  // The wish is used up when the scene has followed it, or each later visit to the map would lead
  // to the realm again.
  EXPECT_EQ(data().LoseNavigation, LoseNavigation::None);
  EXPECT_FALSE(screen<BotPanelController>("Bot_Panel")._btnDifficult->activeSelf());
  auto& rift = screens().screen("Valan_Realm_Panel")->node().need("Rift");
  EXPECT_TRUE(rift.need("closed").activeSelf() && !rift.need("open").activeSelf());
  rift.need<Button>().click();
  wait(0.4f);
  // A rift that is still closed takes the click and opens no window.
  EXPECT_EQ(window(), "");
  EXPECT_NE(toast(), "") << "it says which stage opens it";
  screen<TopPanelController>("Top_Panel").OnButtonAdventureMode();
  wait(0.5f);
  EXPECT_FALSE(screens().isPanelOpen("Valan_Realm_Panel"));
  EXPECT_TRUE(screen<BotPanelController>("Bot_Panel")._btnDifficult->activeSelf());
}

TEST_F(Home, BattlesMaySendThePlayerOn) {
  data().LoseNavigation = LoseNavigation::Castle;
  go("levelmap");
  // Unlike the panel of the realm, the window is given some frames to be made before it is looked
  // for.
  wait(0.4f);
  EXPECT_TRUE(window() == "Castle_Window");
  EXPECT_EQ(data().LoseNavigation, LoseNavigation::None);
}

}  // namespace
