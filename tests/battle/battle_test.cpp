// A stage of the adventure from its banner to what follows the result, played by itself.
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/adventure/victory_window.h"
#include "game/battle/battle_panel.h"
#include "game/battle/defeat_advice.h"
#include "game/battle/drops.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/bow.h"
#include "game/castle/castle_part.h"
#include "game/castle/wall.h"
#include "game/collection/hero_bag.h"
#include "game/collection/summon.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/motion/path_finder.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/combat/vitals/bars.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/screen_darken_window.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/vip_controller.h"
#include "game/start/begin_game.h"
#include "game/ui/equipment_item.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

namespace Game {

using testing::ElementsAre;
using testing::FloatNear;

// A battle that runs without a window to look at it: the constructor begins a game, prepares the
// save data, loads the scene and runs one frame. `run` must stay declared before `data`, because
// members are built in that order and beginGame() needs the Runtime to exist. The fixed step and
// seed make each run repeatable.
struct Battle {
  explicit Battle(int stage, std::function<void(GameData&)> prepare = {})
      : run({.step = 1 / 30.f, .seed = 7}), data((beginGame(), player())) {
    // Stage ids count from 1 while GetStage counts from 0, so Battle(5) plays what the tests call
    // GetStage(0, 4).
    data.AdventurePrefs->CurrentStageId = stage;
    // Automatic shooting and a strong bow let battles win themselves. `prepare` comes afterwards
    // and may undo both, and before loadScene, so that the scene is built from what it set.
    data.IsAutoEnable = true;
    data.BowPrefs->Level = 60;
    if (prepare) prepare(data);
    run.loadScene("game");
    run.frame();
  }
  Runtime run;
  GameData& data;
  GameModeController& mode() { return *GameModeController::Instance(); }
  GameStateEnum state() { return mode().GameState->CurrentState(); }
  std::string window() {
    auto* open = mode().UIFrame().currentWindow();
    return open ? open->screenId() : "";
  }
  // Asks before each frame, so a condition that holds already costs no time, and once more after
  // the last frame. The seconds are game steps of 1/30, not real time: a limit of 200 means about
  // 6000 frames.
  bool passUntil(const std::function<bool()>& ready, float seconds) {
    for (float t = 0; t < seconds; t += run.options.step) {
      if (ready()) return true;
      run.frame();
    }
    return ready();
  }
  void pass(float seconds) {
    passUntil([] { return false; }, seconds);
  }
  // Lets the battle run for up to 60 seconds until a hero's skill would be of use. With several
  // such heroes the last one visited is returned, with none null, which the callers have to check.
  Combat::Hero* readyHero() {  // whose skill is worth a cast now
    Combat::Hero* found = nullptr;
    passUntil(
        [&] {
          Combat::battlefield().castle.allies.each([&](Combat::Actor& ally) {
            auto* hero = dynamic_cast<Combat::Hero*>(&ally);
            if (hero && hero->ButtonSkill() && hero->ButtonSkill()->isOfUse()) found = hero;
          });
          return found;
        },
        60);
    return found;
  }
};

// Replaces the whole bag and fills the first place; the other places stay as they were. The place
// must carry the id and name of the same hero as the bag.
static void onlyHero(GameData& data, const char* name) {
  auto hero = data.GenerateHeroPrefs(name, 1, RarityType::Normal);
  data.HeroBagPrefs->HeroPrefs = {hero};
  data.SelectHeroPrefs->SlotHeroPrefs[0] = {.IsUnlock = true, .HeroId = hero->Id, .HeroName = hero->Name};
}

TEST(Battle, BeginsWithTheBannerAndBringsWhatItCounts) {
  Battle battle(1);
  // The banner gives way between 2.4 and 2.7 seconds, so the two checks enclose the moment the
  // battle starts.
  battle.pass(2.4f);
  EXPECT_EQ(battle.state(), GameStateEnum::Null);
  battle.pass(0.3f);
  EXPECT_EQ(battle.state(), GameStateEnum::Start);
  EXPECT_EQ(battle.mode().Spawner->TotalMonsterSpawn(), 19);
  EXPECT_FLOAT_EQ(battle.mode().Wall->healthPercentage(), 1);
}

TEST(Battle, TheFirstOneWithDoubleSpeedSaysSo) {
  // Double speed is announced only where it is unlocked and not yet in use. Of the three cases
  // only the middle one, free but switched off, expects the toast.
  for (auto [isFree, isOn] : {std::pair{false, false}, {true, false}, {true, true}}) {
    SCOPED_TRACE(isFree + isOn);
    Battle battle(1, [isFree = isFree, isOn = isOn](GameData& data) {
      data.FeatureUnlockPrefs->GetFeature("auto")->Unlocked = true;
      // Index 29 is the thirtieth stage; here its victory decides whether the speed button is
      // still locked.
      data.AdventurePrefs->GetStage(0, 29).Status = isFree ? StageWon : StageOpen;
      data.IsAutoSpeedX2 = isOn;  // chosen before the battle: the tap that is asked for would end it
    });
    auto isTold = [&] {
      battle.pass(3);
      return battle.mode().UIFrame().isPanelOpen("Toast_Panel");
    };
    EXPECT_EQ(isTold(), isFree && !isOn);
    EXPECT_NE(battle.mode().MainPanel()->node().need("_btnSpeedX2").need("Lock").active(), isFree);
    // The scene is loaded anew over the same save data, so whatever remembers the announcement has
    // to be kept there or in the runtime, not in the scene.
    battle.run.loadScene("game");
    battle.run.frame();
    EXPECT_FALSE(isTold()) << "once";
  }
}

TEST(Battle, AVipHasDoubleSpeedFromTheFirstStageOn) {
  // No stage is won here, so level 2 alone has to bring the button.
  for (int level : {0, 2}) {
    Battle battle(1, [&](GameData& data) { data.VipPrefs->Level = level; });
    battle.pass(3);
    EXPECT_EQ(battle.mode().MainPanel()->node().need("_btnSpeedX2").active(), level == 2);
  }
}

TEST(Battle, ItsSwitchesDoAndShowWhatIsChosen) {
  Battle battle(5, [](GameData& data) {
    data.FeatureUnlockPrefs->GetFeature("auto")->Unlocked = true;
    data.AdventurePrefs->GetStage(0, 29).Status = StageWon;
  });
  battle.pass(3);
  auto& panel = dynamic_cast<BattlePanelController&>(*battle.mode().MainPanel());
  auto press = [&](const char* button) { panel.node().need(button).need<Button>().click(); };
  // Each round checks first and presses afterwards, so the list names the states before each
  // press: on as the fixture set it, then off, then on again.
  for (bool shoots : {true, false, true}) {
    EXPECT_EQ(battle.data.IsAutoEnable, shoots);
    EXPECT_EQ(panel._imgAutoButton->sprite == panel._onAutoSprite, shoots);
    press("Auto");
  }
  // The picture and the real time scale are checked together: normal, double, normal.
  for (bool isDouble : {false, true, false}) {
    EXPECT_EQ(timeScale().value(), isDouble ? 2 : 1);
    EXPECT_EQ(panel._imgSpeedX2->sprite == panel._onAutoSprite, isDouble);
    press("_btnSpeedX2");
  }
  press("_btnAutoNext");
  EXPECT_TRUE(battle.data.IsAutoNextEnable);
  // Going on to the next stage and repeating this one exclude each other: choosing the second
  // switches off the first.
  press("_btnAutoRepeat");
  EXPECT_TRUE(battle.data.IsAutoRepeatEnable);
  EXPECT_FALSE(battle.data.IsAutoNextEnable);
}

TEST(Battle, ATapOnTheFieldBeginsIt) {
  Battle battle(1);
  // At 0.7 seconds the banner would still stand for about two more, so only the tap can have
  // started the battle.
  battle.pass(0.7f);
  input().press(0, {900, 360});
  battle.run.frame();
  input().release(0, {900, 360});
  battle.pass(0.1f);
  EXPECT_EQ(battle.state(), GameStateEnum::Start);
}

TEST(Battle, VictoryIsRecordedOnceAndPaysWhatItShows) {
  Battle battle(5);
  auto& adventure = *battle.data.AdventurePrefs;
  // Set to open so that this victory is the first and brings its prize.
  adventure.GetStage(0, 4).Status = StageOpen;
  // Taken before the battle, since the purse is compared by difference later.
  int gold = battle.data.GetCurrencyValue(EnumCurrency::Gold), gems = battle.data.GetCurrencyValue(EnumCurrency::Gem);
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Victory_Window"; }, 200));
  // One frame after the window opens the victory must be in the save data already, long before its
  // show is over.
  battle.run.frame();
  EXPECT_EQ(adventure.GetStage(0, 4).Status, StageWon) << "whoever leaves before the banner stands has won all the same";
  EXPECT_TRUE(battle.data.MapRewardPrefs->StageRewardPrefs[0].IsReceived);
  battle.pass(6);
  EXPECT_EQ(battle.state(), GameStateEnum::Null);
  EXPECT_EQ(adventure.GetStage(0, 4).Status, StageWon);
  EXPECT_EQ(adventure.GetStage(0, 4).StarNumber, 3);
  EXPECT_EQ(adventure.GetStage(0, 5).Status, StageOpen);
  // A later win with one star must not replace the three that were earned.
  adventure.Win(0, 4, 1);
  EXPECT_EQ(adventure.GetStage(0, 4).StarNumber, 3) << "a worse repeat takes no star";
  auto& gameplay = *battle.mode().Gameplay;
  EXPECT_GT(gameplay.GetCurrencyInGame(EnumCurrency::Gold), 0);
  // What the purse gained must equal what the battle counted, neither paid twice nor forgotten.
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Gold) - gold, gameplay.GetCurrencyInGame(EnumCurrency::Gold));
  EXPECT_GE(battle.data.GetCurrencyValue(EnumCurrency::Gem) - gems, 10);
  // A shot that was still in the air changes nothing any more.
  battle.mode().Wall->health->setCurrent(0);
  // The wall falls after the victory; the finished battle must not turn into a defeat.
  battle.pass(1);
  EXPECT_EQ(battle.state(), GameStateEnum::Null);
  EXPECT_NE(battle.window(), "Lose_Window");
  int paid = battle.data.GetCurrencyValue(EnumCurrency::Gold);
  dynamic_cast<Adventure_VictoryWindowController&>(*battle.mode().UIFrame().screen("Victory_Window")).ButtonAds();
  battle.pass(7);
  // The extra is half of what the battle paid, rounded up by adding 1 before the division: 101
  // gold would bring 51.
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Gold) - paid, (paid - gold + 1) / 2)
      << "half as much for a short break";
  VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier = 0.5f;
  int shown = gameplay.GetCurrencyInGame(EnumCurrency::Gold);
  gameplay.Earn(EnumCurrency::Gold, 100);  // a coin that lands late
  // The share applies to the whole sum, including gold earned before the multiplier was set: with
  // 200 shown and 100 more, 300 becomes 450.
  EXPECT_EQ(gameplay.GetCurrencyInGame(EnumCurrency::Gold), (shown + 100) * 3 / 2) << "a VIP gets more for all of them";
}

