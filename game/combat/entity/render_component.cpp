/*
 * Answers whether the node is in view and passes changes on to onVisible.
 */
#include "game/combat/entity/render_component.h"
#include "engine/globals/time.h"
#include "engine/tree/camera.h"

namespace Game::Combat {
REGISTER(RenderComponent)

bool RenderComponent::isVisible() const {
  // frame_ takes the current number at once, so later calls in the same frame reuse the stored
  // answer.
  if (std::exchange(frame_, clock().frame) != clock().frame) isVisible_ = isInView(node());
  return isVisible_;
}
void RenderComponent::lateFrame() {
  if (!onVisible) return;
  if (bool now = isVisible(); now != std::exchange(told_, now)) onVisible(now);
}

}  // namespace Game::Combat
