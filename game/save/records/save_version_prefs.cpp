/*
 * Carries the head of the save between document and game data, and fills in missing session times
 * when they are asked for.
 */
#include "game/save/records/save_version_prefs.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/game_data_default.h"
#include "game/save/steps.h"

namespace Game {

DateTime PrefsV1::SaveVersionPrefs::GetOpenGameDateTime() {
  if (OpenGameDateTime.empty()) SetOpenGameDateTime();
  return ToBinaryUniversalDateTime(OpenGameDateTime);
}
DateTime PrefsV1::SaveVersionPrefs::GetCloseGameDateTime() {
  if (CloseGameDateTime.empty()) SetCloseGameDateTime();
  return ToBinaryUniversalDateTime(CloseGameDateTime);
}

void VersionPrefsLoaderV0(const Loading& load) {
  auto record = load.saveRoot.SaveVersionPrefs;
  // The number found for this load replaces the one inside the record.
  record.Version = load.version;
  load.gameData.VersionPrefs = record;
}
void VersionPrefsSaverV1(const Saving& save) {
  // The reference is to the document's copy, so the new number goes there and the game data keeps
  // its own.
  auto& record = save.saveRoot.SaveVersionPrefs = *save.gameData.VersionPrefs;
  record.Version = save.version;
}

}  // namespace Game
