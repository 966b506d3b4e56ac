// The battle for trying things out.
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include "game/battle/gameplay_controller.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/field/pool_controller.h"
#include "game/combat/projectiles/bullet.h"
#include "game/heroes/hero.h"
#include "game/tools/sandbox/sandbox_wishes.h"
#include <gtest/gtest.h>

namespace Game {
namespace {

// Adds up comparisons, each worth 0 or 1. It walks the castle's allies, so monsters in the field
// are no part of the number.
int countOf(Combat::EActorType type) {
  int many = 0;
  Combat::battlefield().castle.allies.each([&](Combat::Actor& a) { many += a.actorType == type; });
  return many;
}

TEST(Sandbox, ChosenHeroesFightChosenMonsters) {
  // Four wishes must give two heroes: the unknown name drops out, and of the two entries for Kai
  // one comes to stand. The wishes are global and have to be set before the scene loads.
  sandboxWishes() = {
      .heroes = {{.Name = "Fara", .Level = 30, .Tier = 2}, {.Name = "Nobody"}, {.Name = "Kai", .Tier = 9}, {.Name = "Kai"}},
      .enemies = "M1",
      .every = 0.5f,
      .level = 1};
  int killed[2];
  for (int& count : killed) {
    // A new Runtime for each round, with the same step and seed, so that nothing of the first
    // battle reaches the second.
    Runtime run({.step = 1 / 30.f, .seed = 4});
    run.loadScene("sandbox");
    run.frame();
    // 1200 frames of 1/30 second are 40 seconds of battle.
    for (int i = 0; i < 30 * 40; i++) run.frame();
    EXPECT_EQ(countOf(Combat::EActorType::Hero), 2) << "who does not exist is left out";
    count = GameModeController::Instance()->Gameplay->CountMonsterDied;
    EXPECT_GT(count, 20);
  }
  EXPECT_EQ(killed[0], killed[1]) << "the same seed is the same battle";
  // Put back to empty, or the next test in this process would inherit the team.
  sandboxWishes() = {};
}

TEST(Sandbox, ASecondTotemStandsWhereverTheFirstOneDoes) {
  sandboxWishes() = {.heroes = {{.Name = "Chin", .Level = 30, .Tier = 2}}, .enemies = "M1", .every = 60};
  Runtime run({.step = 1 / 30.f, .seed = 4});
  run.loadScene("sandbox");
  for (int i = 0; i < 3; i++) run.frame();
  auto* chin = dynamic_cast<Combat::Hero*>(
      Combat::battlefield().castle.allies.first([](Combat::Actor& a) { return a.actorType == Combat::EActorType::Hero; }));
  ASSERT_TRUE(chin);
  for (Node* lane : GameModeController::Instance()->Map->GetAllSpawnPoint()) {
    // 270 frames are 9 seconds. Without them the totems of the lane before would be counted again.
    for (int i = 0; i < 30 * 9; i++) run.frame();  // until the last ones are gone
    chin->beginAim();
    chin->cast({2, lane->worldPosition().y});
    int totems = 0;
    // Bullets that are switched off may still hang in the tree, hence the look at active().
    run.scene().eachInChildren<Combat::Bullet>(
        [&](Combat::Bullet& b) { totems += b.node().active() && b.node().name.starts_with("Chin_Kuta"); });
    EXPECT_EQ(totems, 2) << lane->worldPosition().y;
  }
  sandboxWishes() = {};
}
}  // namespace
}  // namespace Game
