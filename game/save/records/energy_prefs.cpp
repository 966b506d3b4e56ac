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
  int recovered = int(std::clamp(away / PrefsV1::EnergyPrefs::RecoverSeconds, 0., 1000.)), cap = Global::MaxEngergy();
  int owned = data.GetCurrencyValue(EnumCurrency::Energy);
  if (owned + std::int64_t(recovered) < cap) data.SetCurrency(EnumCurrency::Energy, recovered);
  else if (cuts || owned < cap) data.SetCurrency(EnumCurrency::Energy, cap, true);
  data.EnergyPrefs->SetLastRefreshDateTime();
}
void EnergyPrefsLoaderV1(const Loading& load) { recoverEnergy(load.gameData); }
void EnergyPrefsSaverV0(const Saving& save) {
  save.gameData.EnergyPrefs->SetLastRefreshDateTime();
  save.saveRoot.EnergyPrefs = *save.gameData.EnergyPrefs;
}

}  // namespace Game
