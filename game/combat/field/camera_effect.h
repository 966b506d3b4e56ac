#pragma once
// Shakes the battle's camera at heavy blows.
#include "game/combat/field/base_behaviour.h"

namespace Game {

class CameraEffect : public BaseBehaviour {
 public:
  PROPS(CameraEffect, BaseBehaviour)
  // Strengths in units. A running shake ends first, so that two never add up.
  void Shake(int vibrato, float duration, float xStrength, float yStrength);
  void created() override;

 private:
  TweenHandle shake_;
};
void shakeBattle(int vibrato);  // as blows and skills do: 20 for a plain one. Nothing outside battles

}  // namespace Game
