#pragma once
// What a skill puts on the field, with health of its own: monsters turn to one that stands in their lane. How long it stands
// and what it does is the work of its class. It enters silently, so nobody counts it.
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class Obstacle : public Actor {
 public:
  PROPS(Obstacle, Actor)
  void onActorSpawned() override { isDie = false; }
  void onDespawn() override;
};

Actor* SpawnObstacle(const Prefab& prefab, Vec2 position, int line);  // on the castle's side

}  // namespace Game::Combat
