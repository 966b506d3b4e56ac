#include "engine/motion/track.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"

namespace engine {

namespace {
struct PlayerList {
  std::vector<Player*> all;  // gaps where one was switched off
};
PlayerList& playerList() { return Runtime::current().state<PlayerList>(); }
}  // namespace

void Player::enabled() {
  auto& all = playerList().all;
  place_ = std::int32_t(all.size());
  all.push_back(this);
}
void Player::disabled() {
  if (place_ >= 0) playerList().all[std::size_t(std::exchange(place_, -1))] = nullptr;
}

void advanceFigures() {
  auto& all = playerList().all;
  std::size_t kept = 0;
  for (Player* player : all)
    if (player) {
      player->place_ = std::int32_t(kept);
      all[kept++] = player;
    }
  all.resize(kept);
  float seconds = dt();
  if (seconds <= 0) return;
  for (std::size_t i = 0; i < kept; i++) {  // what is switched on meanwhile begins with the next frame
    Player* player = all[i];
    if (!player || player->isDying()) continue;
    try {
      player->advance(seconds);
    } catch (...) { reportFailure(player->node().name); }
  }
}

}  // namespace engine