TEST(Battle, PrizesAndFeaturesOfAStageComeOnce) {
  Battle battle(5, [](GameData& data) {
    data.AdventurePrefs->GetStage(0, 4).Status = StageOpen;
    data.IsAutoRepeatEnable = true;  // opens the chest by itself, and plays again
  });
  int heroes = battle.data.HeroBagPrefs->Count();
  // Repeating leads into the same stage again. Both rounds expect one hero more than at the start,
  // so the second may not add another.
  for (int round = 0; round < 2; round++) {
    // The prize may already lie over the victory window, so either of them counts as the end of
    // the battle.
    ASSERT_TRUE(
        battle.passUntil([&] { return battle.window() == "Victory_Window" || battle.window() == "Map_Reward_Popup"; }, 200));
    battle.pass(2.5f);
    EXPECT_EQ(battle.data.HeroBagPrefs->Count(), heroes + 1);
    ASSERT_TRUE(battle.passUntil([&] { return battle.window().empty(); }, 20));
  }
}

// Banner, stars, then the loot, and all of it before the next battle begins by itself; a tap shows everything at once.
TEST(Battle, AVictoryIsShownInItsOrderAndInTime) {
  for (bool isHurried : {false, true}) {
    SCOPED_TRACE(isHurried);
    Battle battle(7, [](GameData& data) { data.IsAutoRepeatEnable = true; });
    ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Victory_Window"; }, 200));
    Node& window = battle.mode().UIFrame().currentWindow()->node();
    Node &loot = window.need("Loot"), &lastStar = window.need("_star3"), &list = window.need("_materialGroupParent");
    // Gives the gold as the player could read it, and an empty text while the loot is hidden, more
    // than half faded or still small. A label that is filled in but not yet visible does not
    // count.
    auto shownGold = [&] {
      auto* cell = list.getInChildren<UICurrencyItem>();
      return loot.active() && loot.alpha > 0.5f && list.active() && cell && cell->node().scale.x > 0.5f
                 ? cell->_tmpQuantity->text
                 : "";
    };
    std::string gold = std::to_string(battle.mode().Gameplay->GetCurrencyInGame(EnumCurrency::Gold));
    if (isHurried) {
      battle.pass(0.1f);
      // After one tap everything has to be readable within 0.3 seconds, without waiting for the
      // stars.
      window.need("skipArea").need<Button>().click();
      battle.pass(0.3f);
      EXPECT_EQ(shownGold(), gold);
      continue;
    }
    // On the slow way the loot must still be hidden when the last star appears, and readable
    // within a second after it.
    ASSERT_TRUE(battle.passUntil([&] { return lastStar.active(); }, 5));
    EXPECT_FALSE(loot.active());
    ASSERT_TRUE(battle.passUntil([&] { return shownGold() == gold; }, 1));
    // The automatic repeat is on, yet must not have closed the window before the gold could be
    // read.
    EXPECT_EQ(battle.window(), "Victory_Window");
  }
}

