#pragma once
// Ghosts fade in: for 3.7 seconds nothing touches them, and they do nothing.
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game::Combat {

class GhostAtValan : public Component {
 public:
  PROPS(GhostAtValan, Component)
  void appear();  // at each spawn
};

}  // namespace Game::Combat
