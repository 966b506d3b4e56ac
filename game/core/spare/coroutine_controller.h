#pragma once
// Something that happens later.
//   CoroutineController::WaitAndDo(0.3f, [this] { show(); }, this);     not when this was switched off meanwhile
//   CoroutineController::WaitAndDo(0.3f, [] { ... });                   in any case, also after the scene has gone
// For more than one step write a routine (engine/tree/routine.h); these few are ready-made.
#include "engine/tree/routine.h"
#include "game/prelude.h"

namespace Game {

struct CoroutineController {
  static RoutineHandle WaitAndDo(float time, std::function<void()> onComplete, Component* host = nullptr,
                                 bool isRunWithoutTimeScale = false);
  // onBlink(true), onBlink(false) ... every blinkRate seconds, for blinkTime game seconds.
  static RoutineHandle Blink(float blinkTime, float blinkRate, std::function<void(bool)> onBlink,
                             std::function<void()> onComplete = nullptr, Component* host = nullptr,
                             bool isRunWithoutTimeScale = false);
};

namespace CoroutineUtils {
// Each frame a value between min and max, but never max itself: onFinish follows instead.
Routine Lerp(float duration, float minValue, float maxValue, std::function<void(float)> onStep,
             std::function<void()> onFinish = nullptr);
Routine Lerp(float duration, Vec2 minValue, Vec2 maxValue, std::function<void(Vec2)> onStep,
             std::function<void()> onFinish = nullptr);
Routine Blink(float duration, float blinkRate, std::function<void(bool)> onBlink, std::function<void()> onFinish = nullptr);
Routine WaitSeconds(float duration, std::function<void()> onFinish = nullptr);
}  // namespace CoroutineUtils

}  // namespace Game
