/*
 * Reads the start of the event from its stored text and matches the saved tiers with the defaults
 * by Id.
 */
#include "game/save/records/rova_preorder_prefs.h"
#include "game/save/steps.h"

namespace Game {

DateTime PrefsV1::RovaPreorderPrefs::GetStartTime() {
  std::string readable;
  return realMoment(readable, StartTimeBinary);
}

void RovaPreorderPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.RovaPreorderPrefs->TierPrefses, GameDataDefault::of<PrefsV1::RovaPreorderPrefs>().TierPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}

}  // namespace Game
