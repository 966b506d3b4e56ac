// Fish folk.
#include "game/enemies/enemy.h"

namespace Game::Combat {

// Four fish monsters, each declared on Enemy without moves listed here.
MONSTER(Enemy_Fish_Warrior, Enemy)
MONSTER(Enemy_Fish_Ranger, Enemy)
MONSTER(Enemy_Fish_Cannon, Enemy)
MONSTER(Enemy_Fish_Guardian, Enemy)

}  // namespace Game::Combat
