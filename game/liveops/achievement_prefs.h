#pragma once
// The achievements: categories with their steps.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct AchievementNodePrefs {
  std::string Tag, Id;  // the row of DB_Achievement
  int Status = -1;      // -1 in progress, 0 claimable, 1 claimed
  float Value = 0;
};
struct AchievementElementPrefs {
  std::string Tag;
  std::vector<PrefsV1::AchievementNodePrefs> AchievementNodePrefs;
};
struct AchievementPrefs {
  std::vector<PrefsV1::AchievementElementPrefs> AchievementElementPrefs;
  int Version = 0;
};

}  // namespace Game::PrefsV1
