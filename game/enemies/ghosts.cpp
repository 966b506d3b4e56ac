// The monsters of the dark rift: the skeletons of the tomb once more.
#include "engine/motion/tween.h"
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/state_component.h"
#include "game/enemies/bosses/phantom.h"
#include "game/enemies/ghost_at_valan.h"
#include "game/enemies/monsters/shield_bearer.h"

namespace Game::Combat {
// Appearing gives a ghost a spell in which it is visible but takes no part in the fight.
REGISTER(GhostAtValan)
MONSTER(Ghost_Skeleton_Soldier, Enemy)
MONSTER(Ghost_Skeleton_Archer, Enemy)
MONSTER(Ghost_Skeleton_Mage, Enemy)
MONSTER(Ghost_Skeleton_Warrior, ShieldBearer)

class Ghost_Boss_Skeleton_Phantom : public Boss_Skeleton_Phantom, public IsRiftBoss {
 public:
  PROPS(Ghost_Boss_Skeleton_Phantom, Boss_Skeleton_Phantom)
};
REGISTER(Ghost_Boss_Skeleton_Phantom)

void GhostAtValan::appear() {
  auto& ghost = need<Enemy>();
  // State, brain and collider are switched together, so a ghost is never half in the fight:
  // hittable but idle, or acting but out of reach.
  auto setAwake = [&ghost](bool on) {
    ghost.state->lock(!on);
    ghost.brain->lock(!on);
    ghost.setColliderVisible(on);
  };
  setAwake(false);
  node().alpha = 0;
  fadeTo(node(), 1, {.seconds = 2.5f});
  // The fade takes 2.5 seconds and the ghost waits 1.2 more, 3.7 in all.
  ghost.soon(2.5f + 1.2f, [setAwake] { setAwake(true); });
}

}  // namespace Game::Combat
