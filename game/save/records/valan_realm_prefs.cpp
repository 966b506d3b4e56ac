/*
 * Swaps a Valan realm record whose level is zero or less for a default copy.
 */
#include "game/save/records/valan_realm_prefs.h"
#include "game/save/steps.h"

namespace Game {

void ValanRealmPrefsLoaderV1(const Loading& load) {
  if (load.gameData.ValanRealmPrefs->level <= 0)
    load.gameData.ValanRealmPrefs = GameDataDefault::copy<PrefsV1::ValanRealmPrefs>();
}

}  // namespace Game
