/*
 * Gives combat tests a fixture to inherit: it owns the runtime, points to the wall and spawns
 * monsters from a prefab that a test may swap before it spawns. The monster takes its cues from
 * overridden hooks. Casting starts its strike animation, and animation events and endings come
 * back to it.
 */
#pragma once
// A small battle for tests: a wall at the left, plain monsters that walk to it and strike.
#include "engine/templates/pool.h"
#include "engine/tree/runtime.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/move_component.h"
#include "game/combat/projectiles/bullet_movers.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"

namespace Game::Combat {

class TestMonster : public Actor {
 public:
  PROPS(TestMonster, Actor)
  int blows = 0;
  std::string neededAnimations() const override { return "idle move atk1+ die"; }
  std::vector<State> states() const override;
  void created() override;
  void onActorSpawned() override;
  void onBeginCasting(int) override { animation->restart(Anim::Atk1, false); }
  void onAnimationEvent(const Figure::Entry& entry, const std::string&) override;
  void onAnimationComplete(const Figure::Entry& entry) override;
  void onDespawn() override;
};

struct Fight {
  explicit Fight(std::uint64_t seed = 5);
  Runtime run;
  Actor* wall = nullptr;
  // Put another prefab here before spawn() to fight with other monsters; it must still make a
  // TestMonster, which spawn() returns.
  Prefab monsterPrefab;
  TestMonster& spawn(float x, float y = 0);
  void pass(float seconds);
  static void setHealth(Actor& a, float value);
};

}  // namespace Game::Combat
