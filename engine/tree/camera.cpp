/*
 * Keeps the enabled cameras sorted and converts between world units, whose y points up, and screen
 * pixels, whose y points down. The first camera in the list gives the view for the conversions and
 * the visibility tests. Cameras enter the list in enabled() and must leave it in disabled(), as it
 * holds plain pointers.
 */
#include "engine/tree/camera.h"
#include "engine/globals/screen.h"
#include "engine/tree/runtime.h"
#include <algorithm>

namespace engine {

REGISTER(Camera)

namespace {
struct Cameras {
  std::vector<Camera*> all;
};

Mat viewOf(const Mat& camera, float size) {
  // A point `size` units above the camera lands on the screen's upper edge. The lower limit keeps
  // a size of zero or less from dividing by zero or flipping the picture.
  float scale = Screen::height / 2 / (std::max(size, 0.01f) * Node::unit);
  return Mat::translate(screen().width / 2, Screen::height / 2) * Mat::scale(scale, scale) * camera.inverse();
}
}  // namespace

Mat worldView() {
  Camera* main = Camera::main();
  return main ? main->view() : viewOf({}, 5);
}

Camera* Camera::main() { return all().empty() ? nullptr : all().front(); }
const std::vector<Camera*>& Camera::all() { return Runtime::current().state<Cameras>().all; }
std::uint32_t Camera::layerMask() const {
  if (layers.empty()) return worldLayers;
  std::uint32_t shown = 0;
  for (Layer layer : layers) shown |= mask(layer);
  return shown;
}
Mat Camera::view() const { return viewOf(node().matrix(), size); }
void Camera::enabled() {
  auto& all = Runtime::current().state<Cameras>().all;
  // Goes in before the first camera of a higher order, so among equals the one enabled earlier
  // stays in front.
  all.insert(std::find_if(all.begin(), all.end(), [this](Camera* other) { return other->order > order; }), this);
}
void Camera::disabled() { std::erase(Runtime::current().state<Cameras>().all, this); }

Vec2 worldToScreen(Vec2 world) { return worldView() * Vec2{world.x * Node::unit, -world.y * Node::unit}; }
Vec2 screenToWorld(Vec2 at) {
  Vec2 p = worldView().inverse() * at;
  return {p.x / Node::unit, -p.y / Node::unit};
}
Rect viewedWorld() {
  Rect seen = worldView().inverse().bounds({0, 0, screen().width, Screen::height});
  // The lower edge in pixels becomes the smallest y in units. An upright camera of size 5 at
  // height 2 sees -7 to 3 downwards, which gives y -3 and height 10.
  return {seen.x / Node::unit, -(seen.y + seen.h) / Node::unit, seen.w / Node::unit, seen.h / Node::unit};
}

static bool isAnyIn(const Node& node, const Mat& matrix, const Rect& seen) {
  for (auto& component : node.components())
    if (component->isEnabled())
      if (auto bounds = component->bounds(); bounds && matrix.bounds(*bounds).overlaps(seen)) return true;
  bool found = false;
  // The callback can't end the walk, so once something is found the remaining children are passed
  // over without a test. An inactive child hides everything below it.
  node.eachChild(
      [&](Node& child) { found = found || (child.activeSelf() && isAnyIn(child, matrix * child.localMatrix(), seen)); });
  return found;
}
bool isInView(const Node& node) {
  return node.active() && isAnyIn(node, worldView() * node.matrix(), {0, 0, screen().width, Screen::height});
}
bool isInView(const Component& drawn) {
  auto bounds = drawn.bounds();
  return bounds && drawn.node().active() &&
         (worldView() * drawn.node().matrix()).bounds(*bounds).overlaps({0, 0, screen().width, Screen::height});
}

}  // namespace engine
