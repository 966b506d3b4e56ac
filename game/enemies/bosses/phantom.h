#pragma once
// The boss of the tomb, and its ghost in the rift: three quick blows of half the strength.
#include "game/enemies/champions.h"

namespace Game::Combat {

class Boss_Skeleton_Phantom : public Boss {
 public:
  PROPS(Boss_Skeleton_Phantom, Boss)
  MOVES({}, {1, "skill1", Strike::Attack, 8, 50, 0.5f, 3})
  std::pair<int, int> boundRandomMoveX() const override { return {8, 14}; }

 protected:
  std::optional<BossAchievement> achievement() const override { return BossAchievement::PhantomHunter; }
};

}  // namespace Game::Combat
