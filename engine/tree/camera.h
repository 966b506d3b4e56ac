#pragma once
// How the world gets onto the screen. A scene may have several cameras, drawn by `order`, each with its layers;
// they show the same part of the world.
#include "engine/tree/node.h"

namespace engine {

constexpr std::uint32_t worldLayers = ~mask(Layer::UI);

class Camera : public Component {
 public:
  PROPS(Camera, Component)
  PROP(float, size) = 5;  // half of what it shows from top to bottom, in units
  PROP(int, order) = 0;
  PROP(std::vector<Layer>, layers);          // none = all but UI
  static Camera* main();                     // the one with the lowest order; null when the scene has none
  static const std::vector<Camera*>& all();  // by order
  std::uint32_t layerMask() const;
  Mat view() const;  // from pixels of the world's root to those of the screen
  void enabled() override;
  void disabled() override;
};

Mat worldView();  // as the main camera has it; without one: as one of size 5 at 0,0
Vec2 worldToScreen(Vec2 world);
Vec2 screenToWorld(Vec2 screen);
Rect viewedWorld();  // in units

// Is any picture of the node, or below it, in the view of the main camera? Decided from bounds, also without a window.
bool isInView(const Node& node);
bool isInView(const Component& drawn);  // it alone, also while it is switched off

}  // namespace engine
