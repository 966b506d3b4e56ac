/*
 * Looks up the animation controller under the entity's node once, at creation, and keeps it.
 */
#include "game/core/entity.h"
#include "game/core/animation_controller.h"

namespace Game {
REGISTER(Entity)

void Entity::created() {
  BaseBehaviour::created();
  animation_ = Ref<AnimationController>::lasting(node().getInChildren<AnimationController>());
}

}  // namespace Game
