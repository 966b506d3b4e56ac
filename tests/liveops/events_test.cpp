// Gifts and events of the home scene: the wheel, codes, the pre-order, and the summon event without and with a server's
// word.
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "game/home/top_panel.h"
#include "game/liveops/free_rewards.h"
#include "game/liveops/lucky_wheel.h"
#include "game/liveops/rova_preorder.h"
#include "game/liveops/summon_event.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/save/records/shop_prefs.h"
#include "game/save/records/summon_prefs.h"
#include "game/services/ads.h"
#include "game/shop/shop_window.h"
#include "game/tables/dataconnector.h"
#include "game/wallet/wallet_counters.h"
#include "tests/home/home.h"
#include <filesystem>
#include <unistd.h>

namespace {

// Opens windows from an empty screen: unlike a plain dispatch, open first closes whatever an
// earlier step left.
struct Events : Home {
  template <class T> T& open(std::string_view id) {
    screens().closeAllWindows(false);
    signal<BotPanelSignal>().dispatch(id);
    return opened<T>();
  }
  // Equipment and fragments are not held in the wallet, so such a slot gives -1 and the caller
  // skips its amount.
  int wealth(int slot) {  // what a slot pays, counted in the wallet
    auto& line = *tables().DB_Lucky_Wheel->Get(slot)->Reward_Model;
    return line.CurrencyTag == EnumCurrency::Equipment || line.CurrencyTag == EnumCurrency::Fragment
               ? -1
               : owned(line.CurrencyTag);
  }
};

// Forty turns, ended in two ways by turns. Whatever the player does with the window, the prize is
// paid once and the reward popup follows.
TEST_F(Events, TheWheelStopsAtWhatItPaysAndPaysWhateverCloses) {
  own(EnumCurrency::Lucky_Wheel_Ticket, 60);
  std::vector<int> before(8);
  for (int turn = 0; turn < 40; turn++) {
    auto& wheel = open<LuckyWheelPopupController>("Lucky_Wheel_Popup");
    // The slot is not known before the spin, so the wealth of all eight is noted first.
    for (int i = 0; i < 8; i++) before[std::size_t(i)] = wealth(i);
    wheel.ButtonSpin();
    // The second press falls into the running spin and must cost nothing: 60 tickets less 40 turns
    // leave the 20 checked below.
    wheel.ButtonSpin();
    int slot = wheel.slot();
    auto& line = *tables().DB_Lucky_Wheel->Get(slot)->Reward_Model;
    // The prize is in the wallet as soon as the spin starts. Closing the window in mid-spin can
    // therefore lose the show, but not the reward.
    if (int had = before[std::size_t(slot)]; had >= 0) EXPECT_EQ(wealth(slot), had + line.Amount);
    if (turn % 2) screens().closeCurrentWindow(false);  // in mid-spin
    else {
      // A press on close is refused while the wheel turns, so the spin runs on to its end and the
      // angle can be measured.
      wheel.OnClickClose();  // not now
      wait(4.2f);
      // fmod keeps the sign of its argument, so ten full turns are added to keep it positive. A
      // rotation of -1170 gives 1170 + 3600 = 4770, which leaves 90 degrees, the place of slot 2.
      float shown = std::fmod(-wheel.wheel->rotation + 3600, 360.f), wanted = float(slot * 45);
      // remainder measures the short way round: 355 shown for slot 0 is 5 degrees off, not 355.
      // The limit of 17 stays under half a slot, 22.5, so a neighbour cannot pass for the right
      // one.
      EXPECT_LE(std::abs(std::remainder(shown - wanted, 360.f)), 17) << slot;
      wait(1.2f);
    }
    wait(0.5f);
    EXPECT_EQ(window(), "Reward_X1_Popup");
    // Both ways out must give the curtain over the wallet back, or its count would grow turn by
    // turn.
    EXPECT_EQ(WalletCurtain::count(), 0);
  }
  EXPECT_EQ(owned(EnumCurrency::Lucky_Wheel_Ticket), 20);
  EXPECT_EQ(data().BattlePassPrefs->DailyQuestPrefses[5].Status, 0) << "the quest of the pass is done";
  auto& wheel = open<LuckyWheelPopupController>("Lucky_Wheel_Popup");
  // One ticket short of ten, so the big spin must not start.
  own(EnumCurrency::Lucky_Wheel_Ticket, 9);
  wheel.ButtonSpinX10();
  EXPECT_FALSE(wheel.isSpinning());
}

// The allowance belongs to a place and a day: five breaks at the wheel, then none until tomorrow,
// while other places stay open.
TEST_F(Events, EachPlaceRewardsAFewBreaksADay) {
  own(EnumCurrency::Lucky_Wheel_Ticket, 0);
  auto& wheel = open<LuckyWheelPopupController>("Lucky_Wheel_Popup");
  for (int i = 0; i < 5; i++) {
    wheel.ButtonWatchAds();
    wait(6);
  }
  // The sixth press pays no ticket, opens nothing and answers with a toast.
  wheel.ButtonWatchAds();
  wait(0.5f);
  EXPECT_EQ(owned(EnumCurrency::Lucky_Wheel_Ticket), 5);
  EXPECT_EQ(window(), "Lucky_Wheel_Popup");
  EXPECT_EQ(toast(), translate("Notification/show_reward_ad_failed"));
  EXPECT_TRUE(App::IronSource->IsRewardedAdReady(Placement::ADVENTURE_VICTORY));
  // A new visit to the scene must not hand out a fresh allowance; the next day does.
  go("levelmap");
  EXPECT_FALSE(App::IronSource->IsRewardedAdReady(Placement::SPIN_FREE));
  setUtcNow(utcNow().plusDays(1));
  EXPECT_TRUE(App::IronSource->IsRewardedAdReady(Placement::SPIN_FREE));
}

TEST_F(Events, EachFreeGiftIsGivenOnce) {
  auto& free = open<FreeRewardPopupController>("Free_Reward_Popup");
  int before = owned(EnumCurrency::Gem);
  for (int i = 0; i < 7; i++) {
    free.OnButtonAds();
    wait(6);
    // Closes the reward in front, if there is one. Without the check, back would shut the gift
    // window itself when a press brought no popup.
    if (window() != "Free_Reward_Popup") back();
    wait(0.5f);
  }
  // The sum over all seven presses, so a gem gift paid twice would show here.
  EXPECT_EQ(owned(EnumCurrency::Gem), before + 20);
  auto& film = open<PopupVideoRova>("PopupVideoRova");
  before = owned(EnumCurrency::Gem);
  film.ButtonReceiveGem();
  film.ButtonReceiveGem();
  EXPECT_EQ(owned(EnumCurrency::Gem), before + 20);
}

// A break can begin on one day and end on the next. The payment follows the step that was shown at
// the press, while the watch is booked on the day it ended.
TEST_F(Events, ABreakThatLastsPastMidnightPaysWhatItsButtonPromised) {
  auto& day = data();
  // The scene is loaded again after the clock is set, so that it starts on the date under test.
  auto stopShortOfMidnight = [&](int date) {
    setUtcNow(DateTime::of(2027, 1, date, 23, 59, 50));
    go("levelmap");
  };
  stopShortOfMidnight(1);
  auto& free = open<FreeRewardPopupController>("Free_Reward_Popup");
  day.AdsGiftPrefs->Counter = 3;
  // Without a fresh date the counter of 3 would pass for another day's and begin anew.
  day.AdsGiftPrefs->SetLastWatchTime();
  free.propertiesSet();
  EXPECT_TRUE(free.adsRewardText->text.ends_with("x10"));
  int gems = owned(EnumCurrency::Gem);
  // The clock runs along with the waits: from 23:59:50 these six seconds lead to about 23:59:56,
  // and the six of the break then cross midnight.
  wait(6);
  free.OnButtonAds();
  wait(6);
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 10);
  // The first of the new day, not the fourth of the old one.
  EXPECT_EQ(day.AdsGiftPrefs->Counter, 1) << "it ended on the new day";

