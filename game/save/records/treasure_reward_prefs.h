#pragma once
// Which rewards for collected stars were taken.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct TreasureBonusPrefs {
  int RequireStarNumber = 0;  // the key of DB_Star_Reward
  bool IsRewarded = false;
};
struct TreasureRewardPrefs {
  std::vector<PrefsV1::TreasureBonusPrefs> TreasureBonusPrefs;

  PrefsV1::TreasureBonusPrefs* GetTreasureBonusPrefs(int starRequire) {
    return findBy(TreasureBonusPrefs, &PrefsV1::TreasureBonusPrefs::RequireStarNumber, starRequire);
  }
};

}  // namespace Game::PrefsV1

namespace Game {
void TreasureRewardPrefsLoaderV0(const Loading& load);
void TreasureRewardPrefsLoaderV1(const Loading& load);
}  // namespace Game
