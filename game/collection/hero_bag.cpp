/*
 * Checks the room for more heroes and lets heroes go for good.
 */
#include "game/collection/hero_bag.h"
#include "game/collection/equipping.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"

namespace Game {

bool hasBeds(int heroes) { return player().HeroBagPrefs->Count() + heroes <= Global::MaxHeroInventorySlot(); }

void dismiss(const HeroList& heroes) {
  auto& data = player();
  for (auto& hero : heroes) {
    // Gear returns to storage first; otherwise it would be lost with the hero.
    takeOffAll(*hero);
    data.HeroBagPrefs->Remove(hero);
    for (auto& slot : data.SelectHeroPrefs->SlotHeroPrefs)
      if (slot.HeroId == hero->Id) slot.Clear();
  }
  data.SaveSoon();
}

}  // namespace Game
