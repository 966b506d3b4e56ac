/*
 * Sets the text and lets the object rise for one second, after which it destroys itself.
 */
#include "game/combat/spare/stat_floating.h"

namespace Game::Combat {
REGISTER(StatFloating)

void StatFloating::setData(std::string_view text) {
  _tmp->set(text);
  Vec2 up{0, node().onScreen() ? -Node::unit / 2 : 0.5f};
  moveTo(node(), node().position + up, {.seconds = 1, .ease = Ease::Linear, .done = [this] { node().destroy(); }});
}

}  // namespace Game::Combat