TEST(Battle, AHurriedTapShowsThePrizeAndTheNextOneClosesIt) {
  Battle battle(5, [](GameData& data) { data.AdventurePrefs->GetStage(0, 4).Status = StageOpen; });
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Map_Reward_Popup"; }, 200));
  battle.pass(0.6f);
  Node& chest = battle.mode().UIFrame().currentWindow()->node();
  auto tap = [&] {
    chest.need("clickArea").need<Button>().click();
    battle.pass(0.1f);
  };
  // The key and the first tap follow each other without a frame between. Together they only hurry
  // the chest, whose hero must then be seen; the tap after that closes it.
  battle.mode().UIFrame().currentWindow()->back();  // the key is as good as a tap
  tap();
  EXPECT_EQ(battle.window(), "Map_Reward_Popup");
  EXPECT_TRUE(chest.find("heroItem")->active());
  tap();
  EXPECT_NE(battle.window(), "Map_Reward_Popup");
}

TEST(Battle, TwoThumbsThatLeaveTogetherPayForOneBattle) {
  Battle battle(2, [](GameData& data) { data.passTutorial(); });
  Node* next = nullptr;
  // The button is looked up only while the victory window is in front, and may be missing or
  // hidden until its show is over.
  auto isOver = [&] {
    next = battle.window() == "Victory_Window" ? battle.mode().UIFrame().currentWindow()->node().find("_btnNext") : nullptr;
    return next && next->active();
  };
  ASSERT_TRUE(battle.passUntil(isOver, 200));
  battle.pass(1);
  // One button leads on to the next stage, the other repeats this one, and each of them costs
  // energy.
  Vec2 places[] = {screenPlace(*next), screenPlace(*next->parent()->find("Restart"))};
  int energy = battle.data.GetCurrencyValue(EnumCurrency::Energy);
  for (int thumb : {0, 1}) input().press(thumb, places[thumb]);
  battle.pass(0.1f);
  // Both fingers are lifted with no frame between, so both clicks fall into the same one. Only the
  // first may be charged: one energy, not two.
  for (int thumb : {0, 1}) input().release(thumb, places[thumb]);
  battle.pass(0.1f);
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Energy), energy - 1);
}

TEST(Battle, PauseStandsStillAndRetryNeedsEnergy) {
  Battle battle(1);
  battle.pass(5);
  battle.mode().MainPanel()->ButtonPause();
  battle.run.frame();
  // Kept to compare later: a second of frames may not move the game's clock during the pause.
  double paused = clock().now;
  float& aim = battle.mode().Bow->node().rotation;
  // Set by hand to an angle the bow has not chosen, so any frame in which it still aims would
  // show.
  aim = 45;
  // With no energy left, the retry has to be refused, and the pause window must stay open.
  battle.data.SetCurrency(EnumCurrency::Energy, 0, true);
  Node* again = battle.mode().UIFrame().currentWindow()->node().find("Again");
  ASSERT_NE(again, nullptr);
  again->getInChildren<Button>()->click();
  battle.pass(1);
  EXPECT_EQ(clock().now, paused);
  EXPECT_EQ(aim, 45) << "the bow rests, too, or each frame would have something new";
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Energy), 0);
  EXPECT_EQ(battle.window(), "Pause_Window");
  auto& screens = battle.mode().UIFrame();
  EXPECT_TRUE(screens.isPanelOpen("Toast_Panel"));
  // The toast has to leave although the clock stands, so its time cannot come from the stopped
  // clock.
  battle.pass(3);
  EXPECT_FALSE(screens.isPanelOpen("Toast_Panel")) << "messages go by in a pause, too";
}

TEST(Battle, WhoLeavesHasTheCoinsThatStillFly) {
  Battle battle(3);
  auto monsters = [] { return Combat::battlefield().castle.enemies.first([](auto& m) { return m.isThere(); }); };
  ASSERT_TRUE(battle.passUntil(monsters, 30));
  int gold = battle.data.GetCurrencyValue(EnumCurrency::Gold);
  // Set so that a share paid too early would show up in the sums below.
  VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier = 0.5f;
  battle.mode().MainPanel()->CollectCoin(50);
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Gold), gold + 50) << "what its counter shows";
  // These 50 are still on their way when the player quits, and must be paid all the same.
  battle.mode().Spawner->DropGold(*monsters(), 50);
  battle.mode().MainPanel()->ButtonPause();
  battle.run.frame();
  battle.mode().UIFrame().currentWindow()->node().need("Quit").getInChildren<Button>()->click();
  battle.pass(0.1f);
  // Both lots of 50 arrive in full, 100 together; with the VIP's half it would be 150.
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Gold), gold + 100) << "but a VIP's share comes with a result";
}

// The finger is on a skill's button when something else happens. Afterwards nothing is slow, and the hero fights.
TEST(Battle, APauseOrAResultTakesAnAimBack) {
  for (std::string what : {"pause", "win", "lose"}) {
    SCOPED_TRACE(what);
    Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
    Combat::Hero* kai = battle.readyHero();
    ASSERT_TRUE(kai);
    // Double speed differs from the normal 1, which lets the test tell a restored speed from a
    // reset one.
    timeScale().setSpeed(2);
    Vec2 button = screenPlace(kai->ButtonSkill()->node());
    input().press(0, button);
    battle.run.frame();
    input().move(0, {700, 360});
    battle.run.frame();
    ASSERT_TRUE(kai->isCasting());
    // Aiming slows the field to half, whatever speed was chosen before.
    EXPECT_FLOAT_EQ(timeScale().value(), 0.5f);
    auto& mode = battle.mode();
    if (what == "pause") mode.MainPanel()->ButtonPause();
    else if (what == "win") mode.GameState->Finish(GameStateEnum::Win);
    else mode.Wall->health->setCurrent(0);
    // The aim gets two frames to be taken back, with the finger still down.
    battle.run.frame();
    battle.run.frame();
    EXPECT_FALSE(mode.SkillInputCtrl()->isAiming(*kai));
    // Lifting the finger afterwards must not cast the skill after all.
    input().release(0, {700, 360});
    battle.run.frame();
    if (what != "pause") {
      // A result ends at normal speed, while a pause stops time and gives back the chosen 2 once
      // its window closes.
      EXPECT_FLOAT_EQ(timeScale().value(), 1);
      continue;
    }
    EXPECT_FLOAT_EQ(timeScale().value(), 0);
    mode.UIFrame().closeCurrentWindow(false);
    EXPECT_FLOAT_EQ(timeScale().value(), 2);
    EXPECT_FALSE(kai->isCasting());
    EXPECT_TRUE(kai->ButtonSkill()->isReady()) << "it was not paid";
    int attacks = 0;
    // Counts only ordinary hits by this hero. More than one within 40 seconds shows that he has
    // returned to fighting and is not stuck in his cast.
    auto heard = signal<Combat::OnHitSignal>().add(
        nullptr, [&](const Combat::HitEvent& hit) { attacks += &hit.attacker == kai && !hit.source._isSkill; });
    EXPECT_TRUE(battle.passUntil([&] { return attacks > 1; }, 40));
    // The listener refers to a local variable of this round, so it has to go before the round
    // ends.
    heard.remove();
  }
}

