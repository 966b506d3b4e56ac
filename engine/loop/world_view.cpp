// What is painted: the world, as each camera sees it, and the screens above it.
#include "engine/drawing/leftovers.h"
#include "engine/globals/screen.h"
#include "engine/text/text.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/ui/canvases.h"
#include "engine/window/window.h"
#include <algorithm>

namespace engine {

namespace {
// What the world shows in one frame, found in one walk. Kept, so that frames do not allocate.
struct WorldView {
  // One component-bearing node or one screen part, with everything painting needs already worked
  // out, so that sorting can tear it away from its parents.
  struct Entry {
    float depth;
    std::uint32_t place;  // in the tree
    Layer layer;
    float alpha;
    Mat matrix;
    const Node* node;
  };
  std::vector<Entry> entries;

  // Depth, alpha and matrix go down by value, so that no branch disturbs its siblings. A
  // switched-off node hides all below it.
  void collect(const Node& node, const Mat& above, float depth, float alpha) {
    if (!node.activeSelf() || (node.box() && node.box()->canvas)) return;
    if (node.box()) {  // a part of a screen, drawn as one
      if (node.depth) depth = *node.depth;
      // Taken with the matrix and alpha from above, without the node's own, and its children are
      // not walked: drawScreenPart gets the whole node.
      entries.push_back({depth, std::uint32_t(entries.size()), node.layer, alpha, above, &node});
      return;
    }
    alpha *= node.alpha;
    if (alpha <= 0) return;
    Mat matrix = above * node.localMatrix();
    // A depth of its own wins over sorting by y; children inherit either until one of them sets
    // another.
    if (node.depth) depth = *node.depth;
    else if (node.sortsByY) depth = node.worldPosition().y;
    if (!node.components().empty())
      entries.push_back({depth, std::uint32_t(entries.size()), node.layer, alpha, matrix, &node});
    node.eachChild([&](Node& child) { collect(child, matrix, depth, alpha); });
  }
  // The greater depth is painted first and so lies behind. std::sort does not keep the order of
  // equals, therefore the place decides: depths 2, 0, 2 are painted as places 0, 2, 1.
  void sort() {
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
        // Set anew for each component, because draw gets the painter by reference and may leave it
        // changed.
        painter.matrix = view * entry.matrix;
        painter.alpha = entry.alpha;
        try {
          component->draw(painter);
        } catch (...) { reportFailure(entry.node->name); }
      }
    }
  }
};
}  // namespace

void Runtime::draw() {
  auto& world = state<WorldView>();
  world.entries.clear();
  for (const Node* root : {scene_.get(), lasting_.get()}) world.collect(*root, {}, 0, 1);
  world.sort();

  setTextScale(pixelScale());
  auto& batch = screenBatch();
  // Run here and also handed to Leftovers; it begins the batch itself and only reads the sorted
  // entries, so that it can be repeated.
  auto paint = [&] {
    batch.begin(screen().width, pixelScale());
    Painter painter(batch);
    if (Camera::all().empty()) world.paint(painter, worldView(), worldLayers);
    // One walk and one sort serve all cameras; a later camera paints over an earlier one.
    for (Camera* camera : Camera::all()) world.paint(painter, camera->view(), camera->layerMask());
    // The world's painting leaves its last matrix and alpha behind; the screens start from pixels
    // and full alpha.
    painter.matrix = {};
    painter.alpha = 1;
    drawScreens(painter);
  };
  paint();
  state<Leftovers>().clear(batch, paint);
}

}  // namespace engine
