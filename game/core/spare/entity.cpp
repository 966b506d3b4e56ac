/*
 * Runs the base class's creation first, then keeps a reference to the AnimationController that
 * getInChildren finds.
 */
#include "game/core/spare/entity.h"
#include "game/core/spare/animation_controller.h"

namespace Game {
REGISTER(Entity)

void Entity::created() {
  BaseBehaviour::created();
  animation_ = Ref<AnimationController>::lasting(node().getInChildren<AnimationController>());
}

}  // namespace Game
