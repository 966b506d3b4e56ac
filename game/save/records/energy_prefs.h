#pragma once
// When energy was last counted. It comes back by one in ten minutes, also while the game is closed.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct EnergyPrefs {
  static constexpr int RecoverSeconds = 600;               // for one unit
  std::string LastRecoverDataTime, LastRecoverTimeBinary;  // of the last save
  std::string RecoverCountdown;                            // when the running ten minutes began

  void SetLastRefreshDateTime() { stampTime(LastRecoverDataTime, LastRecoverTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRecoverDataTime, LastRecoverTimeBinary); }
  void SetLastRecoverCountdown() { RecoverCountdown = utcNow().binaryText(); }
  DateTime GetLastRecoverCountdown();
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
// Gives what came back since the last save. What stands above the cap stays only without `cuts`.
void recoverEnergy(GameData& data, bool cuts = true);
void EnergyPrefsLoaderV1(const Loading& load);
void EnergyPrefsSaverV0(const Saving& save);
}  // namespace Game
