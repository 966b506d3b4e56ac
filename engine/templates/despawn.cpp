#include "engine/templates/despawn.h"
#include "engine/templates/pool.h"

namespace engine {

REGISTER(DespawnAfter)
REGISTER(DespawnOnComplete)

void DespawnAfter::enabled() {
  Player::enabled();
  left_ = seconds;
}
void DespawnAfter::advance(float passed) {
  if ((left_ -= passed) <= 0) release(node());
}

void DespawnOnComplete::created() {
  for (auto& c : node().components())
    if (auto* player = dynamic_cast<Player*>(c.get()); player && !dynamic_cast<DespawnAfter*>(player))
      watched_.push_back(player);
  if (watched_.empty()) node().eachInChildren<Player>([&](Player& player) { watched_.push_back(&player); });
}
void DespawnOnComplete::lateFrame() {
  bool hasEnded = false;
  for (auto* player : watched_) {
    const Track* track = player->track();
    if (!track) continue;
    if (track->hasCompleted) hasEnded = true;
    else if (!track->loops) return;
  }
  if (hasEnded) release(node());
}

}  // namespace engine
