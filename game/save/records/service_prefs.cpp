/*
 * Takes the rating record and lifts a skip once a day has passed; IsRated is left alone.
 */
#include "game/save/records/service_prefs.h"
#include "game/save/steps.h"

namespace Game {

void RatePrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(RatePrefs, load);
  auto& rate = *load.gameData.RatePrefs;
  if (rate.IsSkipped && daysSince(rate.LastSkipDateTime, rate.LastSkipTimeBinary) >= 1) rate.IsSkipped = false;
}

}  // namespace Game
