/*
 * Decides what of the world is seen, and where. Runtime::draw collects the visible nodes of both
 * trees once, sorts them by depth and paints them for each camera in turn, with the screens on
 * top. Cameras enter a list sorted by their order when enabled and leave it when disabled; the
 * first one is the main camera, whose view also serves the conversions between world and screen
 * and the tests for visibility.
 */
#include "engine/camera.h"
#include "engine/frames/leftovers.h"
#include "engine/loop.h"
#include "engine/runtime.h"
#include "engine/ui.h"
#include "engine/window.h"
#include <algorithm>

namespace engine {

REGISTER(Camera)

namespace {
struct Cameras {
  std::vector<Camera*> all;
};

// What the world shows in one frame, found in one walk. Kept, so that frames do not allocate.
struct WorldView {
  struct Entry {
    float depth;
    std::uint32_t place;  // in the tree
    Layer layer;
    float alpha;
    Mat matrix;
    const Node* node;
  };
  std::vector<Entry> entries;

  // Depth and alpha are handed down: a node without a depth of its own takes that of its parent,
  // and alpha multiplies, so at 0 the whole branch is left out. A box is entered with the matrix
  // and alpha from above, and its children are not walked.
  void collect(const Node& node, const Mat& above, float depth, float alpha) {
    if (!node.activeSelf() || (node.box() && node.box()->canvas)) return;
    if (node.box()) {  // a part of a screen, drawn as one
      if (node.depth) depth = *node.depth;
      entries.push_back({depth, std::uint32_t(entries.size()), node.layer, alpha, above, &node});
      return;
    }
    alpha *= node.alpha;
    if (alpha <= 0) return;
    Mat matrix = above * node.localMatrix();
    if (node.depth) depth = *node.depth;
    else if (node.sortsByY) depth = node.worldPosition().y;
    if (!node.components().empty())
      entries.push_back({depth, std::uint32_t(entries.size()), node.layer, alpha, matrix, &node});
    node.eachChild([&](Node& child) { collect(child, matrix, depth, alpha); });
  }
  void sort() {
    // The greatest depth is painted first and so lies behind. Equal depths follow the tree;
    // std::sort does not keep their order by itself, so place has to decide.
    std::sort(entries.begin(), entries.end(),
              [](const Entry& a, const Entry& b) { return a.depth != b.depth ? a.depth > b.depth : a.place < b.place; });
  }
  void paint(Painter& painter, const Mat& view, std::uint32_t layers) const {
    for (auto& entry : entries) {
      if (!(mask(entry.layer) & layers)) continue;
      if (entry.node->box()) {
        painter.matrix = view * entry.matrix;
        painter.alpha = entry.alpha;
        drawScreenPart(const_cast<Node&>(*entry.node), painter);
        continue;
      }
      for (auto& component : entry.node->components()) {
        if (!component->isEnabled()) continue;
        // Set for each component, so that nothing one of them does to the painter reaches the
        // next.
        painter.matrix = view * entry.matrix;
        painter.alpha = entry.alpha;
        try {
          component->draw(painter);
        } catch (...) { reportFailure(entry.node->name); }
      }
    }
  }
};

constexpr std::uint32_t worldLayers = ~mask(Layer::UI);

Mat viewOf(const Mat& camera, float size) {
  // size is half the height that is seen, in world units: with 5, a point 5 units above the camera
  // lands on the upper edge. The lower limit prevents a division by zero.
  float scale = Screen::height / 2 / (std::max(size, 0.01f) * Node::unit);
  return Mat::translate(screen().width / 2, Screen::height / 2) * Mat::scale(scale, scale) * camera.inverse();
}
Mat mainView() {
  Camera* main = Camera::main();
  return main ? main->view() : viewOf({}, 5);
}
}  // namespace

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
  // Goes before the first camera of a higher order, so cameras of equal order stay in the order in
  // which they were enabled.
  all.insert(std::find_if(all.begin(), all.end(), [this](Camera* other) { return other->order > order; }), this);
}
void Camera::disabled() { std::erase(Runtime::current().state<Cameras>().all, this); }

// In the world y points up, on the screen down, hence the minus here and in the functions below.
Vec2 worldToScreen(Vec2 world) { return mainView() * Vec2{world.x * Node::unit, -world.y * Node::unit}; }
Vec2 screenToWorld(Vec2 at) {
  Vec2 p = mainView().inverse() * at;
  return {p.x / Node::unit, -p.y / Node::unit};
}
Rect viewedWorld() {
  Rect seen = mainView().inverse().bounds({0, 0, screen().width, Screen::height});
  // The lower edge of the screen becomes the smallest y of the world: with a unit of 100, a view
  // from 0 to 500 gives y = -5 and a height of 5.
  return {seen.x / Node::unit, -(seen.y + seen.h) / Node::unit, seen.w / Node::unit, seen.h / Node::unit};
}

static bool isAnyIn(const Node& node, const Mat& matrix, const Rect& seen) {
  for (auto& component : node.components())
    if (component->isEnabled())
      if (auto bounds = component->bounds(); bounds && matrix.bounds(*bounds).overlaps(seen)) return true;
  bool found = false;
  // Once something is found, the remaining children are skipped over without being tested.
  node.eachChild(
      [&](Node& child) { found = found || (child.activeSelf() && isAnyIn(child, matrix * child.localMatrix(), seen)); });
  return found;
}
bool isInView(const Node& node) {
  return node.active() && isAnyIn(node, mainView() * node.matrix(), {0, 0, screen().width, Screen::height});
}
bool isInView(const Component& drawn) {
  auto bounds = drawn.bounds();
  return bounds && drawn.node().active() &&
         (mainView() * drawn.node().matrix()).bounds(*bounds).overlaps({0, 0, screen().width, Screen::height});
}

void Runtime::draw() {
  auto& world = state<WorldView>();
  world.entries.clear();
  // The scene goes first, so at equal depth the lasting nodes are painted over it.
  for (const Node* root : {scene_.get(), lasting_.get()}) world.collect(*root, {}, 0, 1);
  world.sort();

  setTextScale(pixelScale());
  auto& batch = screenBatch();
  auto paint = [&] {
    batch.begin(screen().width, pixelScale());
    Painter painter(batch);
    // Without a camera the world is still shown, through the default view of mainView.
    if (Camera::all().empty()) world.paint(painter, mainView(), worldLayers);
    for (Camera* camera : Camera::all()) world.paint(painter, camera->view(), camera->layerMask());
    // The last entry has left its own matrix and alpha in the painter.
    painter.matrix = {};
    painter.alpha = 1;
    drawScreens(painter);
  };
  paint();
  // paint begins the batch anew and uses entries that are already collected, so it can run again
  // within the same frame.
  state<Leftovers>().clear(batch, paint);
}

}  // namespace engine
