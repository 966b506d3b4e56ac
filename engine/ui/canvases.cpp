/*
 * Keeps the canvases and the lifted nodes of the current runtime in one sorted list, lays their
 * trees out and finds the matrix that leads each of them to the screen. addCanvas and liftAbove
 * enter a node, restoreLift takes a lifted one out again, and layoutScreens walks the list.
 */
#include "engine/ui/canvases.h"
#include "engine/tree/runtime.h"
#include "engine/ui/layout.h"
#include <algorithm>

namespace engine {

Canvases& canvases() { return Runtime::current().state<Canvases>(); }

// Adding a node again moves it, as its old entry goes first. A new part stands behind its equals:
// with orders 0, 5, 5, 9 another 5 becomes the fourth.
void Canvases::add(Node& node, int order) {
  std::erase_if(parts, [&](const Part& p) { return !p.node || p.node == &node; });
  auto after = std::find_if(parts.begin(), parts.end(), [&](const Part& p) { return p.order > order; });
  parts.insert(after, {Ref<Node>::lasting(&node), order});
}
void Canvases::remove(Node& node) {
  std::erase_if(parts, [&](const Part& p) { return !p.node || p.node == &node; });
}

void addCanvas(Node& node, int order) {
  if (!node.box()) node.setBox(std::make_unique<Box>());
  node.box()->canvas = true;
  canvases().add(node, order);
}
void liftAbove(Node& node, int order) {
  canvases().add(node, order);
  if (node.box()) Layout::lifted(node) = true;
}
void restoreLift(Node& node) {
  if (node.box() && node.box()->canvas) return;
  canvases().remove(node);
  if (node.box()) Layout::lifted(node) = false;
}

static bool isOnCanvas(const Node& node) {
  for (const Node* n = &node; n && n->box(); n = n->parent())
    if (n->box()->canvas) return true;
  return false;
}
Mat matrixAbove(const Node& node) {
  if (node.box() && node.box()->canvas) return {};
  Mat above = node.parent() ? node.parent()->matrix() : Mat{};
  if (isOnCanvas(node)) return above;
  Vec2 origin = worldToScreen({0, 0}), right = worldToScreen({1, 0}), up = worldToScreen({0, 1});
  // Pixels count downwards, so the height is origin minus up. If a world unit covers 50 pixels and
  // Node::unit were 100, the scale would be 0.5.
  return Mat{(right.x - origin.x) / Node::unit, 0, 0, (origin.y - up.y) / Node::unit, origin.x, origin.y} * above;
}

void layoutScreens() {  // and what was lifted out of the world
  // A lifted node that still hangs below a canvas gets its layout from there.
  for (auto& part : canvases().parts)
    if (part.node && part.node->box() && part.node->active() && (part.node->box()->canvas || !isOnCanvas(*part.node)))
      layoutNow(*part.node);
}

Vec2 screenPlace(const Node& node) {
  return matrixAbove(node) * node.localMatrix() * (node.box() ? node.box()->size * 0.5f : Vec2{});
}

}  // namespace engine
