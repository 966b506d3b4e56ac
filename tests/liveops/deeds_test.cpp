// Whatever the player does counts for everybody who asks for it: the quests of the day, those of the pass and those of the
// guest; and by each way in which it can be done.
#include "game/collection/fusion.h"
#include "game/collection/storage.h"
#include "game/collection/summon_window.h"
#include "game/liveops/daily_reward_popup.h"
#include "game/liveops/free_rewards.h"
#include "game/liveops/lucky_wheel.h"
#include "game/liveops/summon_event.h"
#include "game/progression/counters.h"
#include "game/save/player_limits.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/shop/iap_controller.h"
#include "game/shop/markets.h"
#include "game/shop/shop_window.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_event_summon.h"
#include "tests/battle/mode_battle.h"
#include "tests/home/home.h"
#include <set>

namespace {

using Counts = std::set<std::string>;  // "Boss_Killed 1"
// Cuts a row like "Hero_Summon 1, pass Summon_Hero 1" at the commas and trims each part. Empty
// parts are dropped, so "" gives an empty set, which is how a row says that nothing may count.
Counts listed(std::string_view text) {
  Counts counts;
  for (auto part : split(text, ','))
    if (!trim(part).empty()) counts.emplace(trim(part));
  return counts;
}
// Returns the counters that are not zero and clears them in the same pass, so a call whose result
// is ignored serves as a reset. Daily quests go by their Id; those of the pass and of the guest go
// by the Tag from their tables, with a prefix to tell them apart.
Counts countedSinceLastTime() {
  Counts counts;
  auto tell = [&](const std::string& quest, auto& state) {
    if (state.Value) counts.insert(quest + " " + std::to_string(state.Value));
    // Rebuilds the record from its Id alone, so neither count nor status of one deed reaches the
    // next.
    state = {state.Id};
  };
  auto& data = player();
  for (auto& quest : data.DailyQuestPrefs->QuestPrefs) tell(quest.Id, quest);
  for (auto& quest : data.BattlePassPrefs->DailyQuestPrefses)
    tell("pass " + tables().DB_Battle_Pass_Daily_Quest->GetModel(quest.Id)->Tag, quest);
  for (auto& quest : data.BattlePassPrefs->WeeklyQuestPrefses)
    tell("pass " + tables().DB_Battle_Pass_Weekly_Quest->GetModel(quest.Id)->Tag, quest);
  for (auto& quest : data.EventSummonPrefs->QuestPrefses)
    tell("guest " + tables().DB_Event_Summon_Quest->GetModel(quest.Id)->Tag, quest);
  return counts;
}

struct Deeds : Home {
  template <class T> T& open(std::string_view id) {
    signal<BotPanelSignal>().dispatch(id);
    return opened<T>();
  }
  auto& summons() { return *open<SummonWindowController>("Summon_Window")._panelNormal; }
  // The premium panel lies behind tab 1, and the wait lets the tab change settle before a button
  // is pressed.
  auto& royalSummons() {
    auto& window = open<SummonWindowController>("Summon_Window");
    window.tabView->SetIndex(1);
    wait(0.5f);
    return *window._panelPremium;
  }
  auto& guest() {
    find<UISummonEventIcon>().OnClickEvent();
    auto& window = opened<EventSummonWinowController>();
    window.OnTabChanged(2);
    return *window.machinePanel;
  }
  auto& wheel() { return open<LuckyWheelPopupController>("Lucky_Wheel_Popup"); }
  // Four like heroes go into the bag as well as into the list; the first is the one to be fused,
  // the other three are what it is fused with.
  void fuseFour() {
    HeroList heroes;
    for (int i = 0; i < 4; i++)
      data().HeroBagPrefs->Add(heroes.emplace_back(data().GenerateHeroPrefs("Fara", 1, RarityType::Normal)));
    fuse(heroes[0], {heroes[1], heroes[2], heroes[3]});
  }
};

// Each row does one deed and compares the whole set of counters, so a count too many fails just as
// a missing one does.
TEST_F(Deeds, AtHomeCountHoweverTheyAreDone) {
  setUtcNow(DateTime::of(2027, 3, 3, 10));  // a guest is there
  go("levelmap");
  for (auto tag : {EnumCurrency::Gem, EnumCurrency::Normal_Summon_Scroll, EnumCurrency::Premium_Summon_Scroll,
                   EnumCurrency::Lucky_Wheel_Ticket, EnumCurrency::Gold})
    own(tag, 1'000'000);
  // The summoning rows alone bring 33 heroes (1 + 1 + 10 + 10 + 1 + 10) and fusion adds four more,
  // so the bag must not fill up on the way.
  data().HeroBagPrefs->TotalSlots = 500;
  // One ticket is enough, since a single row pays with it.
  data().EventSummonPrefs->TicketPrefs.Value = 1;
  auto& card = *data().ProphecyPrefs->CardsPrefs.at(0);
  card.Number = 3;
  const char *one = "Hero_Summon 1, pass Summon_Hero 1, guest Summon_Hero 1",
             *ten = "Hero_Summon 10, pass Summon_Hero 10, guest Summon_Hero 10";
  // The rows share one save and run in this order. The first two press the same button: the first
  // press uses up the free summon, so the second has to pay with a scroll.
  struct {
    const char *way, *counts;
    std::function<void()> act;
  } ways[] = {
      {"a free summon", one, [&] { summons().OnBtnScroll1(); }},
      {"a scroll", one, [&] { summons().OnBtnScroll1(); }},
      {"ten scrolls", ten, [&] { summons().OnBtnScroll10(); }},
      {"ten royal ones for gems", ten, [&] { royalSummons().OnBtnGem10(); }},
      {"a ticket of the guest", one, [&] { guest().OnBtnTicket1(); }},
      {"ten at the guest's machine", ten, [&] { guest().OnBtnGem10(); }},
      {"fusion", "pass Fusion_Hero 1", [&] { fuseFour(); }},
      {"the wheel", "pass Lucky_Wheel 1", [&] { wheel().ButtonSpin(); }},
      {"ten turns of the wheel", "pass Lucky_Wheel 1", [&] { wheel().ButtonSpinX10(); }},
      {"the calendar, twice as much", "pass Daily_Login 1", [&] { claimLoginDay(2); }},
      {"three cards sold at once", "pass Sell_Prophecy_Card 3", [&] { sellCards(card.Id, 3); }},
      {"a pack of the shop", "Shop_Buyed 1", [&] { App::Iap->EventSuccess("Gold Pack 1"); }},
      {"material of the shop", "Shop_Buyed 1",
       [&] {
         // The signal brings up the popup with the offer; the purchase itself waits for the
         // confirm button.
         signal<ShopBuyConfirmPopupSignal>().dispatch({EnumCurrency::Spirit_Dust, 1, EnumCurrency::Gem, 1});
         opened<ShopBuyConfirmPopupController>().ButtonBuyConfirm();
       }},
      {"the black market", "guest Buy_Item_BlackMarket 1",
       [&] {
         auto& market = open<BlackMarketWindowController>("Black_Market_Window");
         market.node().getInChildren<UIBlackMarketMaterialItem>()->buy();
       }},
      {"a break for a gift", "Video_Watched 1", [&] { open<FreeRewardPopupController>("Free_Reward_Popup").OnButtonAds(); }},
      {"a break in the shop", "Video_Watched 1", [&] { open<ShopWindowController>("Shop_Window").ButtonPackAds(); }},
  };
  for (auto& [way, counts, act] : ways) {
    // Windows that the row before left open would otherwise stand in front of the next one.
    screens().closeAllWindows(false);
    wait(0.5f);
    // Called for its clearing: whatever was counted up to here does not belong to this row.
    countedSinceLastTime();
    act();
    // Long enough for a turn of the wheel or a rewarded break to end, as their counts may come as
    // late as that.
    wait(6);
    EXPECT_EQ(countedSinceLastTime(), listed(counts)) << way;
  }
}

// Plays each mode to its end window. A lost stage counts for no completion, while the gold dungeon
// and the Dark Rift count even when lost.
TEST(DeedsInBattle, CountInEveryMode) {
  struct Case {
    const char *scene, *end, *counts;
    bool isLost = false;
  };
  const char *gold = "Dungeon_Gold_Completed 1, pass Complete_Gold_Dungeon 1, guest Complete_Gold_Dungeon 1",
             *material = "Dungeon_Material_Completed 1, pass Complete_Material_Dungeon 1, guest Complete_Material_Dungeon 1";
  // Naming Case in the first row gives the list its element type, so the other rows can be plain
  // braces.
  for (auto& [scene, end, counts, isLost] : {
           Case{"game", "Victory_Window", "Stage_Completed 1, pass Clear_Stage 1"},
           {"game", "Lose_Window", "", true},
           {"dungeon_gold_mode", "Complete_Window", gold},
           {"dungeon_gold_mode", "Complete_Window", gold, true},
           {"dungeon_material_mode", "Victory_Window", material},
           {"dungeon_fragment_mode", "Victory_Window", "pass Complete_Fragment_Dungeon 1"},
           {"valan_realm", "PopupWin_ValanRealm", "pass Complete_Dark_Rift 1"},
           {"valan_realm", "PopupLose_ValanRealm", "pass Complete_Dark_Rift 1", true},
       }) {
    SCOPED_TRACE(scene + std::string(isLost ? ", lost" : ""));
    ModeBattle battle(scene, 300, [](GameData& data) {
      data.BowPrefs->Tier = 7;
      data.AdventurePrefs->CurrentStageId = 10;
    });
    int monsters = 0, bosses = 0;
    // How many fall differs from battle to battle, so the test keeps its own tally from the
    // signal. Each comparison adds 0 or 1, and an actor of another type adds to neither sum.
    signal<MonsterKilledSignal>().add(nullptr, [&](Combat::EActorType type) {
      monsters += type == Combat::EActorType::Enemy;
      bosses += type == Combat::EActorType::Boss;
    });
    // Waits for a first kill, so that a battle lost on purpose also has kills to compare.
    ASSERT_TRUE(battle.passUntil([&] { return monsters + bosses > 0; }, 60));
    // An empty wall is what loses the battle, without waiting for the monsters to break it.
    if (isLost) battle.mode().Wall->health->setCurrent(0);
    ASSERT_TRUE(battle.passUntil(end, 200));
    battle.pass(0.1f);
    Counts expected = listed(counts);
    // Kills are added to what the row expects, and just when there were some, because a counter at
    // zero is not listed. With 12 monsters and 1 boss this adds "Monster_Killed 12", "pass
    // Kill_Monster 12", "guest Kill_Monster 12", "Boss_Killed 1" and "pass Kill_Boss 1"; no count
    // for the guest is expected from a boss.
    for (auto* quest : {"Monster_Killed ", "pass Kill_Monster ", "guest Kill_Monster "})
      if (monsters) expected.insert(quest + std::to_string(monsters));
    for (auto* quest : {"Boss_Killed ", "pass Kill_Boss "})
      if (bosses) expected.insert(quest + std::to_string(bosses));
    EXPECT_EQ(countedSinceLastTime(), expected);
  }
}

// The goal of a daily quest depends on a type that changes with the player's progress. This win
// changes the type to 1 and must still be measured against the goal that held when the battle
// began.
TEST(DeedsInBattle, TheWinThatRaisesTodaysGoalsStillMeetsTheOldOne) {
  ModeBattle battle("game", 300, [](GameData& data) {
    data.BowPrefs->Tier = 7;
    data.AdventurePrefs->CurrentStageId = 49;
    for (int stage = 0; stage < 48; stage++) data.AdventurePrefs->Win(0, stage, 3);
  });
  auto& wins = *findBy(player().DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, "Stage_Completed");
  // One short of the goal of the present type, so this single win decides it.
  wins.Value = wins.goal(Global::GetTypeDailyQuest()) - 1;
  ASSERT_TRUE(battle.passUntil("Victory_Window", 200));
  battle.pass(0.1f);
  EXPECT_EQ(Global::GetTypeDailyQuest(), 1);
  EXPECT_EQ(wins.Status, Claimable);
}

}  // namespace
