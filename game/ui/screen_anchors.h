#pragma once
// Objects of the world that keep to the edges of the screen, whatever its shape.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class AnchorMultiResolution : public Component {
 public:
  enum ScreenAnchor : std::uint8_t {
    TopLeft,
    TopCenter,
    TopRight,
    CenterLeft,
    Center,
    CenterRight,
    BottomLeft,
    BottomCenter,
    BottomRight
  };
  PROPS(AnchorMultiResolution, Component)
  PROP(ScreenAnchor, anchor) = Center;
  PROP(float, orthoSize) = 1;  // that of the camera, if there is one
  PROP(bool, viewOnUpdate) = true;
  PROP(float, pixelInsetX) = 0;
  PROP(float, pixelInsetY) = 0;
  PROP(float, xTransform) = 0;  // further offset in the world
  PROP(float, yTransform) = 0;
  void setAnchor();
  Vec2 getAnchor(ScreenAnchor wanted) const;  // from the camera, in units, unrounded
  void created() override { setAnchor(); }

 private:
  Ref<Camera> mainCamera;
  float screenX = 0, screenY = 0, pixelFactor = 1, privInsetX = 0, privInsetY = 0;
};

// A picture that covers the camera's view.
class AutoStretchSprite : public Component {
 public:
  PROPS(AutoStretchSprite, Component)
  PROP(bool, KeepAspectRatio) = true;
  PROP(bool, ExecuteOnUpdate) = true;
  void Resize(bool keepAspect);
  void firstFrame() override { Resize(KeepAspectRatio); }
  void frame() override {
    if (ExecuteOnUpdate) Resize(KeepAspectRatio);
  }
};

class SetGrid : public Component {  // repeats its picture
 public:
  PROPS(SetGrid, Component)
  PROP(float, X) = 1;
  PROP(float, Y) = 1;
  void firstFrame() override { need<Image>().tiles = {X, Y}; }
};

}  // namespace Game
