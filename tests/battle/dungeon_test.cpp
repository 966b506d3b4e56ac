// The daily dungeons: each run is settled once, at the moment in which it ends.
#include "engine/platform/preferences.h"
#include "game/battle/dungeon/dungeon_mode.h"
#include "game/combat/field/battlefield.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/login_prefs.h"
#include "game/services/ads.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_monsters.h"
#include "tests/battle/mode_battle.h"

namespace Game {

// Plays whole dungeon runs through ModeBattle and compares the player's purse, the turn counter
// and the saved text with what they were before the end. The tests note the old amounts first,
// step frames until a state or window appears, and then check what was paid. The wall is the
// lever: at 0 health the run is lost, and at 1e9 it outlasts the clock. Further frames after the
// end show that a settled run is not settled again.
TEST(GoldDungeon, PaysWhatWasCollectedUpToTheVaultAndOnce) {
  ModeBattle battle("dungeon_gold_mode");
  int before = battle.owned(EnumCurrency::Gold);
  // Waits for the first coin of the battle, because comparing the two purses proves something once
  // the inner one is no longer empty.
  ASSERT_TRUE(battle.passUntil([&] { return battle.mode().Gameplay->GetCurrencyInGame(EnumCurrency::Gold) > 0; }, 30));
  EXPECT_EQ(battle.owned(EnumCurrency::Gold), before);  // in the purse of the battle only
  ASSERT_TRUE(battle.passUntil("Complete_Window", 120));
  EXPECT_TRUE(battle.isSaved("\"DungeonGoldPrefs\":{\"Counter\":1"));  // whatever happens from here on
  int gold = battle.owned(EnumCurrency::Gold) - before;
  // This is the vault's limit: the next test collects 5000 and is paid the same 2000.
  EXPECT_EQ(gold, 2000);
  EXPECT_EQ(battle.data.DungeonGoldPrefs->Counter, 1);
  EXPECT_EQ(turnsOf(Dungeon::Gold).left, 1);
  battle.pass(3);
  // The wall falls after the win was paid. If this were settled as a defeat too, the gold or the
  // counter below would move.
  battle.mode().Wall->health->setCurrent(0);  // a shot that was still in the air
  battle.pass(1);
  EXPECT_EQ(battle.owned(EnumCurrency::Gold) - before, gold);
  EXPECT_EQ(battle.data.DungeonGoldPrefs->Counter, 1);

  preferences().set("RewardedBreaks", 1);
  EXPECT_TRUE(battle.screen().need("_btnAdReward").activeSelf());
  Node& wayHome = battle.screen().need("_btnTapToClose");
  // Measured before the click and compared a second after the extra gold has come, so a layout
  // that shifts in between is caught.
  Vec2 place = screenPlace(wayHome);
  battle.click("_btnAdReward");
  ASSERT_TRUE(battle.passUntil([&] { return battle.owned(EnumCurrency::Gold) - before > gold; }, 30));
  // Counted from the start of the run: 2000 from the vault and 1000 more for the break.
  EXPECT_EQ(battle.owned(EnumCurrency::Gold) - before, 3000);
  battle.pass(1);
  EXPECT_EQ(screenPlace(wayHome), place) << "a finger may be coming down there";
}

TEST(GoldDungeon, ALossPaysNoMoreThanTheVaultHolds) {
  // 800 lies below the vault's limit and is paid in full, while 5000 is cut to 2000.
  for (auto [collected, paid] : {std::pair{800, 800}, {5000, 2000}}) {
    ModeBattle battle("dungeon_gold_mode");
    // Six breaks are counted before the battle ends, which uses up the day's share of this
    // placement. The hidden button at the end of the loop depends on it.
    for (int i = 0; i < 6; i++) battle.data.AdsGiftPrefs->CountBreak(std::string(Placement::CHALLENGE_REWARD));
    int before = battle.owned(EnumCurrency::Gold);
    ASSERT_TRUE(battle.passUntil([&] { return battle.state() == GameStateEnum::Start; }, 10));
    battle.mode().Gameplay->SetCurrencyInGame(EnumCurrency::Gold, collected, true);
    battle.mode().Wall->health->setCurrent(0);
    ASSERT_TRUE(battle.passUntil("Complete_Window", 3));
    EXPECT_EQ(battle.owned(EnumCurrency::Gold) - before, paid);
    EXPECT_EQ(battle.state(), GameStateEnum::Lose);
    EXPECT_EQ(battle.data.DungeonGoldPrefs->Counter, 1);
    battle.pass(0.1f);
    EXPECT_FALSE(battle.screen().need("_btnAdReward").activeSelf()) << "the day has no break left that could pay more";
  }
}

TEST(TimedDungeons, WinTheirPrizesOrLoseTheTurnWhenTheTimeIsOver) {
  struct Case {
    const char* scene;
    Dungeon dungeon;
    int strength;
  };
  // Strength decides the outcome: 300 is meant to win and 1 to run out of time, so both dungeons
  // are played to both ends.
  for (auto [scene, dungeon, strength] :
       {Case{"dungeon_material_mode", Dungeon::Material, 300}, Case{"dungeon_fragment_mode", Dungeon::Fragment, 300},
        Case{"dungeon_material_mode", Dungeon::Material, 1}, Case{"dungeon_fragment_mode", Dungeon::Fragment, 1}}) {
    SCOPED_TRACE(scene + std::to_string(strength));
    bool wins = strength > 1;
    // The tier is set in the prepare step, so it is in the player's data before the scene loads.
    ModeBattle battle(scene, strength, [&](GameData& data) { data.BowPrefs->Tier = wins ? 7 : 1; });
    auto level = levelOf(dungeon, 0);
    // Fragments are counted by name and rarity, other prizes by their currency alone. A single
    // lookup by tag could not tell one fragment from another.
    auto owned = [&](const DB_Reward_Model_Base& line) {
      auto* fragment = line.CurrencyTag == EnumCurrency::Fragment ? line.ToFragment() : nullptr;
      return fragment ? battle.data.GetFragmentValue(fragment->Name, fragment->RarityType) : battle.owned(line.CurrencyTag);
    };
    std::vector<int> before;
    for (auto& line : level.prizes) before.push_back(owned(*line));
    ASSERT_TRUE(battle.passUntil([&] { return battle.state() == GameStateEnum::Start; }, 10));
    // With this much health the weak player's wall cannot be broken in time, so the defeat has to
    // come from the clock.
    if (!wins) battle.mode().Wall->health->setMax(1e9f), battle.mode().Wall->health->setCurrent(1e9f);
    double begin = clock().now;
    ASSERT_TRUE(battle.passUntil(wins ? "Victory_Window" : "Lose_Window", 100));
    // The limit is 75 seconds for material and 90 for fragments, counted from Start. The tolerance
    // of 0.2 is six frames of 1/30 second.
    if (!wins) EXPECT_NEAR(clock().now - begin, dungeon == Dungeon::Material ? 75 : 90, 0.2);
    // Three more seconds give a second payment the time to show up in the sums below.
    battle.pass(3);
    for (std::size_t i = 0; i < before.size(); i++)
      EXPECT_EQ(owned(*level.prizes[i]) - before[i], wins ? level.prizes[i]->Amount : 0);
    // Entry 3 belongs to the material dungeon and entry 4 to the fragment dungeon. The bool
    // compares as 1 after a win and 0 after a defeat.
    EXPECT_EQ(battle.data.BattlePassPrefs->WeeklyQuestPrefses[dungeon == Dungeon::Material ? 3 : 4].Value, wins);
    // The turn is used up by a win and a defeat alike.
    EXPECT_EQ(turnsOf(dungeon).left, 0);
    battle.mode().UIFrame().currentWindow()->back();
    battle.pass(3);
    EXPECT_EQ(battle.run.sceneName(), "levelmap");
  }
}

TEST(TimedDungeons, ALastBlowInTheLastSecondWins) {
  ModeBattle battle("dungeon_material_mode", 1);
  ASSERT_TRUE(battle.passUntil([&] { return battle.state() == GameStateEnum::Start; }, 10));
  battle.mode().Wall->health->setMax(1e9f), battle.mode().Wall->health->setCurrent(1e9f);
  // This stops 0.4 seconds short of the 75 second limit, so the battle must still be in Start when
  // the monsters are struck down.
  battle.pass(74.6f);
  ASSERT_EQ(battle.state(), GameStateEnum::Start);
  Combat::battlefield().monsters.allies.each([](Combat::Actor& monster) { monster.health->setCurrent(0); });
  // The wait may run past the limit, and the window must still be the one for a victory.
  ASSERT_TRUE(battle.passUntil("Victory_Window", 5)) << battle.window();
  battle.pass(0.5f);
  battle.screen().need<ScreenController>().back();
  battle.pass(3);
  EXPECT_EQ(battle.run.sceneName(), "dungeon_material_mode") << "who meant to pause has not seen it yet";
}

TEST(Dungeons, LeavingCostsNoTurnAndAPauseStopsTheClock) {
  ModeBattle battle("dungeon_material_mode", 1);
  ASSERT_TRUE(battle.passUntil([&] { return battle.state() == GameStateEnum::Start; }, 10));
  // The foe is looked up before the date moves, because the next day may bring another one. The
  // pause window must show the foe of the run that is going on.
  auto& foe = *tables().DB_Monsters->Get(levelOf(Dungeon::Material, 0).monsters[0]);
  setUtcNow(utcNow().plusDays(1));  // another one waits for the next run
  battle.mode().MainPanel()->ButtonPause();
  double paused = clock().now;
  battle.pass(2);
  // Frames went on for two seconds, yet the game's clock must not have moved at all.
  EXPECT_EQ(clock().now, paused);
  EXPECT_EQ(battle.screen().need("Foe2").need<Figure>().figure, foe.SkeletonId);
  battle.click("Quit");
  battle.pass(3);
  EXPECT_EQ(battle.run.sceneName(), "levelmap");
  EXPECT_EQ(battle.data.DungeonMaterialPrefs->Counter, 0);
}

}  // namespace Game
