#pragma once
// Delayed and repeating jobs, in game time unless told otherwise. A job with an owner dies with it, but goes on while the
// owner is switched off; for work that must end with that, say `whileActive`.
//   after(0.5f, [this] { open(); }, this);
//   JobHandle tick = every(1, [this] { showTime(); }, this);   tick.pause(); tick.resume(); tick.cancel();
#include "engine/types/ref.h"

namespace engine {

class JobHandle {
 public:
  JobHandle() = default;
  void pause();
  void resume();
  void cancel();
  bool isAlive() const;

 private:
  friend class Schedule;
  std::uint64_t id_ = 0;
};

struct JobOptions {
  float seconds = 0;         // until the first run; 0 = at the next pass of the schedule, never at once
  float period = -1;         // from then on; below 0 = only once
  bool realTime = false;     // goes on while the game stands still
  bool whileActive = false;  // ends when the owner's node is switched off
  bool paused = false;
};
JobHandle schedule(const JobOptions& options, std::function<void()> work, Component* owner = nullptr);

inline JobHandle after(float seconds, std::function<void()> work, Component* owner = nullptr) {
  return schedule({.seconds = seconds}, std::move(work), owner);
}
inline JobHandle afterReal(float seconds, std::function<void()> work, Component* owner = nullptr) {
  return schedule({.seconds = seconds, .realTime = true}, std::move(work), owner);
}
inline JobHandle every(float period, std::function<void()> work, Component* owner, float first = 0) {
  return schedule({.seconds = first, .period = period}, std::move(work), owner);
}

void runSchedule();  // the loop calls it

}  // namespace engine
