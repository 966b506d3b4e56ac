#pragma once
// The text that the server keeps for a player: a save document, or the oldest form, all records in one.
#include "game/save/prefs_v0.h"
#include "game/save/records/currencies_prefs.h"
#include "game/save/records/save_version_prefs.h"

namespace Game {

struct UserDataV1 {  // the head of either form; Version -1 is the oldest one
  PrefsV1::SaveVersionPrefs SaveVersionPrefs{.Version = -1};
  PrefsV1::CurrenciesPrefs CurrenciesPrefs;
};

struct UserData {
  std::vector<int> TutorialPrefs;
  PrefsV0::SoundPrefs SoundPrefs;
  PrefsV0::AdventurePrefs AdventurePrefs;
  PrefsV0::BowPrefs BowPrefs;
  PrefsV0::WallPrefs WallPrefs;
  PrefsV0::VariablePrefs VariablePrefs;
  std::vector<PrefsV0::HeroPrefs> HeroPrefs;
  std::vector<PrefsV0::StagePrefs> StagePrefs;
  std::vector<PrefsV0::SummonBonusPrefs> SummonBonusPrefs;
  std::vector<PrefsV0::TreasureBonusPrefs> TreasureBonusPrefs;
  std::vector<PrefsV0::SlotHeroPrefs> SlotHeroPrefs;
  std::vector<PrefsV0::DailyQuestPrefs> DailyQuestPrefs;
  std::vector<PrefsV0::DailyQuestBonusPrefs> DailyQuestBonusPrefs;
  std::vector<PrefsV0::DailyLoginPrefs> DailyLoginPrefs;
  std::vector<PrefsV0::CurrencyPrefs> CurrencyPrefs;
  std::vector<PrefsV0::AchievementPrefs> AchievementPrefs;
  std::vector<PrefsV0::MapRewardPrefs> MapRewardPrefs;
  PrefsV0::FirstPurchasePrefs FirstPurchasePrefs;
  PrefsV0::StarterPackPrefs StarterPackPrefs;
};

struct UserDataPrefs {  // who is signed in
  std::string userID, userName;
};

inline constexpr std::string_view followedKey = "FollowedUserId";  // whose copy on the server follows the progress

}  // namespace Game
