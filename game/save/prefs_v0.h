#pragma once
// The records of the oldest versions, each under a key of its own. They are read once, at the first load, or when a
// copy of that time is restored.
#include "game/save/prefs.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/steps.h"
#include "game/tables/keys/enum_currency.h"
#include "game/tables/rarity_type.h"

namespace Game::PrefsV0 {

struct VariablePrefs {
  int MaxHeroInventorySlots = 40, TotalCardSummonPremium = 0;
  static VariablePrefs Load();  // the key "VariablePrefs" stays: two records read it
};
struct BowPrefs {
  int Level = 0, Tier = 0;
};
struct WallPrefs {
  int Level = 0, Tier = 0;
};
struct AdventurePrefs {
  DifficultyType Difficulty = DifficultyType::Easy;
  int StageIndex = 0;
};
struct SoundPrefs {
  int Status = 0, Value = 0;
};
struct CurrencyPrefs {
  EnumCurrency Tag = EnumCurrency::Gold;
  int Value = 0;
};
struct HeroPrefs {
  int Id = 0;
  std::string Name;
  int Level = 1;
  Game::RarityType RarityType = Game::RarityType::Normal;
  int LevelSkillActive = 0, LevelSkillPassive1 = 0, LevelSkillPassive2 = 0;
};
struct SlotHeroPrefs {
  int Index = 0, Status = 0;
  HeroPrefs Model;
};
struct StageMode {
  Game::DifficultyType DifficultyType = Game::DifficultyType::Easy;
  int Status = StageLocked, StarNumber = 0;
};
struct StagePrefs {
  int Index = 0;
  std::vector<StageMode> StageModes;
};
struct MapRewardPrefs {
  int Stage = 0;
  bool IsRewarded = false;
};
struct SummonBonusPrefs {
  int RequireCardNumber = 0;
  bool IsRewarded = false;
};
struct TreasureBonusPrefs {
  int RequireStarNumber = 0;
  bool IsRewarded = false;
};
struct DailyQuestPrefs {
  int Index = 0, Tag = 0, Type = 0, Status = 0, Value = 0, ActivationValue = 0, Point = 0;
};
struct DailyQuestBonusPrefs {
  int RequirePoint = 0;
  bool IsRewarded = false;
};
struct DailyLoginPrefs {
  int DayNumber = 0;
  bool IsUnlock = false, IsRewarded = false;
};
struct AchievementElementPrefs {
  std::string Tag, Id;
  int Status = -1;
};
struct AchievementPrefs {
  std::string Tag;
  std::vector<AchievementElementPrefs> Nodes;
  int Value = 0;
};
struct FirstPurchasePrefs {
  bool HasFirstPurchase = false, IsReceived = false;
};
struct StarterPackPrefs {
  bool IsBuyed = false;
};

// Takes the record or the list out of its key, hands it to `use`, and removes the key. False without one.
template <class T, class Use> bool importRecord(const Loading& load, std::string_view key, Use use) {
  if (!load.importsOldest || !preferences().has(key)) return false;
  use(fromJson<T>(preferences().text(key)));
  preferences().remove(key);
  return true;
}
template <class T, class Use> bool importList(const Loading& load, std::string_view key, Use use) {
  if (!load.importsOldest || !preferences().has(key)) return false;
  std::vector<T> list;
  for (auto& text : Prefs::StringArray().Get(key)) list.push_back(fromJson<T>(text));
  use(list);
  preferences().remove(key);
  return true;
}

}  // namespace Game::PrefsV0