TEST(Battle, HeroesStandOnPlacesOfTheirOwn) {
  Battle battle(3, [](GameData& data) {
    data.HeroBagPrefs->HeroPrefs.clear();
    for (std::size_t i = 0; i < 4; i++) {
      auto hero = data.GenerateHeroPrefs(std::array{"Kado", "Fara", "Oro", "Luci"}[i], 80, RarityType::Normal);
      data.HeroBagPrefs->HeroPrefs.push_back(hero);
      // The place is filled by hand with id and name; `at` throws if there are fewer than four
      // places.
      data.SelectHeroPrefs->SlotHeroPrefs.at(i) = {
          .Id = int(i), .IsUnlock = true, .HeroId = hero->Id, .HeroName = hero->Name};
    }
  });
  battle.pass(6);
  std::set<std::string> names;
  for (int place = 0; place < 4; place++) {
    auto* hero = battle.mode().Map->GetSlot(place)->getInChildren<Combat::Hero>();
    ASSERT_TRUE(hero) << place;
    // Collected in a set, so that one hero standing in two places would leave fewer than four
    // names.
    names.insert(hero->_id);
    auto& stand = battle.mode().Map->CastleObject->need("Stand" + std::to_string(place + 1)).need<Image>();
    // The stand under a hero takes its picture from his element, written in lower case.
    EXPECT_EQ(stand.sprite, Sprite::find("fields/castle/stand_" + lower(hero->Prefs->Elemental)));
  }
  EXPECT_EQ(names.size(), 4u);
  // One arrow is the bow's own, the other comes with the hero.
  EXPECT_EQ(battle.mode().Bow->numberArrow, 2) << "Kado brings one";
}

TEST(Battle, TifanisKegsStandInSixLanesAndDazeWhoIsNear) {
  Battle battle(3, [](GameData& data) { data.IsAutoEnable = false, onlyHero(data, "Tifani"); });
  Combat::Hero* tifani = battle.readyHero();
  ASSERT_TRUE(tifani);
  // Kegs are found among the castle's allies by their type, as the heroes are in the same list.
  auto kegs = [] {
    std::vector<Combat::Actor*> all;
    Combat::battlefield().castle.allies.each([&](Combat::Actor& ally) {
      if (ally.actorType == Combat::EActorType::Obstacle) all.push_back(&ally);
    });
    return all;
  };
  auto& aim = *battle.mode().SkillInputCtrl();
  // Touch down and touch up without a drag between them cast the skill from the test, past the
  // input.
  ASSERT_TRUE(aim.OnTouchDown(*tifani, {}));
  aim.OnTouchUpSuccess({});
  auto placed = kegs();
  ASSERT_EQ(placed.size(), 6u);
  std::set<int> lanes;
  for (auto* keg : placed) {
    lanes.insert(keg->line);
    // A keg stands at the height of its lane's spawn point and 1.92 units before the barrier.
    // Taking both from the map keeps the check right if the map moves.
    EXPECT_EQ(keg->position().y, battle.mode().Map->GetSpawnPoint(keg->line)->worldPosition().y);
    EXPECT_NEAR(keg->position().x, battle.mode().Map->Barrier()->worldPosition().x + 1.92f, 1e-3f);
  }
  EXPECT_EQ(lanes.size(), 6u);
  Vec2 keg = placed[0]->position();
  auto monster = [&](Vec2 at) -> Combat::Actor& {
    // The monster is held in place but can still receive a status, and has a million health, so
    // neither walking nor dying can spoil the measurement.
    auto& made = *battle.mode().Spawner->Spawn("M1", Combat::Element::None, DB_Map_Model(), at, false);
    made.lock(true);
    made.status->lock(false);
    made.health->setMax(1e6f), made.health->setCurrent(1e6f);
    return made;
  };
  // One stands 0.8 units from the keg, the other 3; the edge of its reach has to lie between.
  Combat::Actor &near = monster(keg + Vec2{0.8f, 0}), &far = monster(keg + Vec2{3, 0});
  battle.pass(3.5f);
  // The kegs must still stand after 3.5 seconds and be gone within 3 more; only the near monster
  // is dazed by then.
  EXPECT_EQ(kegs().size(), 6u);
  ASSERT_TRUE(battle.passUntil([&] { return kegs().empty(); }, 3));
  EXPECT_EQ(near.status->count(Combat::Status::Trance), 1);
  EXPECT_EQ(far.status->count(Combat::Status::Trance), 0);
}

TEST(Battle, OnlyATouchOnTheFieldShoots) {
  Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
  battle.pass(5);
  // Shots are counted by their sound, over everything played so far.
  auto shots = [] { return std::ranges::count(sound().played(), "bow_shoot"); };
  auto drag = [&](Vec2 from) {
    input().press(0, from);
    battle.run.frame();
    input().move(0, {700, 360});
    battle.pass(0.5f);
    input().release(0, {700, 360});
    battle.pass(0.1f);
  };
  // Both drags end at the same spot on the field and differ only in where they begin. The first
  // begins on a skill button, so it may not shoot even after it reaches the field.
  drag(screenPlace(*battle.mode().MainPanel()->_skillPanel->child(0)));
  EXPECT_EQ(shots(), 0);
  drag({800, 300});
  EXPECT_GT(shots(), 0);
}

TEST(Battle, AFingerPutDownInTheDarkMovesTheBowAfterwards) {
  Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
  battle.pass(2);
  auto darken = [&](int isShow) {
    signal<ScreenDarkenSignal>().dispatch({isShow});
    battle.pass(0.5f);
  };
  // The finger goes down while the field is dark, when the bow does not answer, and is never
  // lifted.
  darken(1);
  input().press(0, {900, 300});
  battle.pass(0.1f);
  darken(0);
  // Read after the light has returned, so the difference comes from the move alone: more than 5
  // degrees.
  float before = battle.mode().Bow->node().rotation;
  input().move(0, {900, 600});
  battle.pass(0.1f);
  EXPECT_GT(std::abs(battle.mode().Bow->node().rotation - before), 5);
}

TEST(Battle, WhatWardsTheWallIsSeenBesideItsHealth) {
  Battle battle(3, [](GameData& data) { onlyHero(data, "Helena"); });
  Combat::Hero* helena = battle.readyHero();
  ASSERT_TRUE(helena);
  auto& icon = *Combat::battlefield().castleIcon;
  auto less = [&] { return battle.mode().Wall->stat(Combat::StatKey::DMG_TAKEN_DECREASE_MUL); };
  auto& aim = *battle.mode().SkillInputCtrl();
  ASSERT_TRUE(aim.OnTouchDown(*helena, {}));
  aim.OnTouchUpSuccess({});
  // Read directly after the cast and before the next frame, when the ward has not yet taken
  // effect.
  float bare = less();
  battle.pass(2);
  // After 2 seconds the wall takes 0.25 less and one icon is shown; 8 seconds later both must be
  // gone. The last comparison is exact, so no remainder may be left behind.
  EXPECT_NEAR(less(), bare + 0.25f, 1e-4f);
  EXPECT_EQ(icon.childCount(), 1u);
  battle.pass(8);
  EXPECT_EQ(icon.childCount(), 0u);
  EXPECT_EQ(less(), bare);
}

