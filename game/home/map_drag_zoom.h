#pragma once
// Slides the view along the map: the grabbed point stays under the finger, and the map glides on when it is let go. Two
// fingers or the wheel bring it nearer.
// Stands on the camera's object. At the start it chooses the difficulty that the player is working on.
#include "engine/tree/camera.h"
#include "game/home/stage_map.h"

namespace Game {

class MapDragZoom : public Component {
 public:
  PROPS(MapDragZoom, Component)
  PROP(Ref<Camera>, cam);
  PROP(Ref<StageMap>, _scrollMap);
  PROP(Ref<Node>, _anchorLeftCenter);
  PROP(float, inertiaDampingVal) = 1.12f;     // divides the glide 60 times a second
  PROP(float, minSize) = 4;                   // half of what is seen from top to bottom when nearest
  PROP(float, maxSize) = 9;                   // and farthest; never more than the map has
  PROP(float, touchZoomSpeed) = 0.01f;        // for each pixel
  void SetDragAtBegin(int stageId);           // shows that stage
  void Grab(int touch) { grabbed_ = touch; }  // a finger on a marker that moves means the map

  int startPriority() const override { return -10; }  // before all that shows the difficulty
  void firstFrame() override;
  void frame() override;

 private:
  void chooseMap();
  void place(float x);
  void zoom(float pixels);
  float farthest() const;                 // all of the map between the screen's top and the bar
  static constexpr float bottomBar = 80;  // pixels of the screen that show no map
  float originalWS = 0;                   // where the map was grabbed, in the world
  float inertia_ = 0;                     // units in a sixtieth of a second
  bool wasDown = false, isMoving_ = false;
  int grabbed_ = -1;
  float apart_ = 0;  // two fingers, in the last frame
};

}  // namespace Game
