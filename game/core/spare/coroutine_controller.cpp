/*
 * Ready-made routines for waiting, blinking and gliding between two values. CoroutineController
 * starts its routines at once, bound to the host if there is one, while CoroutineUtils hands the
 * Routine back to the caller. The routines take their functions by value, since they outlive the
 * call that made them. An empty onComplete or onFinish is skipped, but onBlink and onStep must be
 * set.
 */
#include "game/core/spare/coroutine_controller.h"
#include "engine/globals/time.h"

namespace Game {

namespace {
WaitFor pause(float seconds, bool real) { return real ? RealSeconds(seconds) : Seconds(seconds); }

Routine waitAndDo(float time, std::function<void()> onComplete, bool real) {
  co_await pause(time, real);
  if (onComplete) onComplete();
}
Routine blinkUntil(float blinkTime, float blinkRate, std::function<void(bool)> onBlink, std::function<void()> onComplete,
                   bool real) {
  double end = clock().now + blinkTime;
  // With 1 second at a rate of 0.4 the calls come at about 0, 0.4 and 0.8: true, false, true. The
  // last state can thus be true, and onComplete has to set the one that shall remain.
  for (bool state = true; clock().now < end; state = !state) {
    onBlink(state);
    co_await pause(blinkRate, real);
  }
  if (onComplete) onComplete();
}
template <class Value>
Routine lerpValue(float duration, Value min, Value max, std::function<void(Value)> onStep, std::function<void()> onFinish) {
  // The first step gives min exactly. A duration of 0 skips the loop, so nothing is divided by
  // zero and onFinish runs at once.
  for (float elapsed = 0; elapsed < duration; elapsed += dt()) {
    onStep(lerp(min, max, elapsed / duration));
    co_await EndOfFrame();
  }
  if (onFinish) onFinish();
}
}  // namespace

RoutineHandle CoroutineController::WaitAndDo(float time, std::function<void()> onComplete, Component* host,
                                             bool isRunWithoutTimeScale) {
  return startRoutine(waitAndDo(time, std::move(onComplete), isRunWithoutTimeScale), host);
}
RoutineHandle CoroutineController::Blink(float blinkTime, float blinkRate, std::function<void(bool)> onBlink,
                                         std::function<void()> onComplete, Component* host, bool isRunWithoutTimeScale) {
  return startRoutine(blinkUntil(blinkTime, blinkRate, std::move(onBlink), std::move(onComplete), isRunWithoutTimeScale),
                      host);
}

Routine CoroutineUtils::Lerp(float duration, float min, float max, std::function<void(float)> onStep,
                             std::function<void()> onFinish) {
  return lerpValue<float>(duration, min, max, std::move(onStep), std::move(onFinish));
}
Routine CoroutineUtils::Lerp(float duration, Vec2 min, Vec2 max, std::function<void(Vec2)> onStep,
                             std::function<void()> onFinish) {
  return lerpValue<Vec2>(duration, min, max, std::move(onStep), std::move(onFinish));
}
Routine CoroutineUtils::Blink(float duration, float blinkRate, std::function<void(bool)> onBlink,
                              std::function<void()> onFinish) {
  bool state = false;
  // Counts the intended pauses, not the time that really passed: 1 second at 0.25 makes four
  // calls, the last with false. blinkRate must be above 0, or elapsed never grows.
  for (float elapsed = 0; elapsed < duration; elapsed += blinkRate) {
    onBlink(state = !state);
    co_await Seconds(blinkRate);
  }
  if (onFinish) onFinish();
}
Routine CoroutineUtils::WaitSeconds(float duration, std::function<void()> onFinish) {
  // Adds up whole frames, so the end can come up to a frame late.
  for (float elapsed = 0; elapsed < duration; elapsed += dt()) co_await EndOfFrame();
  if (onFinish) onFinish();
}

}  // namespace Game
