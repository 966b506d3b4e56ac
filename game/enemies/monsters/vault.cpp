// The lone giants of the material dungeon: they look like the bosses. Their tree stands with its likeness in
// bosses/tree.cpp.
#include "game/enemies/clone.h"
#include "game/enemies/thrower.h"
#include "game/enemies/two_forms.h"

namespace Game::Combat {

class Enemy_DM_I : public Clone {
 public:
  PROPS(Enemy_DM_I, Clone)
  MOVES({}, {1, "skill1", Strike::Attack, 8, 50})
  std::pair<int, int> boundRandomMoveX() const override { return {8, 14}; }
};
REGISTER(Enemy_DM_I)
using CloneOfTwoForms = TwoForms<Clone, 0>;
MONSTER(Enemy_DM_II, CloneOfTwoForms)
MONSTER(Enemy_DM_III, Thrower<Clone>, {}, {1, "skill1", Strike::Throw, 8}, {2, "skill2", Strike::None, 10})
MONSTER(Enemy_DM_IV, Clone, {}, {1, "skill1", Strike::None, 10})

}  // namespace Game::Combat