TEST(Battle, RovaDarkensTheFieldUntilSheStrikes) {
  // The darkness has to end in two ways: by the strike itself, or by a defeat that comes before
  // it.
  for (bool isLost : {false, true}) {
    SCOPED_TRACE(isLost);
    Battle battle(3, [](GameData& data) { onlyHero(data, "Rova"); });
    Combat::Hero* rova = battle.readyHero();
    ASSERT_TRUE(rova);
    auto& dark = dynamic_cast<Screen_Darken_Window&>(*battle.mode().UIFrame().screen("Screen_Darken_Window"));
    auto& aim = *battle.mode().SkillInputCtrl();
    ASSERT_TRUE(aim.OnTouchDown(*rova, {}));
    // Aiming alone leaves the field bright; the darkening begins with the release.
    EXPECT_EQ(dark._imgDark->alpha, 0);
    aim.OnTouchUpSuccess({});
    battle.pass(0.35f);
    EXPECT_NEAR(dark._imgDark->alpha, dark._toColor.a, 0.01f);
    EXPECT_TRUE(dark.uIRovaSkillEffect->bg->activeSelf());
    if (isLost) battle.mode().GameState->Finish(GameStateEnum::Lose);
    bool hasStruck = false;
    // Only a skill hit by this heroine counts, since her ordinary attacks go through the same
    // signal.
    auto heard = signal<Combat::OnHitSignal>().add(
        nullptr, [&](const Combat::HitEvent& hit) { hasStruck |= &hit.attacker == rova && hit.source._isSkill; });
    if (!isLost) battle.passUntil([&] { return hasStruck; }, 4);
    // A defeat has to clear the screen within 0.1 seconds, while the strike leaves it 0.3 to fade.
    battle.pass(isLost ? 0.1f : 0.3f);
    heard.remove();
    EXPECT_EQ(dark._imgDark->alpha, 0);
    EXPECT_FALSE(dark.uIRovaSkillEffect->bg->activeSelf());
  }
}

TEST(Battle, ASkillCanBeAimedIntoTheDark) {
  Battle battle(3);
  Combat::Hero* kai = battle.readyHero();
  ASSERT_TRUE(kai);
  signal<ScreenDarkenSignal>().dispatch({1});
  input().press(0, screenPlace(kai->ButtonSkill()->node()));
  battle.run.frame();
  input().move(0, {700, 360});
  battle.run.frame();
  input().release(0, {700, 360});
  battle.run.frame();
  // A cooldown begins only after a real cast, so it proves that the dark screen swallowed neither
  // press nor release.
  EXPECT_TRUE(kai->ButtonSkill()->isCooling());
}

TEST(Battle, OneTouchTurnsTheBowAllTheWay) {
  Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
  battle.pass(2);
  auto& bow = *battle.mode().Bow;
  // Far from the goal on purpose: a point one unit right and one up lies at 45 degrees, so the bow
  // has to turn by 105 within one frame.
  bow.node().rotation = -60;
  input().press(0, worldToScreen(bow.position() + Vec2{1, 1}));  // one who stands at the wall
  battle.run.frame();
  EXPECT_NEAR(bow.node().rotation, 45, 1);
  battle.run.frame();
  EXPECT_NEAR(bow.node().rotation, 45, 1) << "and there it stays";
}

TEST(Battle, WhoHoldsTheFieldSinceBeforeTheBattleShoots) {
  Battle battle(3, [](GameData& data) {
    data.IsAutoEnable = false;
    // The finger goes down before the scene exists, so the battle never sees the press begin and
    // has to ask which fingers are down.
    input().press(0, {900, 150});
  });
  battle.pass(2);
  EXPECT_GT(battle.mode().Bow->node().rotation, 10);
}

TEST(Battle, WhoDoesNotShootIsToldHow) {
  // The first thumb rests at the left edge, where it aims at nothing, and so must bring the advice
  // within 9 seconds. The second is on the field and shoots, so none may appear.
  for (Vec2 thumb : {Vec2{30, 500}, {900, 400}}) {  // it rests on the castle, or shoots
    Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
    battle.pass(3);
    input().press(0, thumb);
    bool isTold = battle.passUntil([&] { return battle.mode().UIFrame().isPanelOpen("Toast_Panel"); }, 9);
    EXPECT_EQ(isTold, thumb.x < 100);
  }
}

TEST(Battle, AThumbThatRestsOnTheCastleLeavesTheBowToTheOther) {
  Battle battle(3, [](GameData& data) { data.IsAutoEnable = false; });
  battle.pass(2);
  auto& bow = *battle.mode().Bow;
  // The resting finger comes first and has the lower number. The bow must still take the second,
  // which points to 45 degrees.
  input().press(0, {30, 500});
  battle.run.frame();
  input().press(1, worldToScreen(bow.position() + Vec2{1, 1}));
  battle.run.frame();
  EXPECT_NEAR(bow.node().rotation, 45, 1);
}

// The base builds the whole battle before this constructor goes on, so the finger goes down in a
// running scene. `wanted` holds the angle reached after half a second.
struct HeldBow : Battle {  // a thumb has aimed for a moment, and stays
  HeldBow() : Battle(5, [](GameData& data) { data.IsAutoEnable = false; }) {
    pass(3);
    input().press(0, {900, 150});
    pass(0.5f);
    wanted = aim();
  }
  float aim() { return mode().Bow->node().rotation; }
  float wanted;
};
TEST(Battle, WhoAimsKeepsTheBowWhenAnotherThumbComesToRest) {
  HeldBow bow;
  // Far below the first finger, so that following it would change the angle plainly.
  input().press(1, {900, 650});
  bow.pass(0.5f);
  EXPECT_NEAR(bow.aim(), bow.wanted, 0.1f);
}
TEST(Battle, TheBowFollowsTheThumbThatComesAsTheOtherLeaves) {
  HeldBow bow;
  // One finger comes and the other goes with no frame between, so the bow must not conclude that
  // nobody holds it. It has half a second to turn by more than 5 degrees.
  input().press(1, {900, 650});
  input().release(0, {900, 150});
  EXPECT_TRUE(bow.passUntil([&] { return std::abs(bow.aim() - bow.wanted) > 5; }, 0.5f));
}

