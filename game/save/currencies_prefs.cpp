/*
 * Hands the loaded currencies and the default ones to completeList, which matches their entries by
 * Tag.
 */
#include "game/save/currencies_prefs.h"
#include "game/save/steps.h"

namespace Game {

void CurrenciesPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.CurrenciesPrefs->CurrencyPrefs, GameDataDefault::of<PrefsV1::CurrenciesPrefs>().CurrencyPrefs,
               [](auto& a, auto& b) { return a.Tag == b.Tag; });
}

}  // namespace Game