  stopShortOfMidnight(2);
  signal<ShopWindowSignal>().dispatch({4});
  auto& shop = opened<ShopWindowController>();
  day.AdsShopPrefs->Counter = 4;
  // As with the gift above, the date makes the counter of 4 count as today's.
  day.AdsShopPrefs->LastWatchTimeBinary = utcNow().binaryText();
  shop.SetItemAdsUI();
  EXPECT_EQ(shop.adsAmount->text, "12");
  gems = owned(EnumCurrency::Gem);
  wait(6);
  shop.ButtonPackAds();
  wait(6);
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 12);
  EXPECT_EQ(day.AdsShopPrefs->Counter, 1);
}

// Reads the text of a code into reward lines. Brackets, blanks and the place of commas may vary,
// but a single line that makes no sense rejects the whole text.
TEST_F(Events, ACodeGivesAllOfItOrNothing) {
  auto lines = readCodeRewards("[Gem;100], [Equipment;2;Weapon_1_1],[Hero;1;Kai;Epic],[Fragment;50;Kai;Rare]");
  ASSERT_EQ(lines.size(), 4u);
  EXPECT_EQ(lines[1]->ToEquipment()->ItemId, "Weapon_1_1");
  EXPECT_EQ(lines[3]->ToFragment()->RarityType, RarityType::Rare);
  // Several rewards may share one pair of brackets, and a single one needs none at all, as the
  // next check shows.
  EXPECT_EQ(readCodeRewards("[Gem;100,Gold;5000000]").at(1)->Amount, 5000000);
  EXPECT_EQ(readCodeRewards("Special_Ticket;5").at(0)->ToSpecialTicket()->Amount, 5);
  // Zero, negative and missing amounts fail, as do unknown names. "[Gem;5],[Hero;1;Nobody;Epic]"
  // fails too although its first half is good, so no part of it is handed out.
  for (const char* bad : {"", "<html>{", "[Gem;0]", "[Gem;-5]", "[Gem]", "[Nothing;5]", "[Gem;5],[Hero;1;Nobody;Epic]",
                          "[Equipment;1;Spoon]", "[Fragment;5;Kai;Shiny]", "[Prophecy_Card;5]", "1"})
    EXPECT_ANY_THROW(readCodeRewards(bad)) << bad;
}

