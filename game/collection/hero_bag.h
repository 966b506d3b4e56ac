#pragma once
// Heroes come into the bag and leave it.
#include "game/save/records/hero_prefs.h"

namespace Game {

using HeroList = std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>;

bool hasBeds(int heroes);  // for so many new ones
// Who stands there; if he is gone, the strongest of his name. Null for none.
std::shared_ptr<PrefsV1::HeroPrefs> ownHero(const PrefsV1::SlotHeroPrefs& slot);
void dismiss(const HeroList& heroes);  // what they wear goes to the storage, and their places in the team are free

}  // namespace Game
