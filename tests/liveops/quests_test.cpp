// Quests, achievements and the battle pass, as players use them on the home scene.
#include "engine/globals/time.h"
#include "game/liveops/battle_pass_window.h"
#include "game/liveops/daily_reward_popup.h"
#include "game/liveops/mission_window.h"
#include "game/liveops/novice_gift_window.h"
#include "game/progression/achievement_controller.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/counters.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/new_day.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/shop/iap_controller.h"
#include "game/ui/notification_badge.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"

namespace {

struct Quests : Home {
  template <class T> T& open(std::string_view id) {
    signal<BotPanelSignal>().dispatch(id);
    return opened<T>();
  }
  bool isLit(const char* button) {
    wait(0.6f);  // they look around when the scene comes up
    return screen<ScreenController>("Bot_Panel").node().need(button).need<NotificationBadge>().IsActive();
  }
  PrefsV1::BattlePassPrefs& pass() { return *data().BattlePassPrefs; }
  // Makes sure that a reward popup is in front before going back, since otherwise back would close
  // the window under test. Six letters are compared because the names go on differently after
  // "Reward".
  void closeReward() {
    wait(0.4f);
    EXPECT_EQ(window().substr(0, 6), "Reward");
    back();
    wait(0.4f);
  }
};

// Follows quests from a lit dot to a dark one: the reward, the points, the chest that the points
// open, and nothing paid twice.
TEST_F(Quests, AQuestIsClaimedOnceAndItsPointsOpenChests) {
  auto& quests = DailyQuestController::Instance();
  // Far more than either quest asks for, so both are waiting to be claimed.
  quests.AddValue("Monster_Killed", 5000);
  quests.AddValue("Stage_Completed", 50);
  EXPECT_TRUE(isLit("Quests"));
  auto& panel = *open<MissionWindowController>("Mission_Window")._panelDailyQuest;
  EXPECT_EQ(data().DailyQuestPrefs->QuestPrefs[0].Status, 0);  // what waits comes first
  EXPECT_EQ(data().DailyQuestPrefs->QuestPrefs[1].Status, 0);

  int gold = owned(EnumCurrency::Gold);
  auto& first = panel._parentContent->child(0)->need<UIDailyQuestObject>();
  first.ButtonClaim();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 1500);
  first.ButtonClaim();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 1500);
  closeReward();
  EXPECT_TRUE(panel.pointsText->text.starts_with("10/"));
  // The list puts what waits on top, so after the first claim the other waiting quest is looked up
  // in the first place again.
  panel._parentContent->child(0)->need<UIDailyQuestObject>().ButtonClaim();
  closeReward();

  int energy = owned(EnumCurrency::Energy);
  auto& chest = *panel._bonusRewards[0];
  EXPECT_TRUE(chest._claim->activeSelf());
  // Two quests give points enough for the first chest but not for the second.
  EXPECT_FALSE(panel._bonusRewards[1]->_claim->activeSelf());
  chest.OnClick();
  chest.OnClick();
  EXPECT_EQ(owned(EnumCurrency::Energy), energy + 10);
  EXPECT_TRUE(chest._completed->activeSelf());
  closeReward();
  // Both quests and the chest are taken, so nothing is left to light the dot.
  EXPECT_FALSE(isLit("Quests"));
}

// The steps of an achievement are claimed in order, so a later step that is ready must not light
// the dot before the one in front of it is.
TEST_F(Quests, AnAchievementShowsItsNextStepAndOnlyWhatIsShownLightsTheDot) {
  auto& bow = data().AchievementPrefs->Get("Bow_Up")->AchievementNodePrefs;
  bow[1].Status = 0;  // the second step, while the first is not done
  signal<NotificationBadgeSignal>().dispatch("badge_achievement");
  EXPECT_FALSE(isLit("Achievements"));
  // Now the first step is done as well, and the dot may light.
  AchievementController::Instance().BowUp(2);
  EXPECT_TRUE(isLit("Achievements"));

  // Both windows show the same achievements. The first takes step one, the second takes step two,
  // which was marked as done above.
  for (auto* id : {"Mission_Window", "Achievement_Window"}) {
    SCOPED_TRACE(id);
    signal<BotPanelSignal>().dispatch(id);
    wait(0.8f);
    auto* cell = screens().currentWindow()->node().getInChildren<UIAchievementItem>();
    ASSERT_TRUE(cell);
    std::string name = cell->_tmpName->text;
    int gems = owned(EnumCurrency::Gem);
    cell->ButtonClaim();
    EXPECT_GT(owned(EnumCurrency::Gem), gems);
    // The cell moves on to the next step in place, without the window being opened again.
    EXPECT_NE(cell->_tmpName->text, name);
    closeReward();
    back();
    wait(0.4f);
  }
  EXPECT_FALSE(isLit("Achievements"));
  // The third step is not reached, so the claim is answered with a toast.
  open<ScreenController>("Achievement_Window").node().getInChildren<UIAchievementItem>()->ButtonClaim();
  EXPECT_EQ(toast(), translate("Notification/quest_not_complete"));
}

