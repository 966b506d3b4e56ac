#pragma once
// A small flash wherever the player taps.
#include "game/combat/field/pool_controller.h"

namespace Game {

class TouchHitController : public Component {
 public:
  PROPS(TouchHitController, Component)
  void CreateHit(Vec2 worldPosition);
  void firstFrame() override;
  void frame() override;

 private:
  Ref<PoolController> hitPool_;
};

}  // namespace Game
