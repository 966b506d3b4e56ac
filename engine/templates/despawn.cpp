/*
 * Two components give their object to release: one when its countdown runs out, the other when the
 * animations it watches have ended.
 */
#include "engine/templates/despawn.h"
#include "engine/templates/pool.h"

namespace engine {

REGISTER(DespawnAfter)
REGISTER(DespawnOnComplete)

void DespawnAfter::enabled() {
  Animated::enabled();
  // Starts anew at each enabling, so an object used again gets its full time.
  left_ = seconds;
}
void DespawnAfter::advance(float passed) {
  if ((left_ -= passed) <= 0) release(node());
}

void DespawnOnComplete::created() {
  // DespawnAfter is an Animated as well and would otherwise be watched.
  for (auto& c : node().components())
    if (auto* one = dynamic_cast<Animated*>(c.get()); one && !dynamic_cast<DespawnAfter*>(one)) watched_.push_back(one);
  if (watched_.empty()) node().eachInChildren<Animated>([&](Animated& one) { watched_.push_back(&one); });
}
void DespawnOnComplete::lateFrame() {
  bool hasEnded = false;
  for (auto* one : watched_) {
    const Track* track = one->track();
    if (!track) continue;
    if (track->hasCompleted) hasEnded = true;
    else if (!track->loops) return;
  }
  if (hasEnded) release(node());
}

}  // namespace engine