// The scene has to notice midnight by itself, with windows open: what belongs to a day starts
// anew, what belongs to the season stays until its seventh midnight.
TEST_F(Quests, MidnightBringsNewQuestsWhileTheSceneIsOpen) {
  setUtcNow(DateTime::of(2030, 1, 7, 23, 59, 50));
  go("levelmap");  // the days since then begin here
  pass().SetLastRefreshTime();
  // Marks of the season that have to last through the first midnight and be gone after the
  // seventh.
  pass().Exp = 500;
  pass().Locked = 0;
  data().DungeonGoldPrefs->Counter = 2;
  // Dates the two plays to today, so that it is midnight which clears them.
  data().DungeonGoldPrefs->SetLastPlayTime();
  DailyQuestController::Instance().AddValue("Monster_Killed", 5000);
  BattlePassController::Instance().ClearStage(100);
  auto& window = open<MissionWindowController>("Mission_Window");
  auto& first = window._panelDailyQuest->_parentContent->child(0)->need<UIDailyQuestObject>();
  first.ButtonClaim();
  closeReward();

  wait(12);
  // -1 stands for a quest not yet reached, 0 for one that waits to be claimed.
  for (auto& quest : data().DailyQuestPrefs->QuestPrefs) EXPECT_EQ(quest.Status, -1);
  EXPECT_TRUE(window._panelDailyQuest->pointsText->text.starts_with("0/"));
  EXPECT_NE(window._panelDailyQuest->_tmpTimer->text.find("23:59:5"), std::string::npos);
  EXPECT_EQ(pass().DailyQuestPrefses[0].Value, 0);
  EXPECT_EQ(data().DungeonGoldPrefs->Counter, 0);
  EXPECT_EQ(pass().Exp, 500);  // the season goes on

  // Its seventh midnight ends it, with the window open.
  back();
  auto& passWindow = open<BattlePassWindowController>("Battle_Pass_Window");
  int season = pass().Week;
  // The season began on the 7th, so its midnights are those that open the 8th to the 14th. Two
  // seconds before the last of them it must still run.
  setUtcNow(DateTime::of(2030, 1, 13, 23, 59, 58));
  wait(1.1f);
  EXPECT_EQ(pass().Week, season);
  wait(2.5f);
  // Week switches between 0 and 1, so the other season is 1 - season.
  EXPECT_EQ(pass().Week, 1 - season);
  EXPECT_EQ(pass().Exp, 0);
  EXPECT_EQ(pass().Locked, 1);
  // Level 1 is reached with no experience at all, so its free reward waits as soon as the season
  // begins.
  EXPECT_EQ(pass().RewardPrefses[0].NormalStatus, 0);
  EXPECT_TRUE(passWindow.rewardPanel->premiumKey->activeSelf());
  EXPECT_NE(passWindow.rewardPanel->countdown->text.find("6d:23:59:5"), std::string::npos);
}

// The date changes during a battle, with no home scene to renew the day. The win before midnight
// has to be dropped and the one after it kept, so the counters show 1 and not 2 or 0.
TEST_F(Quests, WhatIsDoneInBattlesPastMidnightCountsForTheNewDay) {
  setUtcNow(DateTime::of(2030, 1, 7, 23, 59, 50));
  go("levelmap");
  go("game");
  signal<StageWonSignal>().dispatch(0);
  setUtcNow(DateTime::of(2030, 1, 8, 0, 0, 10));
  signal<StageWonSignal>().dispatch(0);
  go("levelmap");
  EXPECT_EQ(findBy(data().DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, "Stage_Completed")->Value, 1);
  EXPECT_EQ(pass().DailyQuestPrefses[0].Value, 1);
}

