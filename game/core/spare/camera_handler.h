#pragma once
// One finger moves the camera, two bring it nearer or farther. The home map has its own way (MapDragZoom).
#include "engine/tree/camera.h"
#include "game/prelude.h"

namespace Game {

class CameraHandler : public Component {
 public:
  PROPS(CameraHandler, Component)
  PROP(Ref<Camera>, camera_GameObject);
  void frame() override;

 private:
  Vec2 start_, second_, first_;  // places in the world under the fingers, at the last frame
  float between_ = 0;
  int fingers_ = 0;
  bool isZooming_ = false;  // until every finger is lifted
};

class CameraScroll : public Component {
 public:
  PROPS(CameraScroll, Component)
};

}  // namespace Game
