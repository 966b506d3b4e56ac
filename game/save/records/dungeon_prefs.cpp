/*
 * Takes the three dungeon records and sets their counters back to 0 once a day has passed since
 * the last run.
 */
#include "game/save/records/dungeon_prefs.h"
#include "game/save/steps.h"

namespace Game {

static void renewTurns(auto& dungeon) {
  // The stamp is left alone, since it tells when a run began. A counter raised without a new stamp
  // would be cleared again by the next call.
  if (daysSince(dungeon->LastPlayDateTime, dungeon->LastPlayTimeBinary) >= 1) dungeon->Counter = 0;
}
void renewDungeonTurns(GameData& data) {
  renewTurns(data.DungeonGoldPrefs);
  renewTurns(data.DungeonMaterialPrefs);
  renewTurns(data.DungeonFragmentPrefs);
}
void DungeonGoldPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(DungeonGoldPrefs, load);
  if (!load.firstLoad) renewTurns(load.gameData.DungeonGoldPrefs);
}
void DungeonMaterialPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(DungeonMaterialPrefs, load);
  if (!load.firstLoad) renewTurns(load.gameData.DungeonMaterialPrefs);
}
void DungeonFragmentPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(DungeonFragmentPrefs, load);
  if (!load.firstLoad) renewTurns(load.gameData.DungeonFragmentPrefs);
}

}  // namespace Game
