/*
 * Empties the purchase counts of the two vendors when their time is over, one after a day and the
 * other after seven. The same periods are used when a save is loaded and when the running game
 * asks for a renewal.
 */
#include "game/save/records/market_prefs.h"
#include "game/save/steps.h"

namespace Game {

void PrefsV1::BlackMarketPrefs::Refresh() {
  for (auto& element : BlackMarketElementPrefses) element.Buyed = 0;
  // Goes together with the zeroing, so that the record tells from when the new counts run.
  SetLastRefreshTime();
}
void PrefsV1::NightVendorPrefs::Refresh() {
  for (auto& item : ItemPrefses) item.Count = 0;
  SetLastRefreshTime();
}

void BlackMarketPrefsLoaderV0(const Loading& load) { TAKE_REFRESHED(BlackMarketPrefs, load, 1); }
void NightVendorPrefsLoaderV0(const Loading& load) { TAKE_REFRESHED(NightVendorPrefs, load, 7); }
void renewMarkets(GameData& data) {
  // Both periods must equal those of the V0 loaders above, or a loaded game and a running one
  // would renew at different times.
  refreshAfter(*data.BlackMarketPrefs, 1);
  refreshAfter(*data.NightVendorPrefs, 7);
}
void BlackMarketPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.BlackMarketPrefs->BlackMarketElementPrefses,
               GameDataDefault::of<PrefsV1::BlackMarketPrefs>().BlackMarketElementPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}
void NightVendorPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.NightVendorPrefs->ItemPrefses, GameDataDefault::of<PrefsV1::NightVendorPrefs>().ItemPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}

}  // namespace Game
