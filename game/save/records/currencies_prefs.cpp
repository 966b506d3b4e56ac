/*
 * Loads the wallet: the V0 function copies tags and values from the old list or takes the current
 * record, and the V1 function completes it from the defaults by Tag.
 */
#include "game/save/records/currencies_prefs.h"
#include "game/save/prefs_v0.h"

namespace Game {

void CurrenciesPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::CurrencyPrefs>(load, "CurrencyPrefs", [&](auto& old) {
    PrefsV1::CurrenciesPrefs wallet;
    for (auto& entry : old) wallet.CurrencyPrefs.push_back({entry.Tag, entry.Value});
    load.gameData.CurrenciesPrefs = wallet;
  });
  if (!isOld) TAKE_RECORD(CurrenciesPrefs, load);
}
void CurrenciesPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.CurrenciesPrefs->CurrencyPrefs, GameDataDefault::of<PrefsV1::CurrenciesPrefs>().CurrencyPrefs,
               [](auto& a, auto& b) { return a.Tag == b.Tag; });
  // A negative balance is raised: -5 becomes 0.
  for (auto& entry : load.gameData.CurrenciesPrefs->CurrencyPrefs) entry.Value = std::max(entry.Value, 0);
}

}  // namespace Game
