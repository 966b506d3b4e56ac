/*
 * Plays the whole life of a floating energy mark from created(), with the timings of its
 * properties.
 */
#include "game/progression/energy_effects.h"

namespace Game {
REGISTER(SubEnergy)
REGISTER(AddEnergy)

void SubEnergy::created() {
  node().scale = {0, 0};
  scaleTo(node(), {1, 1}, {.seconds = grow, .ease = Ease::Linear});
  moveTo(node(), node().position + Vec2{0, -Node::unit}, {.seconds = rise, .ease = Ease::Linear, .delay = grow});
  fadeTo(node(), 0, {.seconds = fade, .ease = Ease::Linear, .delay = fadeAfter});
  // Waits for whichever ends last, movement or fade: by default max(0.2 + 0.5, 0.35 + 0.2) = 0.7
  // seconds.
  tween(node(), {.seconds = std::max(grow + rise, fadeAfter + fade), .done = [this] { node().destroy(); }});
}

}  // namespace Game