TEST(Battle, ATapInACrowdChoosesWhoIsMeant) {
  Battle battle(5);
  auto& enemies = Combat::battlefield().castle.enemies;
  ASSERT_TRUE(battle.passUntil([&] { return enemies.size() > 2; }, 30));
  std::vector<Combat::Actor*> crowd;
  // Those already dying are left out, as a tap is not meant to choose them.
  enemies.each([&](Combat::Actor& monster) {
    if (!monster.isDie) crowd.push_back(&monster);
  });
  ASSERT_GT(crowd.size(), 1u);
  Combat::Actor* chosen = nullptr;
  signal<Combat::SelectActorTargetSignal>().add(nullptr, [&](Combat::Actor& monster) { chosen = &monster; });
  for (auto* meant : crowd) {
    // Set again in each round, because the monsters walk on in between. They stand 0.2 units
    // apart, close enough to overlap, so the nearest centre has to decide and not the first one
    // hit.
    for (std::size_t i = 0; i < crowd.size(); i++) crowd[i]->node().setWorldPosition({4 + 0.2f * float(i), 0});
    input().press(0, worldToScreen(meant->centerPoint()));
    battle.run.frame();
    EXPECT_EQ(chosen, meant);
    input().release(0, {});
    battle.pass(0.1f);
  }
}
TEST(Battle, TheMarkStaysWithWhomThePlayerChose) {
  Battle battle(5);
  auto& enemies = Combat::battlefield().castle.enemies;
  auto findOne = [&] { return enemies.first([](Combat::Actor& monster) { return monster.isVisible(); }); };
  ASSERT_TRUE(battle.passUntil(findOne, 30));
  Combat::Actor& chosen = *findOne();
  // Enough health to outlive the whole test; otherwise the mark might vanish for a good reason.
  chosen.health->setMax(1e6f);
  chosen.health->setCurrent(1e6f);
  input().press(0, worldToScreen(chosen.centerPoint()));
  battle.run.frame();
  input().release(0, {});
  Node& mark = battle.run.scene().need("target");
  // Automatic shooting chooses targets by itself, so switching it on and off must not move the
  // mark away from the player's choice.
  for (bool isAuto : {true, false, true}) {
    battle.data.IsAutoEnable = isAuto;
    battle.pass(0.3f);
    EXPECT_TRUE(mark.activeSelf());
    EXPECT_LT(distance(mark.worldPosition(), chosen.position()), 0.1f);
  }
  // Death is set directly, and one frame later the mark has to be gone.
  chosen.isDie = true;
  battle.run.frame();
  EXPECT_FALSE(mark.activeSelf());
}

TEST(Battle, BarsTellHowWallAndMonstersStand) {
  Battle battle(1, [](GameData& data) { data.IsAutoEnable = false; });
  battle.pass(3);
  auto& wall = *battle.mode().Wall;
  auto& health = battle.mode().MainPanel()->HealthBar();
  auto& mana = battle.mode().MainPanel()->ManaBar();
  float most = wall.health->max();
  EXPECT_EQ(health._healthBar->value, 1);
  // Health falls to 0.4 and mana to 0.5, two different shares, so that bars mixed up with each
  // other would show.
  wall.health->setCurrent(most * 0.4f);
  wall.mana->setCurrent(wall.mana->max() * 0.5f);
  battle.pass(0.6f);
  EXPECT_NEAR(health._healthBar->value, 0.4f, 0.02f);
  // The ghost trails behind the value: still above 0.45 after 0.6 seconds, and level with it at
  // 0.4 a second later.
  EXPECT_GT(health._healthBar->ghost, 0.45f) << "what was just lost";
  EXPECT_EQ(health._tmpHealth->text, Combat::shareText(wall.health->current(), most));
  EXPECT_NEAR(mana._manaBar->value, 0.5f, 0.05f);
  battle.pass(1);
  EXPECT_NEAR(health._healthBar->ghost, 0.4f, 0.02f);

  auto& monster = *battle.mode().Spawner->Spawn("M1", Combat::Element::None, DB_Map_Model(), Vec2{6, 0}, false);
  monster.lock(true);
  auto& bar = monster.node().need("HealthBar").need<Combat::HealthBar>();
  auto isSeen = [&] { return bar._canvas->active(); };
  // A monster at full health shows no bar; the first loss brings it out.
  EXPECT_FALSE(isSeen());
  monster.health->setCurrent(monster.health->max() * 0.6f);
  battle.pass(0.7f);
  EXPECT_TRUE(isSeen());
  EXPECT_NEAR(bar._healthBar->fill, 0.6f, 0.01f);
  EXPECT_NEAR(bar._healthBar0->fill, 0.6f, 0.01f);
  battle.pass(1);
  EXPECT_FALSE(isSeen()) << "for a while only";
  monster.health->setCurrent(monster.health->max() * 0.3f);
  // No frame runs between the change and the check, so the bar has to answer to the health itself,
  // both when it appears and when death hides it.
  EXPECT_TRUE(isSeen());
  monster.health->setCurrent(0);
  EXPECT_FALSE(isSeen());
}

TEST(Battle, BarsFadeWhileABossIsBehindThem) {
  Battle battle(1);
  battle.pass(3);
  Node& bar = *battle.mode().MainPanel()->node().find("Wave");
  EXPECT_FLOAT_EQ(bar.alpha, 1);
  DB_Map_Model stage;
  // The boss is put where the wave bar covers it. Moving it down to -2 has to bring the bar back
  // to full strength.
  auto* boss = battle.mode().Spawner->Spawn("B2", Combat::Element::None, stage, Vec2{0, 1.08f}, false);
  ASSERT_TRUE(boss);
  battle.pass(0.5f);
  EXPECT_LT(bar.alpha, 0.5f);
  boss->node().setWorldPosition({0, -2});
  battle.pass(0.5f);
  EXPECT_FLOAT_EQ(bar.alpha, 1);
}

TEST(Battle, ABossHasItsOwnMusic) {
  Battle battle(1);
  battle.pass(3);
  EXPECT_EQ(sound().currentMusic(), "bgm_gameplay");
  auto* boss = battle.mode().Spawner->Spawn("B1", Combat::Element::None, DB_Map_Model(), Vec2{3, 0}, false);
  ASSERT_TRUE(boss);
  battle.pass(0.5f);
  EXPECT_EQ(sound().currentMusic(), "bgm_boss");
  // The next hit is fatal, and the bow shoots by itself.
  boss->health->setCurrent(1);
  // Waits for any change first and names the tune afterwards, so silence or a wrong tune fails the
  // next check.
  ASSERT_TRUE(battle.passUntil([] { return sound().currentMusic() != "bgm_boss"; }, 20));
  EXPECT_EQ(sound().currentMusic(), "bgm_gameplay");
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Victory_Window"; }, 120));
  battle.pass(3);
  // After the victory no music is left running.
  EXPECT_EQ(sound().currentMusic(), "");
}

TEST(Battle, TheWallsFallEndsItAndKeepsTheLoot) {
  Battle battle(5, [](GameData& data) { data.IsAutoEnable = false; });  // nobody shoots
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Lose_Window"; }, 300));
  battle.pass(0.3f);
  // The place of a button that has not appeared yet. A tap meant for shooting can land there just
  // after the fall, and must not leave the battle: the scene is still the same 4 seconds later.
  Vec2 shot = screenPlace(battle.mode().UIFrame().currentWindow()->node().need("_btnCastle"));  // which nobody has seen yet
  input().press(0, shot);
  battle.pass(0.1f);
  input().release(0, shot);
  battle.pass(4);
  EXPECT_EQ(battle.run.sceneName(), "game");
  // The fall is heard once, although monsters may go on striking a wall without health.
  EXPECT_EQ(std::ranges::count(sound().played(), "wall_fall"), 1);
  EXPECT_EQ(battle.state(), GameStateEnum::Null);
  EXPECT_EQ(battle.data.AdventurePrefs->GetStage(0, 4).StarNumber, 0);
}

