#pragma once
// Plain objects that fly to a goal: MoveCurve2 steers towards it in a bend, as souls do.
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game::Combat {

// A point of the arc that leads from one place over `way` when time goes from 0 to 1.
inline Vec2 arcPoint(Vec2 from, Vec2 way, float gravity, float t) {
  return from + Vec2{way.x * t, (way.y + gravity / 2) * t - gravity / 2 * t * t};
}

class MoveCurve2 : public Component {
 public:
  PROPS(MoveCurve2, Component)
  void initialize(float unitsASecond, Node& goal, std::function<void()> arrived);
  void move() { isMoving_ = true; }
  void stop() { isMoving_ = false; }
  void frame() override;
  void disabled() override { stop(); }

 private:
  Ref<Node> goal_;
  std::function<void()> arrived_;
  float speed_ = 0;
  bool isMoving_ = false;
};

}  // namespace Game::Combat