// Experience from a quest raises the level, a level opens its reward, and premium rewards need the
// pass as well. Indexes start at 0, so index 1 is level 2.
TEST_F(Quests, ThePassPaysForQuestsLevelsAndPremium) {
  BattlePassController::Instance().ClearStage(100);
  auto& window = open<BattlePassWindowController>("Battle_Pass_Window");
  window.tabView->SetIndex(1);
  window.dailyPanel->questParent->child(0)->need<BattlePassQuestItem>().OnButtonClaim();
  EXPECT_EQ(pass().Exp, 80);
  EXPECT_FALSE(claimPassQuest(PassQuests::Daily, 0));
  EXPECT_EQ(window.levelText->text, "Level 2");
  EXPECT_EQ(pass().RewardPrefses[1].NormalStatus, 0);

  // Levels 1 and 2 wait on the free track.
  int gold = owned(EnumCurrency::Gold);
  window.tabView->SetIndex(0);
  wait(0.1f);
  auto* cell = window.rewardPanel->scrollView->itemList->getInChildren<UICurrencyBattlePassItem>();
  cell->OnClick();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 1000);
  EXPECT_TRUE(cell->complete->activeSelf());
  closeReward();
  // Three refusals: taken already, pass not bought, and level 3 not reached.
  EXPECT_FALSE(claimPassReward(PassTrack::Normal, 0));
  EXPECT_FALSE(claimPassReward(PassTrack::Premium, 0));
  EXPECT_FALSE(claimPassReward(PassTrack::Normal, 2));

  // A locked quest waits for the pass with levels; the pass opens what was reached before.
  pass().DailyQuestPrefses[3].Status = 0;
  // The quest is done, but it still needs the dearer pass, and the plain one bought next does not
  // open it.
  EXPECT_FALSE(claimPassQuest(PassQuests::Daily, 3));
  App::Iap->EventSuccess("Battle Pass Pack 1");
  // Buying opens the premium rewards of levels reached before; level 3 stays closed at -1.
  EXPECT_EQ(pass().RewardPrefses[1].PremiumStatus, 0);
  EXPECT_EQ(pass().RewardPrefses[2].PremiumStatus, -1);
  EXPECT_FALSE(window.rewardPanel->premiumKey->activeSelf());
  EXPECT_TRUE(window.rewardPanel->upgradeButton->activeSelf());  // to the pass with levels
  // Puts the experience at the end of the track for two checks and keeps the old value, which is
  // set back before the claims go on.
  int exp = std::exchange(pass().Exp, 5400);                     // the last level
  EXPECT_FALSE(isPassPlusOfUse()) << "it would bring nothing";
  pass().Locked = 1;
  EXPECT_FALSE(isPassPlusOfUse()) << "nor more than the plain one";
  pass().Locked = 0;
  pass().Exp = exp;
  EXPECT_TRUE(claimPassReward(PassTrack::Premium, 0));
  // 1000 from the free track above and 8000 from the premium one.
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 9000);
  App::Iap->EventSuccess("Battle Pass Pack 2");
  EXPECT_FALSE(window.rewardPanel->upgradeButton->activeSelf());
  EXPECT_TRUE(claimPassQuest(PassQuests::Daily, 3));
}

// The offers stay open under the notice while the purchase comes in, and must then show the thanks
// in place of the button of the second pass.
TEST_F(Quests, WhoBuysTheDearerPassIsThankedForThatOne) {
  open<BattlePassWindowController>("Battle_Pass_Window").rewardPanel->OnButtonShop();
  auto& offers = opened<BattlePassPurchasePopupController>();
  wait(0.5f);
  App::Iap->EventSuccess("Battle Pass Pack 2");
  wait(0.5f);
  back();  // from the notice
  wait(0.5f);
  EXPECT_EQ(window(), "Battle_Pass_Purchase_Popup");
  EXPECT_TRUE(offers.Thanks2->active());
  EXPECT_FALSE(offers.buyButton2->active());
}

