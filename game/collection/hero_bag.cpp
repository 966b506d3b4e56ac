#include "game/collection/hero_bag.h"
#include "game/collection/equipping.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include <algorithm>

namespace Game {

bool hasBeds(int heroes) { return player().HeroBagPrefs->Count() + heroes <= Global::MaxHeroInventorySlot(); }

std::shared_ptr<PrefsV1::HeroPrefs> ownHero(const PrefsV1::SlotHeroPrefs& slot) {
  if (slot.IsEmpty()) return nullptr;
  auto& bag = *player().HeroBagPrefs;
  auto hero = bag.GetHeroPrefs(slot.HeroId);
  if (hero || !bag.Contains(slot.HeroName)) return hero;
  return *std::ranges::max_element(bag.HeroPrefs, {},
                                   [&](auto& other) { return std::pair(other->Name == slot.HeroName, strength(*other)); });
}
void dismiss(const HeroList& heroes, const PrefsV1::HeroPrefs& heir) {
  auto& data = player();
  for (auto& hero : heroes) {
    takeOffAll(*hero);
    data.HeroBagPrefs->Remove(hero);
    for (auto& slot : data.SelectHeroPrefs->SlotHeroPrefs)
      if (slot.HeroId == hero->Id) slot.Take(hero->Name == heir.Name ? heir : PrefsV1::HeroPrefs());
  }
  data.SaveSoon();
}

}  // namespace Game
