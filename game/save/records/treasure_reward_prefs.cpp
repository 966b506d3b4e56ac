/*
 * Loads the rewards for collected stars: the first step converts a list in the older form or else
 * takes the current record, and the second passes it to completeList with the default tiers.
 */
#include "game/save/records/treasure_reward_prefs.h"
#include "game/save/prefs_v0.h"

namespace Game {

void TreasureRewardPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::TreasureBonusPrefs>(load, "TreasureBonusPrefs", [&](auto& old) {
    PrefsV1::TreasureRewardPrefs rewards;
    for (auto& tier : old) rewards.TreasureBonusPrefs.push_back({tier.RequireStarNumber, tier.IsRewarded});
    load.gameData.TreasureRewardPrefs = rewards;
  });
  if (!isOld) TAKE_RECORD(TreasureRewardPrefs, load);
}
void TreasureRewardPrefsLoaderV1(const Loading& load) {
  // Tiers are matched by star number alone, so a differing IsRewarded does not make a tier count
  // as missing.
  completeList(load.gameData.TreasureRewardPrefs->TreasureBonusPrefs,
               GameDataDefault::of<PrefsV1::TreasureRewardPrefs>().TreasureBonusPrefs,
               [](auto& a, auto& b) { return a.RequireStarNumber == b.RequireStarNumber; });
}

}  // namespace Game