TEST_F(Quests, LevelsOfThePassCanBeBought) {
  pass().Exp = 750;  // level 11
  auto& window = open<BattlePassWindowController>("Battle_Pass_Window");
  window.OnButtonPurchase();
  auto& popup = opened<BattlePassPurchaseLevelPopupController>();
  // One level is the least that can be chosen.
  popup.amount->less();
  EXPECT_EQ(popup.amount->chosen(), 1);
  popup.amount->more();
  popup.amount->more();
  EXPECT_EQ(popup.rewardParent->childCount(), 3u);
  // A level costs 500 gems, so three cost 1500; with 1499 neither gems nor experience may change.
  own(EnumCurrency::Gem, 1499);
  popup.ButtonBuy();
  EXPECT_EQ(toast(), translate("Notification/gem_not_enough"));
  EXPECT_EQ(pass().Exp, 750);
  own(EnumCurrency::Gem, 1600);
  popup.ButtonBuy();
  EXPECT_EQ(owned(EnumCurrency::Gem), 100);
  EXPECT_EQ(window.levelText->text, "Level 14");
  // Index 13 is level 14, the last one bought, and index 14 has to stay closed.
  EXPECT_EQ(pass().RewardPrefses[13].NormalStatus, 0);
  EXPECT_EQ(pass().RewardPrefses[14].NormalStatus, -1);

  wait(0.5f);
  // Each of these popups sells for the running season, so all have to close when a new one begins
  // and leave the pass window in front.
  for (auto* front : {"Battle_Pass_Buy_Level_Popup", "Battle_Pass_Purchase_Popup", "Practice_Store_Popup"}) {
    // The thirteenth letter is B in "Battle_Pass_Buy_Level_Popup" alone. Both other popups start
    // from the shop button, and the one beginning with P needs a purchase on top.
    front[12] == 'B' ? window.OnButtonPurchase() : window.rewardPanel->OnButtonShop();
    wait(0.8f);
    if (front[0] == 'P') App::Iap->Purchase("Battle Pass Pack 1");
    wait(0.8f);
    // The local window hides the method of the same name, hence this.
    EXPECT_EQ(this->window(), front);
    // Seven days always reach a new season, so every round ends one.
    setUtcNow(utcNow().plusDays(7));
    wait(1.5f);
    EXPECT_EQ(this->window(), "Battle_Pass_Window") << "in a new season it would sell other rewards";
  }
}

// Claims by button, by double reward and by direct call, across a midnight with the popup open and
// then through a whole month.
TEST_F(Quests, EachDayOfTheCalendarIsGivenOnce) {
  setUtcNow(DateTime::of(2030, 1, 1, 23, 59, 55));
  data().DailyLoginPrefs->Reset();
  auto& calendar = *data().DailyLoginPrefs;
  auto& popup = open<DailyRewardPopupController>("Daily_Reward_Popup");
  int gold = owned(EnumCurrency::Gold);
  popup.ButtonClaim();
  auto& confirm = opened<DailyRewardConfirmPopupController>();
  EXPECT_FALSE(confirm.noThanksButton->activeSelf());  // at first it offers twice as much
  wait(2);
  EXPECT_TRUE(confirm.noThanksButton->activeSelf());
  confirm.ButtonClaim();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 2000);
  EXPECT_FALSE(claimLoginDay(2));
  closeReward();
  EXPECT_EQ(calendar.LastDayReceiveNumber, 1);
  // Claiming also counts for the pass.
  EXPECT_EQ(pass().DailyQuestPrefses[6].Value, 1);

  wait(4);  // midnight
  EXPECT_TRUE(calendar.GetLastDay().IsUnlock);
  EXPECT_FALSE(popup.countdown->node().activeSelf());
  int scrolls = owned(EnumCurrency::Normal_Summon_Scroll);
  popup.ButtonClaim();
  opened<DailyRewardConfirmPopupController>().ButtonClaimX2();
  wait(6);
  // Three scrolls, doubled.
  EXPECT_EQ(owned(EnumCurrency::Normal_Summon_Scroll), scrolls + 6) << "twice as much for a short break";

  // A month, day by day; then it begins again.
  for (int day = 3; day <= 29; day++) {
    setUtcNow(utcNow().plusDays(1));
    // The clock jumps without a frame in between, so the day is renewed by hand here.
    renewDay(data());
    ASSERT_TRUE(claimLoginDay(1)) << day;
    ASSERT_FALSE(claimLoginDay(1)) << day;
  }
  EXPECT_TRUE(calendar.FirstMonthCompleted);
  // Days 1 and 2 were claimed above and the loop adds 3 to 29. The calendar has 28 days, so the
  // 29th claim is number 1 of the next round.
  EXPECT_EQ(calendar.LastDayReceiveNumber, 1);
}

