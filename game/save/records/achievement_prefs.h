#pragma once
// The achievements: categories with their steps. They last as long as the save.
#include "game/save/record.h"

namespace Game {
struct DB_Achievement_Model;
}

namespace Game::PrefsV1 {

struct AchievementNodePrefs {
  std::string Tag, Id;  // the row of DB_Achievement
  int Status = InProgress;
  double Value = 0;  // a float would stop counting single coins at 16 million

  const DB_Achievement_Model* row() const;  // none: the step is not in the game any more
  float GetActiveValue() const;             // the goal
  float GetInitValue() const;
  double GetCurrentValue() const;  // as shown: no more than the goal
  float Progress() const;
  bool IsActive() const { return Value >= GetActiveValue(); }
  void AddValue(int amount) {
    if (!IsActive()) Value += amount;
  }
};
struct AchievementElementPrefs {
  std::string Tag;
  std::vector<PrefsV1::AchievementNodePrefs> AchievementNodePrefs;

  PrefsV1::AchievementNodePrefs* Get();  // the first one that is not claimed; else the last
  PrefsV1::AchievementNodePrefs* Get(std::string_view id) {
    return findBy(AchievementNodePrefs, &PrefsV1::AchievementNodePrefs::Id, id);
  }
  PrefsV1::AchievementNodePrefs* GetLastNode() {
    return AchievementNodePrefs.empty() ? nullptr : &AchievementNodePrefs.back();
  }
  bool Completed() const;  // all are claimed
};
struct AchievementPrefs {
  std::vector<PrefsV1::AchievementElementPrefs> AchievementElementPrefs;
  int Version = 0;  // 3: the awakenings of the castle are steps, and the realm's level counts

  PrefsV1::AchievementElementPrefs* Get(std::string_view tag) {
    return findBy(AchievementElementPrefs, &PrefsV1::AchievementElementPrefs::Tag, tag);
  }
};

}  // namespace Game::PrefsV1

namespace Game {
void AchievementPrefsLoaderV0(const Loading& load);
void AchievementPrefsLoaderV1(const Loading& load);
}  // namespace Game
