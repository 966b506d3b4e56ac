#pragma once
// Shakes the battle's camera at heavy blows.
#include "game/core/base_behaviour.h"

namespace Game {

class CameraEffect : public BaseBehaviour {
 public:
  PROPS(CameraEffect, BaseBehaviour)
  // Strengths in units. A running shake ends first, so that two never add up. The usual one: 20, 0.25, 0.05, 0.05.
  void Shake(int vibrato, float duration, float xStrength, float yStrength);
  void created() override;

 private:
  TweenHandle shake_;
};

}  // namespace Game
