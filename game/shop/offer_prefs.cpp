/*
 * Keeps the time of the first start and decides whether the super sale is still running.
 */
#include "game/shop/offer_prefs.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"

namespace Game::PrefsV1 {

DateTime FirstOpenPrefs::GetOpenGameDateTime() {
  // Empty means no start was noted yet, so the first call sets the time and later ones return it.
  if (OpenDateTime.empty()) OpenDateTime = utcNow().binaryText();
  return ToBinaryUniversalDateTime(OpenDateTime);
}
bool SuperSalePrefs::CheckCanShow() const {
  if (ShowTime.empty() || IsEnded) return false;
  // The timer is in hours: 24 would allow 86400 seconds.
  return ToBinaryUniversalDateTime(ShowTime).secondsUntil(utcNow()) < Global::SuperSalecCountdownTimer() * 3600;
}

}  // namespace Game::PrefsV1
