#pragma once
// Fights that not everybody may go to: who fights there is chosen from the player's team, which is back afterwards.
#include "game/save/records/hero_prefs.h"
#include <functional>

namespace Game {

using LineUp = std::vector<PrefsV1::SlotHeroPrefs>;

// The team after such a fight: all are back, but for whom somebody stronger was called. Only the maze uses every place, also
// those that the adventure has not opened yet.
LineUp teamAfter(LineUp team, const LineUp& fighting, bool inEveryPlace,
                 const std::function<const PrefsV1::HeroPrefs*(int id)>& heroOf);
bool areSame(const LineUp& one, const LineUp& other);  // the same heroes in the same places
bool isIn(const LineUp& team, std::string_view hero);

}  // namespace Game
