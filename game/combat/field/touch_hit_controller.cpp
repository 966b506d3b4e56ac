#include "game/combat/field/touch_hit_controller.h"
#include "engine/platform/input.h"
#include "engine/tree/camera.h"

namespace Game {
REGISTER(TouchHitController)

void TouchHitController::firstFrame() {
  hitPool_ = PoolController::CreatePool("effects/gui_touch_hit", &node());
  hitPool_->Recycle(hitPool_->Get());  // one is ready for the first tap
}
void TouchHitController::frame() {
  if (input().wentDown()) CreateHit(screenToWorld(input().pointer()));
}
void TouchHitController::CreateHit(Vec2 worldPosition) {
  auto* hit = hitPool_ ? hitPool_->Get() : nullptr;
  if (!hit) return;
  hit->node().setWorldPosition(worldPosition);
  hit->node().rotation = 0;
  hit->node().setActive(true);  // its template says when it ends
}

}  // namespace Game
