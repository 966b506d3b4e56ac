/*
 * Takes an obstacle from the pool, gives it its lane and enters it on the castle's side.
 * Despawning marks it dead and takes it off the battlefield before its node goes back.
 */
#include "game/combat/obstacles/obstacle.h"
#include "engine/templates/pool.h"
#include "game/combat/field/battlefield.h"

namespace Game::Combat {
REGISTER(Obstacle)

void Obstacle::onDespawn() {
  isDie = true;
  battlefield().leave(*this);
  release(node());
}
Actor* SpawnObstacle(const Prefab& prefab, Vec2 position, int line) {
  auto& actor = take(prefab, position).need<Actor>();
  actor.line = line;
  battlefield().enter(actor, battlefield().castle);
  return &actor;
}

}  // namespace Game::Combat