// Lives through thirty days, in turn with the game left open and with a save and a load between.
// Either way each day must bring its quests, its calendar gift and its share of the season.
TEST_F(Quests, AMonthLosesNoDayWhetherTheGameStaysOpenOrNot) {
  setUtcNow(DateTime::of(2030, 3, 1, 22, 0, 0));
  go("levelmap");  // here the quests, the season and the calendar begin
  pass().Refresh();
  // Starts from a known season, so that the day alone tells which one is expected.
  pass().Week = 0;
  data().DailyLoginPrefs->Reset();
  data().DailyLoginPrefs->UnlockNewDay();
  for (int day = 0; day < 30; day++) {
    SCOPED_TRACE(day);
    if (day > 0) {
      bool staysOpen = day % 2 == 1;
      // Saved before the clock moves, so the save carries the old day and loading has to find out
      // that a new one has come.
      if (!staysOpen) data().Save();
      setUtcNow(utcNow().plusDays(1));
      if (!staysOpen) {
        data().Load();
        go("levelmap");
      }
      wait(1.1f);
    }
    // Seasons last seven days: day 13 gives 13 / 7 % 2 = 1, and day 14 is back at 0.
    EXPECT_EQ(pass().Week, day / 7 % 2);
    // One quest of 80 was claimed on each earlier day of this season: on day 9 that makes 2 * 80 =
    // 160.
    EXPECT_EQ(pass().Exp, day % 7 * 80);
    EXPECT_EQ(data().DailyQuestPrefs->SumPoints(), 0);
    ASSERT_TRUE(claimLoginDay(1));
    EXPECT_FALSE(claimLoginDay(1));

    DailyQuestController::Instance().AddValue("Stage_Completed", 50);
    BattlePassController::Instance().ClearStage(50);
    ASSERT_TRUE(claimPassQuest(PassQuests::Daily, 0));
    signal<BotPanelSignal>().dispatch("Mission_Window");
    wait(0.8f);
    auto& panel = *screen<MissionWindowController>("Mission_Window")._panelDailyQuest;
    int gems = owned(EnumCurrency::Gem);
    panel._parentContent->child(0)->need<UIDailyQuestObject>().ButtonClaim();
    EXPECT_EQ(owned(EnumCurrency::Gem), gems + 8);
    EXPECT_TRUE(panel._bonusRewards[0]->_claim->activeSelf());
    screens().closeAllWindows(false);
  }
}

// The next gift opens a full day after the last was taken, not at midnight, and the icon counts
// down to it.
TEST_F(Quests, GiftsForNewcomersOpenADayAfterTheLastOne) {
  auto& gifts = *data().NoviceGiftPrefs;
  EXPECT_FALSE(find<UINoviceGiftIcon>().node().activeSelf());
  gifts.Hidden = false;
  // The icon decides whether to show itself when the scene is loaded.
  go("levelmap");
  auto& icon = find<UINoviceGiftIcon>();
  EXPECT_TRUE(icon.node().activeSelf());
  auto& window = open<NoviceGiftWindowController>("Novice_Gift_Window");
  int gold = owned(EnumCurrency::Gold);
  // The second day cannot be taken before the first.
  window.dayCells[1]->OnBtnClaim();
  // The reward and the button below it both claim the day, and together they have to pay once.
  window.dayCells[0]->rewardParent->getInChildren<UINoviceCurrencyItem>()->OnClick();
  window.dayCells[0]->OnBtnClaim();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold + 3000);
  EXPECT_NE(icon.label->text.find("23:59:5"), std::string::npos);
  // A day has 86400 seconds, so this stops ten short of it. The claim after 1.1 more seconds is
  // still refused, and the ten after that carry it past the full day.
  setUtcNow(utcNow().plusSeconds(86'390));
  wait(1.1f);
  EXPECT_FALSE(claimNoviceDay(1));
  wait(10);
  EXPECT_TRUE(claimNoviceDay(1));
}

}  // namespace
