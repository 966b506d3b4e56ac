/*
 * Hands out the Battlefield that the current runtime keeps as its state.
 */
#include "game/combat/entity/battlefield.h"
#include "engine/runtime.h"

namespace Game::Combat {
Battlefield& battlefield() { return Runtime::current().state<Battlefield>(); }
}  // namespace Game::Combat
