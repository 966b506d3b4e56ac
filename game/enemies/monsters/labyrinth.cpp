// Plants and mushrooms.
#include "engine/templates/pool.h"
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/entity/team.h"
#include "game/enemies/thrower.h"

namespace Game::Combat {

MONSTER(Enemy_Labyrinth_Ent, Enemy)
MONSTER(Enemy_Labyrinth_Mushroom_Warrior, Thrower<Enemy>, {}, {1, "atk2", Strike::Throw, 4})

// Walks to a place of its own first, and heals the weakest from there. Whatever stops it on its way, it stays where that
// was.
class Enemy_Labyrinth_Flower : public Enemy {
 public:
  PROPS(Enemy_Labyrinth_Flower, Enemy)
  PROP(Prefab, _healEffect);  // on whom it heals
  MOVES({.strike = Strike::Own})
  void created() override {
    Enemy::created();
    state->changed.add(this, [this](Actor&) {
      if (isOnItsWay_ && state->is(State::StateIdle)) settle();
    });
  }
  void onActorSpawned() override {
    isOnItsWay_ = false;
    Enemy::onActorSpawned();
    brain->lock(true);
    soon(0.2f, [this] {
      if (!state->is(State::StateIdle)) return settle();
      if (auto place = randomPlace()) targetFinder->position = *place;
      isOnItsWay_ = true;
      state->to(State::StateMoveToTarget);
    });
  }

 protected:
  void perform(const Move&) override {
    Actor* weakest = nullptr;
    team().allies.each([&](Actor& ally) {
      if (ally.actorType != EActorType::Enemy || ally.isDie || !ally.isVisible()) return;
      if (!weakest || ally.healthPercentage() < weakest->healthPercentage()) weakest = &ally;
    });
    if (!weakest || weakest->healthPercentage() >= 1) return;
    weakest->health->heal(0.15f * weakest->health->max());
    if (_healEffect) take(_healEffect, weakest->position());
  }

 private:
  void settle() {
    isOnItsWay_ = false;
    brain->lock(isOver());
  }
  bool isOnItsWay_ = false;
};
REGISTER(Enemy_Labyrinth_Flower)

// Rolled up it fears no blows; its first attack opens it for good.
class Enemy_Labyrinth_Poison_Eta : public Enemy {
 public:
  PROPS(Enemy_Labyrinth_Poison_Eta, Enemy)
  PROP(Prefab, _immuneText);
  MOVES({}, {1, "move_end", Strike::None, 5})
  void firstFrame() override {
    Enemy::firstFrame();
    tellWardedBlows(_immuneText);
  }
  void onActorSpawned() override {
    Enemy::onActorSpawned();
    Immune();
  }
  void Immune() { setImmuneToBlows(true); }
  void onAnimationStart(const Figure::Entry& entry) override {
    if (entry.name == "atk1") setImmuneToBlows(false);
  }
};
REGISTER(Enemy_Labyrinth_Poison_Eta)

}  // namespace Game::Combat
