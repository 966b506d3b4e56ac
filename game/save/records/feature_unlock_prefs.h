#pragma once
// Which features the won stages have opened (DB_Feature_Unlock). An open one never closes.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct FeaturePrefs {
  std::string Id;
  bool Unlocked = false;
};
struct FeatureUnlockPrefs {
  std::vector<FeaturePrefs> FeaturePrefses;
  int Version = 0;

  FeaturePrefs* GetFeature(std::string_view id) { return findBy(FeaturePrefses, &FeaturePrefs::Id, id); }
  bool IsUnlocked(std::string_view id) {
    auto* feature = GetFeature(id);
    return feature && feature->Unlocked;
  }
};

}  // namespace Game::PrefsV1

namespace Game {
void FeatureUnlockPrefsLoaderV1(const Loading& load);
}  // namespace Game
