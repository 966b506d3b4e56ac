/*
 * Ends an object's life for its references: they read as empty, and the last holder frees the
 * shared record.
 */
#include "engine/types/ref.h"

namespace engine {

Object::~Object() {
  if (!life_) return;
  life_->alive = false;
  AnyRef::drop(life_);
}

void AnyRef::failEmpty(std::string_view type) { fail("there is no " + std::string(type) + " any more, or there never was"); }

}  // namespace engine
