#pragma once
// Heroes that bosses reach for.
#include "game/combat/entity/actor.h"

namespace Game::Combat {

// One of them by chance, null when there is none. Whoever leaves the wall in a skill cannot be held: it would never come
// back.
Actor* randomHero(const Actor& foe, bool toHold);

}  // namespace Game::Combat
