/*
 * Shakes the node it sits on, and lets code without a reference to it ask for that through
 * shakeBattle.
 */
#include "game/combat/field/camera_effect.h"

namespace Game {
REGISTER(CameraEffect)

void CameraEffect::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->CameraEffect = this;
}
void CameraEffect::Shake(int vibrato, float duration, float xStrength, float yStrength) {
  // Finishing the old shake first keeps its offset from becoming the place the new one starts
  // from.
  shake_.kill(true);  // back to its place
  shake_ = shakePosition(node(), {.strength = {xStrength, yStrength}, .vibrato = vibrato}, {.seconds = duration});
}
void shakeBattle(int vibrato) {
  if (auto* battle = runningBattle(); battle && battle->CameraEffect)
    battle->CameraEffect->Shake(vibrato, 0.25f, 0.05f, 0.05f);
}

}  // namespace Game
