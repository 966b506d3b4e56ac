/*
 * Reads the saved start of the energy countdown, and has it set first when none is stored.
 */
#include "game/progression/energy_prefs.h"
#include "game/core/string_extensions.h"

namespace Game {

DateTime PrefsV1::EnergyPrefs::GetLastRecoverCountdown() {
  if (RecoverCountdown.empty()) SetLastRecoverCountdown();
  return ToBinaryUniversalDateTime(RecoverCountdown);
}

}  // namespace Game