// Two windows offer the same visits and share the record of what was paid.
TEST_F(Events, VisitsPayOnceWhereverTheyBeginAndThenLeaveTheBar) {
  auto& bar = screen<TopPanelController>("Top_Panel");
  int gems = owned(EnumCurrency::Gem);
  bar.OnButtonGiftSocial();
  auto& visits = opened<CommunityRewardPopupController>();
  visits.OnBtnFanpage();
  visits.OnBtnFanpage();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 100);
  // The visit to the group is still open, so the button stays in the bar.
  EXPECT_TRUE(bar._btnGiftSocial->activeSelf());
  auto& free = open<FreeRewardPopupController>("Free_Reward_Popup");
  // Already paid through the other window, so the same visit brings nothing here.
  free.OnBtnFanpage();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 100);
  free.OnBtnGroup();
  EXPECT_GT(owned(EnumCurrency::Gem), gems + 100);
  EXPECT_FALSE(bar._btnGiftSocial->activeSelf());
}

// The hero needs two things: all tiers taken and a piece of gear chosen. A claim with either one
// lacking must leave the bag as it was.
TEST_F(Events, RovaComesWhenAllGiftsAreTakenOnce) {
  auto& popup = open<RovaPreorderPopupController>("Rova_Preoder_Popup");
  int gems = owned(EnumCurrency::Gem), heroes = data().HeroBagPrefs->Count();
  popup.tiers[0]->OnBtnBuy();
  popup.tiers[0]->OnBtnBuy();
  EXPECT_EQ(owned(EnumCurrency::Gem), gems + 100);
  // Too early, as just one tier is taken; the count of heroes below covers this claim and the
  // next.
  popup.OnBtnClaim();
  for (auto& tier : data().RovaPreorderPrefs->TierPrefses) tier.Purchased = 1;
  popup.OnBtnClaim();  // no gear chosen yet
  EXPECT_EQ(data().HeroBagPrefs->Count(), heroes);
  screens().closeAllWindows(false);
  signal<RovaPreorderPopupSignal>().dispatch();
  wait(0.5f);
  popup.OnBtnSelectEquipment();
  opened<RovaPreorderEquipmentPopupController>().OnBtnConfirm();
  // The second claim must not bring a second hero.
  popup.OnBtnClaim();
  popup.OnBtnClaim();
  EXPECT_EQ(data().HeroBagPrefs->Count(), heroes + 1);
  EXPECT_TRUE(data().HeroBagPrefs->Contains("Rova"));
}

