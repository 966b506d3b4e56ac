#pragma once
// Where the battle takes place, for those who must not leave it. The battle's controller sets it when the map is there.
#include "game/prelude.h"

namespace Game::Combat {

struct Battlefield {
  float entryLine = 8.5f;  // x where monsters enter; nobody is pushed past it
};
Battlefield& battlefield();

}  // namespace Game::Combat
