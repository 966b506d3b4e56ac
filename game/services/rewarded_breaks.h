#pragma once
// Short breaks that the player may take for a reward. Whoever can show them puts itself in; without one none is ever ready.
//   rewardedBreaks().show("win_reward", [](bool wasTaken) { ... });      the answer comes later, never inside the call
#include "game/prelude.h"

namespace Game {

struct RewardedBreaks {
  using Done = std::function<void(bool wasTaken)>;
  RewardedBreaks();
  std::function<void(std::string_view placement, Done done)> show;
};
RewardedBreaks& rewardedBreaks();

}  // namespace Game
