/*
 * Narrows the enemies of a foe's team down to heroes by their type and draws among those, so other
 * actors there are left out.
 */
#include "game/enemies/bosses/heroes_in_reach.h"
#include "game/core/random_utils.h"
#include "game/heroes/hero.h"

namespace Game::Combat {

Actor* randomHero(const Actor& foe, bool toHold) {
  std::vector<Actor*> heroes;
  foe.team().enemies.each([&](Actor& a) {
    auto* hero = dynamic_cast<Hero*>(&a);
    if (hero && (!toHold || hero->canBeHeld())) heroes.push_back(hero);
  });
  return heroes.empty() ? nullptr : RandomUtils::AnyOf(heroes);
}

}  // namespace Game::Combat
