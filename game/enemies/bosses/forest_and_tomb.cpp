// The bosses of the first two regions.
#include "game/enemies/bosses/phantom.h"
#include "game/enemies/two_forms.h"

namespace Game::Combat {
REGISTER(Boss_Skeleton_Phantom)

class Boss_Tr_Shiva : public TwoForms<Boss, 3> {
 public:
  PROPS(Boss_Tr_Shiva, TwoForms<Boss, 3>)
 protected:
  std::optional<BossAchievement> achievement() const override { return BossAchievement::Shiva; }
};
REGISTER(Boss_Tr_Shiva)

}  // namespace Game::Combat