// Walks through a change of guests as a server would announce it: a hero new to the game stays out
// of the common summons during her event and joins them when it ends.
TEST_F(Events, ANewGuestAnswersEverywhereOnceHerEventIsOver) {
  auto answers = [&](std::string_view hero) {
    auto rows = data().HeroSummonsPrefs->summonable(true);
    return std::any_of(rows.begin(), rows.end(), [&](auto* row) { return row->Name == hero; });
  };
  auto& online = *data().EventSummonOnline;
  online = {};  // whoever is there today
  // Stands in for the server's answer: an open event that closes in a day, received at this very
  // moment.
  auto announce = [&](const char* hero) {
    online.isOpen = "1";
    online.heroName = hero;
    online.closeTime = utcNow().plusDays(1).write();
    online.TimeNow = online.Received = utcNow();
    beginSummonEvent(hero);
  };
  EXPECT_TRUE(answers("Luci"));
  EXPECT_FALSE(answers("Katti"));
  announce("Luci");
  EXPECT_TRUE(answers("Luci")) << "whoever is known already stays";
  announce("Katti");  // the next one
  EXPECT_FALSE(answers("Katti"));
  data().EventSummonPrefs->TicketPrefs.Value = 10;
  signal<EventSummonWinowSignal>().dispatch();
  auto& event = opened<EventSummonWinowController>();
  event.OnTabChanged(2);
  int heroes = data().HeroBagPrefs->Count();
  // Ten tickets pay for one press; the second finds none and must change neither the bag nor the
  // count.
  event.machinePanel->OnBtnTicket10();
  event.machinePanel->OnBtnTicket10();
  EXPECT_EQ(data().HeroBagPrefs->Count(), heroes + 10);
  EXPECT_EQ(data().EventSummonPrefs->SummonCount, 10);
  // The save is written a little later than the deed, so its text is read after the wait.
  wait(1.1f);
  EXPECT_NE(preferences().text("Save-1").find("\"SummonCount\":10,"), std::string::npos);
  endSummonEvent("Katti");
  online.isOpen = "0";
  EXPECT_TRUE(answers("Katti"));
  EXPECT_EQ(data().EventSummonPrefs->SummonCount, 0);
  // The time is over by one second while the machine is still on screen. The button has to look at
  // the time again and refuse, without taking gems.
  online.closeTime = utcNow().plusSeconds(-1).write();  // its window is still open
  own(EnumCurrency::Gem, 2000);
  event.machinePanel->OnBtnGem1();
  EXPECT_EQ(owned(EnumCurrency::Gem), 2000);
  EXPECT_EQ(toast(), translate("Notification/event_ended"));
  // The picture of a ticket is part of a text. It is remembered here and compared after a visit to
  // the shop, which shows pictures of its own.
  auto& icon = *event.node().getInChildren<UITicketComm>()->_tmpIcon;
  std::string katti = icon.text;
  screens().closeWindow("Summon_Reward_Popup", false);
  signal<ShopWindowSignal>().dispatch({1});
  wait(0.8f);
  back();
  wait(0.5f);
  EXPECT_EQ(icon.text, katti) << "her tickets keep their picture";
}

