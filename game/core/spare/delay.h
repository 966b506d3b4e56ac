#pragma once
// Components that show or end their object later. New templates use DespawnAfter and Motion (engine/templates/despawn.h,
// engine/motion/motion.h).
#include "engine/globals/time.h"
#include "engine/tree/node.h"
#include "game/core/spare/coroutine_controller.h"

namespace Game {

using CoRoutine = CoroutineController;

namespace Wait {  // for `co_await`, by their older names
inline WaitFor Seconds(float seconds) { return engine::Seconds(seconds); }
inline WaitFor SecondsRealtime(float seconds) { return engine::RealSeconds(seconds); }
inline WaitFor EndOfFrame() { return engine::EndOfFrame(); }
inline WaitFor PhysicsStep() { return engine::NextFrame(); }  // contacts are found once a frame
}  // namespace Wait

// Has the interval passed? Whoever asks resets it after acting.
class Timer {
 public:
  explicit Timer(float delay = 1, bool fireOnce = false, bool fireImmediately = false, double startingTime = 0)
      : Delay(delay), FireOnce(fireOnce), Last(fireImmediately ? startingTime - delay - 0.1 : startingTime) {}
  bool Check() { return Check(Delay); }
  bool Check(float delay) {
    if ((FireOnce && HasFired) || clock().now <= Last + delay) return false;
    return HasFired = true;
  }
  void Reset() { Last = clock().now; }
  void ResetFireOnce() { HasFired = false; }
  void FireNextImmediately() { Last = clock().now - Delay - 0.1; }
  float DurationUntilNext(float delay = 0) const {
    return float(std::max(Last + (delay == 0 ? Delay : delay) - clock().now, 0.0));
  }
  void SetTimeRemaining(float remaining) { Last = remaining - Delay + clock().now; }
  float Delay;
  bool FireOnce, HasFired = false;
  double Last;
};

// Shows its children after a while, each time it is switched on.
class Delay : public Component {
 public:
  PROPS(Delay, Component)
  PROP(float, delayTime) = 1;
  void SetChildrenActive(bool active);
  void SetSpeed(float speed);
  void TakeEffect();
  void OnDelayFinished();
  void Pause() { isPaused_ = true; }
  void Resmue() { isPaused_ = false; }
  void enabled() override;
  void frame() override;
  void disabled() override;

 private:
  float left_ = 0;
  bool isPaused_ = false, isFinished_ = false;
};

// Hides its object from its first frame on, for a while.
class Delay02 : public Component {
 public:
  PROPS(Delay02, Component)
  PROP(float, delayTime) = 1;
  void firstFrame() override;
};

// Lets the effects below begin later.
class Delay_Add : public Component {
 public:
  PROPS(Delay_Add, Component)
  PROP(float, TimeDelay) = 0;
  void created() override;
};

class TimeDestroyer : public Component {
 public:
  PROPS(TimeDestroyer, Component)
  PROP(float, LifeSeconds) = 5;
  PROP(bool, StartTimerOnSpawn) = true;
  void StartTimer();
  void enabled() override;

 private:
  bool isStarted_ = false;
};

}  // namespace Game
