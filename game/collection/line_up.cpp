#include "game/collection/line_up.h"
#include "game/collection/equipping.h"
#include <algorithm>

namespace Game {
using Slot = PrefsV1::SlotHeroPrefs;

LineUp teamAfter(LineUp team, const LineUp& fighting, bool inEveryPlace,
                 const std::function<const PrefsV1::HeroPrefs*(int id)>& heroOf) {
  auto worth = [&](const Slot& slot) {
    if (!(slot.IsUnlock || inEveryPlace) || isIn(fighting, slot.HeroName)) return std::numeric_limits<float>::max();
    auto* hero = heroOf(slot.HeroId);
    return hero ? strength(*hero) : 0;
  };
  for (auto& slot : fighting) {
    auto* called = heroOf(slot.HeroId);
    if (!called || isIn(team, called->Name)) continue;
    auto place = std::ranges::min_element(team, {}, worth);
    if (worth(*place) < strength(*called)) place->Take(*called);
  }
  return team;
}
bool areSame(const LineUp& one, const LineUp& other) {
  return std::ranges::equal(one, other, {}, &Slot::HeroId, &Slot::HeroId);
}
bool isIn(const LineUp& team, std::string_view hero) {
  return !hero.empty() && std::ranges::find(team, hero, &Slot::HeroName) != team.end();
}

}  // namespace Game
