/*
 * Gives back energy for the time since the last stamp, then stamps anew so that the same seconds
 * do not count twice.
 */
#include "game/save/records/energy_prefs.h"
#include "game/save/player_limits.h"
#include "game/save/steps.h"

namespace Game {

DateTime PrefsV1::EnergyPrefs::GetLastRecoverCountdown() {
  std::string readable;
  return pastTime(readable, RecoverCountdown);
}

void recoverEnergy(GameData& data, bool cuts) {
  double away = data.EnergyPrefs->GetLastRefreshDateTime().secondsUntil(utcNow());
  // A clock set back gives 0, and the upper limit keeps the cast to int in range.
  int recovered = int(std::clamp(away / PrefsV1::EnergyPrefs::RecoverSeconds, 0., 1000.));
  int room = Global::MaxEngergy() - data.GetCurrencyValue(EnumCurrency::Energy);  // below 0: rewards have brought more
  // This is a change, not a balance. With a maximum of 30 and 5 recovered, 28 gives 2; 35 gives -5
  // if cuts is set, else 0.
  int more = room > 0 ? std::min(recovered, room) : cuts ? room : 0;
  if (more) data.SetCurrency(EnumCurrency::Energy, more);
  data.EnergyPrefs->SetLastRefreshDateTime();
}
void EnergyPrefsLoaderV1(const Loading& load) { recoverEnergy(load.gameData); }
void EnergyPrefsSaverV0(const Saving& save) {
  // The stamp comes before the copy, or the saved record would hold the older time.
  save.gameData.EnergyPrefs->SetLastRefreshDateTime();
  save.saveRoot.EnergyPrefs = *save.gameData.EnergyPrefs;
}

}  // namespace Game
