/*
 * Components that show, restart or destroy things after a time. Delay counts down in its own frame
 * hook, so it can be paused and sped up; the others hand a function to a timer and leave it.
 */
#include "game/core/spare/delay.h"
#include "engine/figures/effect.h"
#include "engine/tree/schedule.h"

namespace Game {
REGISTER(Delay)
REGISTER(Delay02)
REGISTER(Delay_Add)
REGISTER(TimeDestroyer)

void Delay::SetChildrenActive(bool active) {
  node().eachChild([active](Node& child) { child.setActive(active); });
}
void Delay::enabled() {
  SetChildrenActive(false);
  TakeEffect();
}
void Delay::TakeEffect() {
  isFinished_ = false;
  left_ = delayTime;
}
void Delay::SetSpeed(float speed) {
  // Shortens only what is left: 0.6 seconds at speed 2 become 0.3. Further calls multiply.
  if (speed > 0) left_ /= speed;
}
void Delay::OnDelayFinished() {
  isFinished_ = true;
  SetChildrenActive(true);
}
void Delay::frame() {
  // The order of the conditions keeps left_ unchanged while paused or finished.
  if (!isPaused_ && !isFinished_ && (left_ -= dt()) <= 0) OnDelayFinished();
}
void Delay::disabled() { isPaused_ = false; }

void Delay02::firstFrame() {
  node().setActive(false);
  after(delayTime, [this] { node().setActive(true); }, this);
}

void Delay_Add::created() {
  node().eachInChildren<Effect>([this](Effect& effect) {
    effect.play = false;
    after(TimeDelay, [&effect] { effect.restart(); }, &effect);
  });
}

void TimeDestroyer::enabled() {
  // isStarted_ stays set, so switching on again starts no second timer.
  if (StartTimerOnSpawn && !std::exchange(isStarted_, true)) StartTimer();
}
void TimeDestroyer::StartTimer() {
  CoroutineController::WaitAndDo(LifeSeconds, [this] { node().destroy(); }, this);
}

}  // namespace Game
