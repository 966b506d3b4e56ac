/*
 * Moves and zooms a camera by touch, once a frame. Each frame compares the world places under the
 * fingers with those kept from the last one; when the number of fingers changes, it only takes new
 * places. After a zoom, dragging waits until every finger is lifted.
 */
#include "game/core/spare/camera_handler.h"
#include "engine/platform/input.h"

namespace Game {
REGISTER(CameraHandler)
REGISTER(CameraScroll)

void CameraHandler::frame() {
  constexpr float smallestSize = 0.5f;  // nearer would turn the picture over
  auto& touches = input().touches();
  int fingers = int(touches.size());
  bool isNew = std::exchange(fingers_, fingers) != fingers;
  if (fingers == 0) isZooming_ = false;
  if (fingers == 1 && !isZooming_) {
    if (!isNew) camera_GameObject->node().position += start_ - screenToWorld(touches[0].at);
    // Measured again, because moving the camera changed the place under the finger.
    start_ = screenToWorld(touches[0].at);
  }
  if (fingers != 2) return;
  isZooming_ = true;
  Vec2 first = screenToWorld(touches[0].at), second = screenToWorld(touches[1].at);
  float between = distance(second, first_);
  if (!isNew && second != second_) {
    float step = distance(second, second_);
    // Fingers drawing together enlarge the view, by the way the second finger went.
    camera_GameObject->size = std::max(camera_GameObject->size + (between < between_ ? step : -step), smallestSize);
    first = screenToWorld(touches[0].at), second = screenToWorld(touches[1].at);
  }
  first_ = first;
  second_ = second;
  between_ = distance(second, first);
}

}  // namespace Game
