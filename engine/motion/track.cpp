/*
 * Keeps the enabled players in a list and advances them once a frame; switching off only leaves a
 * gap, so nothing shifts during the walk, and the next call closes the gaps.
 */
#include "engine/motion/track.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"

namespace engine {

namespace {
struct AnimatedList {
  std::vector<Animated*> all;  // gaps where one was switched off
};
AnimatedList& animatedList() { return Runtime::current().state<AnimatedList>(); }
}  // namespace

void Animated::enabled() {
  auto& all = animatedList().all;
  place_ = std::int32_t(all.size());
  all.push_back(this);
}
void Animated::disabled() {
  if (place_ >= 0) animatedList().all[std::size_t(std::exchange(place_, -1))] = nullptr;
}

void advanceFigures() {
  auto& all = animatedList().all;
  std::size_t kept = 0;
  for (Animated* one : all)
    if (one) {
      // The place must follow the move, or disabled() would clear somebody else's entry.
      one->place_ = std::int32_t(kept);
      all[kept++] = one;
    }
  all.resize(kept);
  float seconds = dt();
  if (seconds <= 0) return;
  // By index, since enabled() may grow the list and move its storage during advance().
  for (std::size_t i = 0; i < kept; i++) {  // what is switched on meanwhile begins with the next frame
    Animated* one = all[i];
    if (!one || one->isDying()) continue;
    try {
      one->advance(seconds);
    } catch (...) { reportFailure(one->node().name); }
  }
}

}  // namespace engine