// Follows one visit from the first claimed quest to the last bonus; each claim is pressed twice
// and has to pay once.
TEST_F(Events, AGuestComesForTicketsThatHerQuestsPayOnce) {
  setUtcNow(DateTime::of(2027, 3, 2, 10));
  go("levelmap");
  signal<EventSummonWinowSignal>().dispatch();
  auto& event = opened<EventSummonWinowController>();
  auto& quest = data().EventSummonPrefs->QuestPrefses.at(0);
  quest.Status = 0;  // it can be claimed
  event.OnTabChanged(1);
  auto& line = *event.questPanel->questParent->child(0)->get<UIEventSummonQuestItem>();
  line.OnButtonClaim();
  line.OnButtonClaim();
  // The reference belongs to tickets alone; paid and heroes are plain copies. tickets therefore
  // follows the save as summons spend it, while paid keeps the sum after the claim.
  int &tickets = data().EventSummonPrefs->TicketPrefs.Value, paid = tickets, heroes = data().HeroBagPrefs->Count();
  EXPECT_EQ(paid, tables().DB_Event_Summon_Quest->GetModel(quest.Id)->Reward->Amount);
  wait(1);
  back();
  wait(0.5f);
  event.OnTabChanged(2);
  event.machinePanel->OnBtnTicket1();
  EXPECT_EQ(tickets, paid - 1);
  EXPECT_EQ(data().HeroBagPrefs->Count(), heroes + 1);

  wait(1);
  back();
  wait(0.5f);
  // A single summon costs 200 gems, which leaves 50 of the 250.
  own(EnumCurrency::Gem, 250);
  event.machinePanel->OnBtnGem1();
  EXPECT_EQ(owned(EnumCurrency::Gem), 50);
  EXPECT_EQ(data().HeroBagPrefs->Count(), heroes + 2);

  // The last quest and many summons bring fragments, once.
  data().EventSummonPrefs->QuestPrefses.back().Status = 0;
  for (int taps = 0; taps < 2; taps++) event.questPanel->OnBtnLastQuest();
  EXPECT_EQ(data().GetFragmentValue("Special", RarityType::Epic), 25);
  // Setting the count directly stands for fifty summons; the panel must be refreshed to learn that
  // its bonuses are reached.
  data().EventSummonPrefs->SummonCount = 50;
  event.machinePanel->propertiesSet();
  for (auto& bonus : event.machinePanel->bonusItems)
    for (int taps = 0; taps < 2; taps++) bonus->OnClick();
  EXPECT_EQ(data().GetFragmentValue("Empty", RarityType::Epic), 10);
  // 25 from the last quest and 25 from the bonuses.
  EXPECT_EQ(data().GetFragmentValue("Special", RarityType::Epic), 50);
  EXPECT_EQ(data().GetFragmentValue("Katti", RarityType::Epic), 50);
}

// With no server the calendar alone decides. Katti is there from the 2nd of March until the 15th
// begins, a day passes without a guest, and Luci comes on the 16th.
TEST_F(Events, WithoutAServerAGuestComesGoesAndMakesRoomForTheNext) {
  auto& icon = *screen<TopPanelController>("Top_Panel").node().getInChildren<UISummonEventIcon>();
  // Sets the clock one second before the day and lets the scene run across midnight, so the change
  // happens under the player's eyes. The record is looked up anew on each call.
  auto goTo = [&](DateTime day) {
    setUtcNow(day.plusSeconds(-1));
    wait(1.5f);
    return &*data().HeroSummonsPrefs->GetHeroSummonPrefs("Katti");
  };
  EXPECT_EQ(goTo(DateTime::of(2027, 3, 2))->Status, 0);
  icon.OnClickEvent();
  auto& event = opened<EventSummonWinowController>();
  EXPECT_EQ(data().EventSummonPrefs->Week, "Katti");
  event.OnBtnBack();
  // A mark that has to be gone once the event is over.
  data().EventSummonPrefs->SummonCount = 10;
  EXPECT_EQ(goTo(DateTime::of(2027, 3, 14))->Status, 0);
  EXPECT_EQ(goTo(DateTime::of(2027, 3, 15))->Status, 1);
  EXPECT_EQ(data().EventSummonPrefs->SummonCount, 0);
  icon.OnClickEvent();
  wait(0.5f);
  EXPECT_EQ(toast(), translate("Notification/event_ended"));
  goTo(DateTime::of(2027, 3, 16));
  icon.OnClickEvent();
  opened<EventSummonWinowController>();
  EXPECT_EQ(data().EventSummonPrefs->Week, "Luci");
  data().EventSummonPrefs->SummonCount = 10;
  // The told end falls on the 17th, and the clock then goes past it to the 20th. Her count must
  // last, because the event itself still runs.
  data().EventSummonOnline->closeTime = utcNow().plusDays(1).write();
  goTo(DateTime::of(2027, 3, 20));
  EXPECT_EQ(data().EventSummonPrefs->SummonCount, 10) << "her event goes on longer than was told first";
  wait(1);
  auto& online = *data().EventSummonOnline;
  online.isOpen = "0";
  // The start lies three seconds ahead: after 1.5 seconds the event must still be closed, after
  // 4.5 it must be open.
  online.startTime = utcNow().plusSeconds(3).write();
  wait(1.5f);
  EXPECT_EQ(online.isOpen, "0");
  wait(3);
  EXPECT_EQ(online.isOpen, "1") << "has begun while the player looked on";
  goTo(DateTime::of(2027, 3, 30));
  wait(1.5f);
  EXPECT_EQ(screens().currentWindow(), nullptr) << "the window of a guest shows what is the next one's";

  // Makes the save look as if Luci had been the last guest seen, though her time is over when the
  // scene loads.
  data().EventSummonPrefs->Week = data().EventSummonPrefs->LastGuest = "Luci";
  go("levelmap");  // the player has missed her end
  wait(0.5f);
  // Set after the scene has loaded, so these kills belong to the new guest already. Opening her
  // window must not clear them.
  int& killed = data().EventSummonPrefs->QuestPrefses.at(0).Value = 7;
  screen<TopPanelController>("Top_Panel").node().getInChildren<UISummonEventIcon>()->OnClickEvent();
  opened<EventSummonWinowController>();
  EXPECT_EQ(killed, 7) << "counts for the next one, also before the first look at her";
}

