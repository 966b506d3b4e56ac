// Giants, mud, and a cocoon full of spiders.
#include "game/combat/behaviour/state_component.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/stats/stat_component.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

MONSTER(Enemy_Lava_Giant, Enemy)
MONSTER(Enemy_Lava_Mud, Enemy)

class Enemy_Lava_Cocoon : public Enemy {  // drops somewhere on the field and hatches
 public:
  PROPS(Enemy_Lava_Cocoon, Enemy)
  MOVES({.strike = Strike::Own})
  std::pair<int, int> boundRandomMoveX() const override { return {13, 20}; }
  void onActorSpawned() override {
    Enemy::onActorSpawned();
    soon(0.1f, [this] {
      state->to(State::StateBorn);
      float reach = reachOfAllHeroes();
      std::optional<Vec2> place;
      for (int tries = 0; tries < 4 && !(place && place->x <= reach); tries++) place = randomPlace();
      if (auto* battle = runningBattle(); !place && battle && battle->Map)
        if (Node* point = battle->Map->GetRandomPoint()) place = point->worldPosition();
      if (place) node().setWorldPosition({std::min(place->x, reach), place->y});
    });
  }

 protected:
  std::string_view poses() const override { return "born idle move die fall idle_fall"; }
  void perform(const Move&) override {
    for (int i = 0; i < 2; i++) summon("M16", position());
  }

 private:
  // It never comes nearer, and they keep to their target: before one that is too far away they would stand idle.
  float reachOfAllHeroes() const {
    float x = battlefield().entryLine;
    team().enemies.each([&](Actor& a) {
      if (a.actorType == EActorType::Hero) x = std::min(x, a.position().x + a.stat(StatKey::ATK_RANGE) - 0.1f);
    });
    return x;
  }
};
REGISTER(Enemy_Lava_Cocoon)

class Enemy_Lava_Cocoon_Spider : public Enemy {  // runs off at once, and carries nothing
 public:
  PROPS(Enemy_Lava_Cocoon_Spider, Enemy)
  void onActorSpawned() override {
    Enemy::onActorSpawned();
    soon(0.2f, [this] { state->to(State::StateMoveRandom); });
  }

 protected:
  void InitStat() override {
    Enemy::InitStat();
    stats->setBase(StatKey::GOLD_DROP, 0);
  }
};
REGISTER(Enemy_Lava_Cocoon_Spider)

}  // namespace Game::Combat
