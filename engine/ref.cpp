/*
 * Marks the shared life record as dead before the object gives up its hold on it.
 */
#include "engine/ref.h"

namespace engine {

Object::~Object() {
  if (!life_) return;
  life_->alive = false;
  AnyRef::drop(life_);
}

}  // namespace engine
