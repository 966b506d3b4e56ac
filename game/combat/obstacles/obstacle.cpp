#include "game/combat/obstacles/obstacle.h"
#include "engine/pool.h"
#include "game/combat/entity/battlefield.h"

namespace Game::Combat {
REGISTER(Obstacle)

void Obstacle::onDespawn() {
  isDie = true;
  battlefield().leave(*this);
  release(node());
}

}  // namespace Game::Combat
