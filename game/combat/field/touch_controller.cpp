/*
 * Polls the input once a frame and hands the pointer's place to the listeners of each kind of
 * touch, after created() has put the controller into the running battle. The helpers at the end
 * tell touches on the UI from touches on the field.
 */
#include "game/combat/field/touch_controller.h"
#include "engine/platform/input.h"
#include "engine/ui/ui.h"

namespace Game {
REGISTER(TouchController)

void TouchController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Touch = this;
}
void TouchController::frame() {
  isTouching_ = input().isHeld();
  if (isTouching_) InvokeEvent(Touching);
  if (input().wentDown()) InvokeEvent(TouchDown);
  if (input().wentUp()) InvokeEvent(TouchUp);
}
// The enum value is the index into handlers_, so each TouchType needs its slot there.
void TouchController::InvokeEvent(TouchType type) { handlers_[type].call(input().pointer()); }

bool PointerUtils::IsPointerOverGameObject() {
  auto* touch = input().primary();
  return (touch && touch->overUi) || IsPointerOverGameObject(input().pointer());
}
bool PointerUtils::IsPointerOverGameObject(Vec2 screenPosition) { return isPointerOverUi(screenPosition); }
bool PointerUtils::IsPointerOverGameObject(const Node& canvas, Vec2 screenPosition) {
  for (Node* touched : touchedAt(screenPosition))
    if (touched->isInside(canvas)) return true;
  return false;
}

}  // namespace Game
