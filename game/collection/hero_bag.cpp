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
  if (auto hero = bag.GetHeroPrefs(slot.HeroId)) return hero;
  auto twins = bag.HeroPrefs;  // only they are weighed: each card of a long list asks
  std::erase_if(twins, [&](auto& other) { return other->Name != slot.HeroName; });
  return twins.empty() ? nullptr : *std::ranges::max_element(twins, {}, [](auto& twin) { return strength(*twin); });
}
void dismiss(const HeroList& heroes) {
  auto& data = player();
  for (auto& hero : heroes) {
    takeOffAll(*hero);
    data.HeroBagPrefs->Remove(hero);
    for (auto& slot : data.SelectHeroPrefs->SlotHeroPrefs)
      if (slot.HeroId == hero->Id) slot.Clear();
  }
  data.SaveSoon();
}

}  // namespace Game
