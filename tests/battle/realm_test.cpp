// The realm of Valan: waves, boss, rift and wheel, and what a battle leaves behind.
#include "engine/globals/random.h"
#include "game/battle/realm/realm_mode.h"
#include "game/battle/realm/realm_panel.h"
#include "game/battle/realm/realm_ranking.h"
#include "game/castle/bow.h"
#include "game/combat/field/battlefield.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/save/records/valan_realm_prefs.h"
#include "game/save/vip_controller.h"
#include "game/tables/db_valan_realm.h"
#include "tests/battle/mode_battle.h"

namespace Game {

// Starts a realm battle at a chosen level, with a strong bow unless the test asks for a weak one,
// and reaches the mode's own results through a cast that throws if another mode was loaded. The
// tests here play to a win, a defeat or a pause and compare purse, level and energy with the
// values noted before. Level and tier go in through the prepare step, since they have to be there
// when the scene loads.
struct RealmBattle : ModeBattle {
  explicit RealmBattle(int level, int strength = 400)
      : ModeBattle("valan_realm", strength, [=](GameData& data) {
          data.ValanRealmPrefs->level = level;
          data.BowPrefs->Tier = strength > 100 ? 8 : 1;
        }) {}
  GameValanRealmMode& realm() { return dynamic_cast<GameValanRealmMode&>(mode()); }
  int level() { return data.ValanRealmPrefs->level; }
};

TEST(Realm, AWinWithTheRiftTurnsTheWheelAndPaysBeforeItStops) {
  RealmBattle battle(3);  // the rift always opens there
  int coins = battle.owned(EnumCurrency::Valan_Coin), gold = battle.owned(EnumCurrency::Gold);
  // With a gold bonus of one half in force, the gold paid must still equal what the purse of the
  // battle shows.
  VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier = 0.5f;
  bool sawBoss = false;
  ASSERT_TRUE(battle.passUntil(
      [&] {
        // Looks for the boss before each frame and keeps the finding, because it may be gone from
        // the field when the wheel opens.
        Combat::battlefield().monsters.allies.each(
            [&](Combat::Actor& actor) { sawBoss |= actor.actorType == Combat::EActorType::Boss; });
        return battle.window() == "PopupValanRollReward";
      },
      400));
  EXPECT_TRUE(sawBoss);
  // The next lines read through this pointer, so the test stops here if the rift did not open.
  ASSERT_NE(battle.realm().modelRewardSpecialEvent, nullptr);
  int collected = battle.mode().Gameplay->GetCurrencyInGame(EnumCurrency::Valan_Coin);
  auto& result = battle.realm().result;
  EXPECT_GT(collected, 0);
  // Rounds to the nearest whole number, and a half goes to the even one: 0.5 of 25 coins is 12.5
  // and gives 12.
  EXPECT_EQ(result.wheelCoins, int(std::nearbyint(battle.realm().modelRewardSpecialEvent->value * float(collected))));
  // The wheel's share is already in the player's purse although its window is still open.
  EXPECT_EQ(battle.owned(EnumCurrency::Valan_Coin) - coins, collected + result.wheelCoins);
  int found = battle.mode().Gameplay->GetCurrencyInGame(EnumCurrency::Gold);
  EXPECT_EQ(battle.owned(EnumCurrency::Gold) - gold, found);
  EXPECT_EQ(battle.level(), 4);
  EXPECT_TRUE(battle.isSaved("\"ValanRealmPrefs\":{\"level\":4"));
  EXPECT_EQ(battle.data.ValanRealmPrefs->time, result.seconds);

  // The win is settled by now, so the fallen wall must change neither the coins nor the level, and
  // the window of the win must still come.
  battle.mode().Wall->health->setCurrent(0);  // a shot that was still in the air
  ASSERT_TRUE(battle.passUntil("PopupWin_ValanRealm", 20));
  battle.pass(4);
  EXPECT_EQ(battle.owned(EnumCurrency::Valan_Coin) - coins, collected + result.wheelCoins);
  EXPECT_EQ(battle.level(), 4);
  // The next battle costs 5 energy, so 9 becomes 4. The second click must not change that.
  battle.data.SetCurrency(EnumCurrency::Energy, 9, true);
  battle.click("_nextButton");
  battle.click("_nextButton");
  battle.pass(2);
  EXPECT_EQ(battle.owned(EnumCurrency::Energy), 4);
  EXPECT_EQ(battle.run.sceneName(), "valan_realm");
}

TEST(Realm, ALossKeepsTheLevelAndWhatWasCollected) {
  RealmBattle battle(7, 30);
  int gold = battle.owned(EnumCurrency::Gold);
  battle.pass(5);
  // Makes sure that there is some gold to keep when the wall falls.
  battle.mode().MainPanel()->CollectCoin(40);
  battle.mode().Wall->health->setCurrent(0);
  ASSERT_TRUE(battle.passUntil("PopupLose_ValanRealm", 3));
  EXPECT_EQ(battle.level(), 7);
  EXPECT_EQ(battle.owned(EnumCurrency::Gold) - gold, battle.mode().Gameplay->GetCurrencyInGame(EnumCurrency::Gold));
  // Taken after the defeat: if the total is the same 30 seconds later, no more monsters were sent.
  int total = battle.mode().Spawner->TotalMonsterSpawn();
  battle.pass(30);
  EXPECT_EQ(battle.mode().Spawner->TotalMonsterSpawn(), total);
}

TEST(Realm, NothingGoesByItselfAtFirst) {
  // Both switches are on before the scene loads, so finding them off shows that the battle turned
  // them off.
  ModeBattle battle("valan_realm", 1, [](GameData& data) { data.IsAutoSpeedX2 = data.IsAutoNextEnable = true; });
  EXPECT_FALSE(battle.data.IsAutoSpeedX2 || battle.data.IsAutoNextEnable) << "whatever was chosen on the map";
}

TEST(Realm, AutoNextLeadsToOneMoreBattleAlsoAfterADefeat) {
  RealmBattle battle(1);
  // Enough for two battles at 5 each. The first defeat leads to another battle and leaves 7, and
  // the second must leave those 7 untouched.
  battle.data.SetCurrency(EnumCurrency::Energy, 12, true);
  battle.pass(5);
  dynamic_cast<ValanRealmMode_MainPanelController&>(*battle.mode().MainPanel()).OnButtonAutoNext();
  for (auto* then : {"it goes on", "all switches were off again"}) {
    // mode() asks for the current controller anew, so in the second round this is the wall of the
    // battle that followed by itself.
    battle.mode().Wall->health->setCurrent(0);
    ASSERT_TRUE(battle.passUntil("PopupLose_ValanRealm", 3));
    battle.pass(12);
    EXPECT_EQ(battle.owned(EnumCurrency::Energy), 7) << then;
  }
}

TEST(Realm, PauseWaitsWhileTheEnergyIsMissing) {
  RealmBattle battle(1);
  // One less than the 5 that a battle costs, so "Again" cannot start one and the pause has to stay
  // open with its clock stopped.
  battle.data.SetCurrency(EnumCurrency::Energy, 4, true);
  battle.pass(5);
  battle.mode().MainPanel()->ButtonPause();
  double paused = clock().now;
  battle.pass(0.5f);
  battle.click("Again");
  battle.pass(1);
  EXPECT_EQ(clock().now, paused);
  EXPECT_EQ(battle.owned(EnumCurrency::Energy), 4);
  EXPECT_EQ(battle.window(), "PopupPause_ValanRealm");
  battle.click("Resume");
  battle.pass(1);
  EXPECT_GT(clock().now, paused);
}

TEST(Realm, ADefeatInTheMomentOfThePauseIsShownToItsEnd) {
  RealmBattle battle(1);
  battle.pass(5);
  battle.mode().MainPanel()->ButtonPause();
  // No frame passes between the pause and the fall of the wall, so both have to be sorted out
  // together.
  battle.mode().Wall->health->setCurrent(0);
  ASSERT_TRUE(battle.passUntil("PopupLose_ValanRealm", 3));
  double shown = clock().now;
  battle.pass(1);
  // The clock must run again under the window of the defeat. If the pause still held it, both
  // times would be equal.
  EXPECT_GT(clock().now, shown);
}

TEST(Realm, TimesReadAsPeopleExpect) {
  // 83.25 seconds are one minute and 23.25 seconds. An hour is not split off: 61 minutes stay 61.
  EXPECT_EQ(realmTime(83.25f), "01m23.250s");
  EXPECT_EQ(realmTime(61 * 60), "61m00.000s");
}

TEST(RealmRanking, AnswersAreMadeHarmless) {
  // Broken text, a list in place of an object, a number in place of the list and a word in place
  // of a stage must all give no ranking.
  for (auto* garbled :
       {"", "null", "<html>{", "[1,2]", R"({"listUserRankValan":7})", R"({"listUserRankValan":[{"stage":"x"}]})"})
    EXPECT_FALSE(readValanRanking(garbled)) << garbled;
  // An answer of the right shape is kept and its values are mended: the size tag leaves the name,
  // negative stage and time become 0, and the unknown field does no harm.
  auto read = readValanRanking(
      R"({"listUserRankValan":[{"userID":"1","userName":"<size=900>Wren</size>","stage":-5,"time":-1e30,"rank":1}],"more":1})");
  ASSERT_TRUE(read);
  auto& first = read->listUserRankValan.at(0);
  EXPECT_EQ(first.userName.find("<size"), std::string::npos);
  EXPECT_EQ(first.stage, 0);
  EXPECT_EQ(first.time, 0);
}

TEST(Realm, TheRiftCardHelpsTheBowAgainstItsBosses) {
  for (bool isLearned : {false, true}) {
    ModeBattle battle("valan_realm", 100, [=](GameData& data) {
      auto& card = *data.ProphecyPrefs->GetCard(16);
      card.Unlocked = isLearned;
      card.Level = 5;
    });
    battle.pass(1);
    // Without the card the factor is exactly 1. At level 5 it must be above 1.15.
    float damage = battle.mode().Bow->stat(Combat::StatKey::DMG_3_BOSS);
    if (isLearned) EXPECT_GT(damage, 1.15f);
    else EXPECT_EQ(damage, 1);
  }
}

// One level in five opens the rift by itself; ten stars add three in twenty.
TEST(Realm, TheMisersStarsCallTheRift) {
  int rifts[2] = {};
  for (bool hasStars : {false, true})
    for (unsigned seed = 1; seed <= 80; seed++) {
      ModeBattle battle("valan_realm", 100, [&](GameData& data) {
        // Seeds after the Runtime has set its own seed and before the scene loads. Otherwise all
        // 80 battles would start from the same random numbers.
        engine::random().seed(seed);
        auto& card = *data.ProphecyPrefs->GetCard(20);
        card.Unlocked = true;
        // The card is unlocked in both rounds, so the stars are the sole difference between the
        // two counts.
        card.BonusLevel = hasStars ? 10 : 0;
      });
      battle.passUntil([&] { return battle.state() == GameStateEnum::Start; }, 10);
      rifts[hasStars] += dynamic_cast<GameValanRealmMode&>(battle.mode()).isSpecialEvent;
    }
  // One in five of 80 battles is 16, and 9 to 23 are accepted. With the stars it is 7 in 20, about
  // 28, of which the next line asks for a good part.
  EXPECT_NEAR(rifts[0], 16, 7);
  EXPECT_GT(rifts[1], rifts[0] + 4);
}

}  // namespace Game
