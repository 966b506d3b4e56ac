// Skeletons.
#include "game/enemies/monsters/shield_bearer.h"

namespace Game::Combat {

// Three skeletons build straight on Enemy; the warrior takes its shield from ShieldBearer.
MONSTER(Enemy_Skeleton_Soldier, Enemy)
MONSTER(Enemy_Skeleton_Archer, Enemy)
MONSTER(Enemy_Skeleton_Mage, Enemy)
MONSTER(Enemy_Skeleton_Warrior, ShieldBearer)

}  // namespace Game::Combat
