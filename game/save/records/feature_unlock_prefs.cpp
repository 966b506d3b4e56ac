/*
 * Opens features whose stages are already won when an older save is loaded. The list is completed
 * first, so new features take part in the same pass. AdventurePrefs must be loaded before this, as
 * the stages are read from there.
 */
#include "game/save/records/feature_unlock_prefs.h"
#include "game/save/remote_settings.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_feature_unlock.h"

namespace Game {

// Some features open with their stage, the others when the one before it is won.
static bool isStageWonFor(const DB_Feature_Unlock_Model& row, PrefsV1::AdventurePrefs& adventure) {
  bool withItsStage = row.FeatureId == "talent" || row.FeatureId == "bow_elemental" || row.FeatureId == "wall_elemental";
  // With StageLevelUnlock 10, talent needs stage 10 won, but a feature outside these three needs
  // stage 9. An unknown stage counts as not won.
  auto* stage = adventure.FindStage(withItsStage ? row.StageLevelUnlock : row.StageLevelUnlock - 1);
  return stage && stage->Status == StageWon;
}
void FeatureUnlockPrefsLoaderV1(const Loading& load) {
  constexpr int current = 7;
  auto& live = *load.gameData.FeatureUnlockPrefs;
  completeList(live.FeaturePrefses, GameDataDefault::of<PrefsV1::FeatureUnlockPrefs>().FeaturePrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
  if (live.Version >= current) {
    live.Version = current;
    return;
  }
  // A save at version 5 runs the check on two loads, reaching 6 and then 7; the third returns
  // above.
  live.Version = std::max(live.Version, 0) + 1;  // one step a load
  for (auto& feature : live.FeaturePrefses) {
    auto* row = tables().DB_Feature_Unlock->Get(feature.Id);
    if (!row || !isStageWonFor(*row, *load.gameData.AdventurePrefs)) continue;
    if (feature.Id != "auto" || remoteSettings().ab_auto_feature != 0) feature.Unlocked = true;
  }
}

}  // namespace Game
