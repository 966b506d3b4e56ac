/*
 * Merges the fighters of one battle into a team, one after the other, so that each sees the places
 * already taken; two small helpers compare and search teams.
 */
#include "game/collection/line_up.h"
#include "game/collection/equipping.h"
#include <algorithm>

namespace Game {
using Slot = PrefsV1::SlotHeroPrefs;

LineUp teamAfter(LineUp team, const LineUp& fighting, bool inEveryPlace,
                 const std::function<const PrefsV1::HeroPrefs*(int id)>& heroOf) {
  for (auto& slot : fighting) {
    auto* called = heroOf(slot.HeroId);
    if (!called) continue;
    // A place that may not be touched gets the highest worth: it is locked, or its hero fought
    // too. One without a known hero is worth 0.
    auto worth = [&](const Slot& place) {
      bool isKept = !(place.IsUnlock || inEveryPlace) || isIn(fighting, place.HeroName);
      if (isKept && place.HeroName != called->Name) return std::numeric_limits<float>::max();
      auto* hero = heroOf(place.HeroId);
      return hero ? strength(*hero) : 0;
    };
    auto place = std::ranges::find(team, called->Name, &Slot::HeroName);  // of two of one name only one may stand there
    if (place == team.end()) place = std::ranges::min_element(team, {}, worth);
    // With 50, 80 and 30 in the team, a called 60 replaces the 30.
    if (worth(*place) < strength(*called)) place->Take(*called);
  }
  return team;
}
bool areSame(const LineUp& one, const LineUp& other) {
  return std::ranges::equal(one, other, {}, &Slot::HeroId, &Slot::HeroId);
}
bool isIn(const LineUp& team, std::string_view hero) {
  // An empty name is in no team.
  return !hero.empty() && std::ranges::find(team, hero, &Slot::HeroName) != team.end();
}

}  // namespace Game