TEST(Battle, ALostOneIsRepeatedForItsEnergy) {
  Battle battle(7, [](GameData& data) { data.IsAutoRepeatEnable = true; });
  battle.pass(4);
  // Read 4 seconds in, when this battle has been paid for, so the difference is the price of the
  // repeat alone.
  int energy = battle.data.GetCurrencyValue(EnumCurrency::Energy);
  battle.mode().GameState->Finish(GameStateEnum::Lose);
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Lose_Window"; }, 10));
  // An empty window name means that the defeat has closed by itself and the next battle has begun.
  ASSERT_TRUE(battle.passUntil([&] { return battle.window().empty(); }, 20));
  EXPECT_EQ(battle.data.GetCurrencyValue(EnumCurrency::Energy), energy - 1);
}

TEST(Battle, AdviceAfterADefeatIsOnlyWhatCanBeDone) {
  // No battle is loaded; the advice depends on the save data alone.
  Runtime run({.seed = 3});
  beginGame();
  auto& data = player();
  auto terms = [] {
    std::vector<std::string_view> all;
    for (auto& one : adviceNow()) all.push_back(one.term);
    return all;
  };
  // Starts from nothing: no money, no scrolls and no free summons, so each piece of advice below
  // has one cause that the test adds itself.
  for (auto tag :
       {EnumCurrency::Gold, EnumCurrency::Gem, EnumCurrency::Normal_Summon_Scroll, EnumCurrency::Premium_Summon_Scroll})
    data.SetCurrency(tag, 0, true);
  for (auto* pool : {&normalSummons, &premiumSummons})
    while (pool->isFree()) pool->useFree();
  auto kai = data.GenerateHeroPrefs("Kai", 1, RarityType::Rare);
  data.HeroBagPrefs->HeroPrefs = {kai};
  auto& places = data.SelectHeroPrefs->SlotHeroPrefs;
  // Only the first place is open, and it is empty.
  for (auto& place : places) place.Clear(), place.IsUnlock = &place == &places[0];
  places[3].Take(*kai);  // for the maze
  // The hero stands in the fourth place already, but that one does not count here, so filling the
  // open place is still advised.
  EXPECT_THAT(terms(), ElementsAre("defeat_place"));
  EXPECT_FALSE(adviceNow(true).empty()) << "Kai is primitive, and may stand in the first place of the rift";
  kai->Elemental = "Fire";
  EXPECT_TRUE(adviceNow(true).empty());
  // With the only open place taken and nothing to spend, no advice is left.
  places[0].HeroId = kai->Id, places[0].HeroName = kai->Name;
  EXPECT_THAT(terms(), ElementsAre());
  // Gold makes bow, wall and hero affordable all at once.
  data.SetCurrency(EnumCurrency::Gold, 100000);
  EXPECT_THAT(terms(), ElementsAre("defeat_bow", "defeat_wall", "defeat_hero"));
  // A bow at its highest level and tier drops out of the list, and gems for just one summon add
  // that instead.
  data.BowPrefs->Level = CastlePart::MaxLevel;
  data.BowPrefs->Tier = CastlePart::MaxTier;
  data.SetCurrency(EnumCurrency::Gem, normalSummons.gemsForOne);
  EXPECT_THAT(terms(), ElementsAre("defeat_wall", "defeat_hero", "defeat_summon"));
  while (hasBeds(1)) data.HeroBagPrefs->Add(data.GenerateHeroPrefs("Oro", 1, RarityType::Normal));
  // The loop above has filled the last bed, so a summon would find no room and is no longer
  // advised.
  EXPECT_THAT(terms(), ElementsAre("defeat_wall", "defeat_hero"));
}

TEST(Battle, GearThatFallsIsThePlayersAtOnce) {
  Battle battle(5);
  // The drop is made directly in the scene, with two pieces. They must be in the bag before any
  // frame runs, not only after somebody picks them up.
  Prefab::load("drops/Equipment").make(battle.run.scene()).need<EquipmentItemDrop>().SetData("Ring_1_1", 2, {});
  auto stack = battle.data.EquipmentsPrefs->Get("Ring_1_1");
  ASSERT_TRUE(stack);
  EXPECT_EQ(stack->StackCount, 2);
  EXPECT_EQ(battle.mode().Gameplay->EquipmentInGames().Get("Ring_1_1")->StackCount, 2) << "the results show it";
}

TEST(Battle, TheLootTellsWhatItIs) {
  Battle battle(3);
  battle.pass(4);
  Prefab::load("drops/Equipment").make(battle.run.scene()).need<EquipmentItemDrop>().SetData("Ring_1_1", 1, {});
  ASSERT_TRUE(battle.passUntil([&] { return battle.window() == "Victory_Window"; }, 200));
  battle.pass(9);
  auto& screens = battle.mode().UIFrame();
  Node& list = screens.currentWindow()->node().need("_materialGroupParent");
  // Taps a cell, notes which screen came to the front and closes it again, so the next tap finds
  // the list uncovered.
  auto opens = [&](Component& cell) {
    Vec2 at = screenPlace(cell.node());
    input().press(0, at);
    battle.run.frame();
    input().release(0, at);
    battle.pass(0.5f);
    std::string id = screens.inFront()->screenId();
    screens.inFront()->back();
    battle.pass(0.5f);
    return id;
  };
  EXPECT_EQ(opens(*list.getInChildren<UICurrencyItem>()), "Item_Detail_Panel");
  EXPECT_EQ(opens(*list.getInChildren<UIEquipmentItem>()), "Equipment_Item_Detail_Panel");
}

TEST(Battle, LootIsDrawnByWeight) {
  Runtime run({.seed = 3});
  // The weights count out of the 100 passed below and do not add up to it: 10 for gold, 30 for
  // gems, and the remaining 60 give null.
  std::vector<LootItem> loots{{EnumCurrency::Gold, 10}, {EnumCurrency::Gem, 30}};
  int gold = 0, gem = 0, nothing = 0;
  for (int i = 0; i < 10000; i++) {
    auto* drop = Game_SpawnController::GetDrop(loots, 100);
    ++(!drop ? nothing : drop->ItemTag == EnumCurrency::Gold ? gold : gem);
  }
  // Chance alone makes the gold count stray by about 30 and the gems by about 46, so these margins
  // are some five times as wide.
  EXPECT_NEAR(gold, 1000, 150);
  EXPECT_NEAR(gem, 3000, 250);
  // With a total of 0 the first entry is given, not null.
  EXPECT_EQ(Game_SpawnController::GetDrop(loots, 0)->ItemTag, EnumCurrency::Gold);
}

