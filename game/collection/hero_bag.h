#pragma once
// Heroes come into the bag and leave it.
#include "game/save/records/hero_prefs.h"

namespace Game {

using HeroList = std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>;

bool hasBeds(int heroes);              // for so many new ones
void dismiss(const HeroList& heroes);  // what they wear goes to the storage, and their places in the team are free

}  // namespace Game
