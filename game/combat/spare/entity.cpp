/*
 * Looks up the entity's animation controller once, when it is created, and keeps it for
 * Animation().
 */
#include "game/combat/spare/entity.h"
#include "game/combat/spare/animation_controller.h"

namespace Game {
REGISTER(Entity)

void Entity::created() {
  BaseBehaviour::created();
  animation_ = Ref<AnimationController>::lasting(node().getInChildren<AnimationController>());
}

}  // namespace Game