TEST(Battle, FieldFitsEveryScreen) {
  for (int width : {960, 1280, 1600}) {
    Battle battle(1);
    setScreenSize(width, 720);
    // Loaded a second time, because the battle above was built before the screen had this width.
    battle.run.loadScene("game");
    battle.run.frame();
    battle.pass(0.1f);
    auto& map = *battle.mode().Map;
    // Half the width in world units, at 72 pixels a unit: 1280 gives 8.89 and 960 gives 6.67.
    float half = float(width) / 144;
    EXPECT_NEAR(map.AnchorRight()->worldPosition().x, half, 0.1f) << width;
    // At a map scale of 1 the barrier stands 4.1 units from the left edge, on each of the three
    // widths.
    EXPECT_NEAR(map.Barrier()->worldPosition().x, -half + 4.1f + 1 - map.scale.x, 0.1f) << width;
    for (auto& lane : map.GetAllSpawnPoint()) EXPECT_LT(std::abs(lane->worldPosition().y), 2.5f);
    auto& grid = *Combat::pathfinder();
    // Column 19 is taken, or the last one where the grid is narrower.
    EXPECT_LT(grid.findNode(std::min(19, grid.width() - 1), 4)->x, half) << "nobody hides beyond the edge, " << width;
    float tree = grid.findNode(15, 4)->x;
    for (int i = 0; i < 4; i++)
      EXPECT_LT(tree - map.GetSlot(i)->worldPosition().x, 13.5f) << "a hero's least reach, " << width;
    Vec2 wall = map.Barrier()->worldPosition(), shown = worldToScreen(wall);
    float first = half, last = -half;  // what rains on the field
    // A thousand draws bring the smallest and largest places close to the true limits, which the
    // checks below enclose from both sides.
    for (int i = 0; i < 1000; i++) {
      float x = Combat::Hero::randomPlace().x;
      first = std::min(first, x);
      last = std::max(last, x);
    }
    EXPECT_GT(first, wall.x) << width;
    EXPECT_LT(first, wall.x + 0.8f) << "it spares those who strike the wall, " << width;
    EXPECT_GT(last, half - 1) << "it spares those who enter, " << width;
    setScreenSize(1120, 720);  // in the midst of it
    battle.run.frame();
    // The resize must leave the wall where it was on the screen, even though the field around it
    // changes.
    EXPECT_NEAR(worldToScreen(wall).x, shown.x, 0.1f) << width;
  }
}

TEST(Battle, WallStandsAtTheEdgeThoughTheWindowChangedWhileItWasMade) {
  Battle battle(1);
  // The size changes after the scene was loaded and ran one frame, so whatever was placed by the
  // old width has to be placed again.
  setScreenSize(1600, 720);
  battle.pass(0.1f);
  EXPECT_NEAR(worldToScreen(battle.mode().Map->Pivot()).x, 285, 15);
  EXPECT_NEAR(worldToScreen({Combat::battlefield().entryLine, 0}).x, 1571, 5);
}

TEST(Castle, BowSpreadsItsArrows) {
  auto near = [](float angle) { return FloatNear(angle, 1e-4f); };
  EXPECT_THAT(Combat::Bow::fan(1), ElementsAre(near(0)));
  // The fan is symmetrical and its steps are not constant: two arrows lie 4 degrees apart, three
  // and four 3.5. Six stay within 7 to each side, so the inner ones close up to about 2.33.
  EXPECT_THAT(Combat::Bow::fan(2), ElementsAre(near(-2), near(2)));
  EXPECT_THAT(Combat::Bow::fan(3), ElementsAre(near(-3.5f), near(0), near(3.5f)));
  EXPECT_THAT(Combat::Bow::fan(4), ElementsAre(near(-5.25f), near(-1.75f), near(1.75f), near(5.25f)));
  EXPECT_THAT(Combat::Bow::fan(6), ElementsAre(near(-7), near(-3.5f), near(-3.5f / 3), near(3.5f / 3), near(3.5f), near(7)));
}

TEST(Castle, TheBowShootsAsOftenOnEveryScreen) {
  for (float pictures : {60, 144}) {
    Battle battle(1, [](GameData& data) { data.IsAutoEnable = false; });
    battle.pass(1);
    auto& bow = *battle.mode().Bow;
    bow.stats->setBase(Combat::StatKey::ATK_SP, 2.8f);
    // At 2.8 shots a second, 10 seconds give 28, whether the frames come 60 or 144 times a second.
    // Fire is called in each frame, and the bow itself has to hold back.
    for (double end = clock().now + 10; clock().now < end; battle.run.frame(1 / pictures)) bow.Fire(80);
    EXPECT_NEAR(double(std::ranges::count(sound().played(), "bow_shoot")), 28, 1) << pictures;
  }
}

TEST(Castle, WallMendsAndShowsHowItStands) {
  Battle battle(1);
  battle.pass(1);
  auto& wall = *battle.mode().Wall;
  wall.health->setCurrent(wall.health->max() * 0.4f);
  // The flag tells the wall's state in steps: at 0.4 it hangs in the third, at 0.7 in the second.
  EXPECT_EQ(wall.flagAnim->current()->name, "idle_3");
  wall.health->setCurrent(wall.health->max() * 0.7f);
  EXPECT_EQ(wall.flagAnim->current()->name, "idle_2");
  EXPECT_EQ(std::ranges::count(sound().played(), "wall_break"), 1) << "what is mended breaks nothing";
  wall.mana->setCurrent(10);
  battle.pass(3.1f);
  // Mana comes back at the regeneration rate per second, so 3.1 seconds bring about three
  // helpings; the tolerance allows for one more or less.
  EXPECT_NEAR(wall.mana->current(), 10 + 3 * wall.stat(Combat::StatKey::MP_REGEN),
              wall.stat(Combat::StatKey::MP_REGEN) + 0.1f);
}

TEST(Adventure, StarsFollowTheWallsHealth) {
  using Window = Adventure_VictoryWindowController;
  // Both limits belong to the better result: exactly 0.7 still earns three stars and exactly 0.4
  // two.
  EXPECT_EQ(Window::starsFor(0.7f), 3);
  EXPECT_EQ(Window::starsFor(0.699f), 2);
  EXPECT_EQ(Window::starsFor(0.4f), 2);
  EXPECT_EQ(Window::starsFor(0.399f), 1);
}

TEST(Adventure, NextStageCrossesIntoTheNextDifficulty) {
  Runtime run;
  auto& data = player();
  auto& adventure = *data.AdventurePrefs;
  // Begins one before the end: 49 leads to 50, and from 50 the count returns to 1 in the next
  // difficulty.
  adventure.CurrentStageId = 49;
  advanceStage();
  EXPECT_EQ(adventure.CurrentStageId, 50);
  advanceStage();
  EXPECT_EQ(adventure.CurrentStageId, 1);
  EXPECT_EQ(adventure.CurrentDifficulty, DifficultyType::Hard);

  data.SetCurrency(EnumCurrency::Energy, 2, true);
  // With 2 energy this difficulty is refused, and a refusal takes nothing. The next one costs just
  // those 2.
  EXPECT_FALSE(payAndFight(DifficultyType::Hell));
  EXPECT_EQ(data.GetCurrencyValue(EnumCurrency::Energy), 2);
  EXPECT_TRUE(payAndFight(DifficultyType::Master));
  EXPECT_EQ(data.GetCurrencyValue(EnumCurrency::Energy), 0);
}

}  // namespace Game