// Several starts, with days between them.
struct StartOfWeeks {
  // Counted from the 1st of March 2027, which is day 1. Day 45 is the 14th of April, and a
  // negative day lies before that March.
  int day;
  std::string guest;
  // The total after this start. Each start adds 5, so a growing number means the guest was kept,
  // and 5 means that a new one began.
  int killed;
};
// Every start is a runtime of its own on the same profile, so nothing but the save connects them.
void playWeeks(std::initializer_list<StartOfWeeks> starts) {
  // The process id keeps test runs at the same time out of each other's folder.
  auto profile = std::filesystem::temp_directory_path() / ("korvanth_weeks_" + std::to_string(getpid()));
  std::filesystem::create_directory(profile);
  std::unique_ptr<Runtime> run;
  for (auto& start : starts) {
    SCOPED_TRACE(start.day);
    // Ends the old runtime first. A plain assignment would build the new one while the old one
    // still lived on the same profile.
    run.reset();
    run = std::make_unique<Runtime>(RuntimeOptions{.profile = profile.string(), .seed = 7});
    setUtcNow(DateTime::of(2027, 3, 1, 10).plusDays(start.day - 1));
    run->loadScene("levelmap");
    for (int i = 0; i < 40; i++) run->frame();
    if (start.day % 2 == 0) run->scene().getInChildren<UISummonEventIcon>()->OnClickEvent();  // also before the first look
    for (int i = 0; i < 40; i++) run->frame();
    EXPECT_EQ(player().EventSummonOnline->heroName, start.guest);
    EventSummonController::Instance().MonsterKilled(5);
    EXPECT_EQ(player().EventSummonPrefs->QuestPrefses.at(0).Value, start.killed);
    player().Save();
  }
  // The runtime goes before its folder does.
  run.reset();
  std::filesystem::remove_all(profile);
}
// One start on a date outside her time proves nothing, as the clock may be wrong: days 45 and -300
// change nothing because a fitting date follows. Days 20 and 21 both lie past her end, and the
// second lets Luci in with a count of 5. One return to day 4 does not bring Katti back either.
TEST(EventsOfWeeks, WhatIsDoneCountsForAGuestUntilHerTimeHasPassedForSure) {
  playWeeks({
      {3, "Katti", 5},
      {45, "Katti", 10},  // the clock is wrong
      {4, "Katti", 15},
      {-300, "Katti", 20},
      {5, "Katti", 25},
      {20, "Katti", 30},  // she has left meanwhile, but the clock may be wrong again
      {21, "Luci", 5},
      {4, "Luci", 10},
      {22, "Luci", 15},
  });
}
// The same rule the other way: day 400 brought Kazumi, day 3 is the first date against her and day
// 4 the second, so Katti begins there with 5.
TEST(EventsOfWeeks, WhoCameByAWrongDateLeavesAtTheSecondRightOne) {
  playWeeks({{400, "Kazumi", 5}, {3, "Kazumi", 10}, {4, "Katti", 5}});
}

}  // namespace
