/*
 * Draws trees of nodes, the components of each node before its children, so that children lie on
 * top. Matrix and alpha are handed down as arguments; the clip, `grows` and drawnOff are shared,
 * and drawNode puts them back before it returns. drawScreens begins at the listed parts,
 * drawScreenPart at one node, which it lays out first.
 */
#include "engine/ui/canvases.h"
#include "engine/ui/layout.h"

namespace engine {

static bool drawnOff = false;
bool isDrawnOff() { return drawnOff; }

static void drawNode(Node& node, Painter& painter, const Mat& above, float alpha) {
  alpha *= node.alpha;
  Box* box = node.box();
  if (box)
    if (auto* group = Layout::group(node)) alpha *= group->alpha;
  if (alpha < 0.002f) return;
  Mat own = above * node.localMatrix();
  float grows = painter.grows;
  if (box && Layout::comes(node) && node.scale.x > 0) painter.grows /= node.scale.x;
  for (std::size_t i = 0; i < node.components().size(); i++) {
    Component& c = *node.components()[i];
    if (!c.isEnabled()) continue;
    // Set again for each component, as one may change it while drawing; a flipped Image does.
    painter.matrix = own;
    painter.alpha = alpha;
    try {
      c.draw(painter);
    } catch (...) { reportFailure(node.name); }
  }
  bool clips = box && Layout::clips(node), wasOff = drawnOff;
  if (box)
    if (auto* button = Layout::button(node); button && button->looksOff()) drawnOff = true;
  if (clips) {
    painter.matrix = own;
    painter.pushClip(box->rect());
  }
  node.eachChild([&](Node& child) {
    // Lifted children are drawn from their own entry in the list and would otherwise appear twice.
    if (child.activeSelf() && !(child.box() && Layout::lifted(child))) drawNode(child, painter, own, alpha);
  });
  if (clips) painter.popClip();
  drawnOff = wasOff;
  painter.grows = grows;
}

void drawScreens(Painter& painter) {
  // A copy, so that changes to the list while drawing do not disturb the loop.
  auto parts = canvases().parts;
  for (auto& part : parts) {
    if (!part.node || part.node->isDying() || !part.node->active()) continue;
    float alpha = 1;
    for (Node* n = part.node->parent(); n; n = n->parent()) alpha *= n->alpha;
    drawNode(*part.node, painter, matrixAbove(*part.node), alpha);
  }
}

void drawScreenPart(Node& node, Painter& painter) {
  Layout::run(node);
  drawNode(node, painter, painter.matrix, painter.alpha);
}

}  // namespace engine
