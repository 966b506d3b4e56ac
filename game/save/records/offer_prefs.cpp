/*
 * Keeps the clocks of the limited offers, which start by themselves when they are first needed.
 * Asking for a missing time writes it into the record, so a getter here can change the save. The
 * super sale is counted from the first start of the game, whose record must therefore be loaded
 * before it.
 */
#include "game/save/records/offer_prefs.h"
#include "game/core/string_extensions.h"
#include "game/save/player_limits.h"
#include "game/save/prefs_v0.h"

namespace Game::PrefsV1 {

DateTime StarterPackPrefs::GetLastTime() {
  if (LastTimeBinary.empty()) stampTime(LastDateTime, LastTimeBinary, utcNow().plusDays(1));
  return realMoment(LastDateTime, LastTimeBinary);
}
DateTime FirstOpenPrefs::GetOpenGameDateTime() {
  if (OpenDateTime.empty()) SetOpenGameDateTime();
  return ToBinaryUniversalDateTime(OpenDateTime);
}
double SuperSalePrefs::SecondsLeft() {
  if (ShowTime.empty() || IsEnded) return 0;
  std::string readable;
  // With a timer of 24 the offer lasts 86400 seconds; ten hours after its start 50400 are left,
  // and later the result goes below 0.
  return utcNow().secondsUntil(realMoment(readable, ShowTime).plusSeconds(Global::SuperSalecCountdownTimer() * 3600));
}

}  // namespace Game::PrefsV1

namespace Game {

void StarterPackPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importRecord<PrefsV0::StarterPackPrefs>(load, "StarterPackPrefs", [&](const auto& old) {
    // No time is carried over, so GetLastTime() begins the 24 hours at the first look.
    load.gameData.StarterPackPrefs = PrefsV1::StarterPackPrefs{old.IsBuyed};
  });
  if (!isOld) TAKE_RECORD(StarterPackPrefs, load);
}
void FirstOpenPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(FirstOpenPrefs, load);
  load.gameData.FirstOpenPrefs->GetOpenGameDateTime();  // this is the first start, if there was none
}
void SuperSalePrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(SuperSalePrefs, load);
  std::string& begin = load.gameData.SuperSalePrefs->ShowTime;
  // Only an empty start is filled, so later loads do not prolong the sale.
  if (begin.empty() && daysSince(load.gameData.FirstOpenPrefs->GetOpenGameDateTime()) >= 3) begin = utcNow().binaryText();
}

}  // namespace Game
