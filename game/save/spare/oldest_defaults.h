/*
 * Gives records of the oldest save form a starting value, and keeps such a record as JSON under a
 * preference key of its own. Each holder derives from ScriptableGeneric, list records by way of
 * ArrayScriptableGeneric, and adds the resets it needs. Those resets change the holder alone;
 * storeAlone and loadAlone are the way to and from the preferences. The functions that take a
 * Loading or Saving have the shape of chain steps, so they can be entered there by name.
 */
#pragma once
// What players of the oldest versions began with, and how its authors set it back. New players begin with data/defaults.
#include "game/save/prefs_v0.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

// Has no Clear of its own and nothing virtual, so a reset must be called on the concrete holder.
// For a holder without one, a newly made object serves the same end.
template <class T> struct ScriptableGeneric {
  // The braces matter: a list starts empty, and plain numbers without an initialiser start at 0
  // instead of being undefined.
  T DefaultValue{};
};
template <class T> using ArrayScriptableGeneric = ScriptableGeneric<std::vector<T>>;

struct DefaultAchievementPrefs : ArrayScriptableGeneric<PrefsV0::AchievementPrefs> {
  void Clear();
};
struct DefaultAdventurePrefs : ScriptableGeneric<PrefsV0::AdventurePrefs> {};
struct DefaultBowPrefs : ScriptableGeneric<PrefsV0::BowPrefs> {
  void Clear();
};
struct DefaultCurrencyPrefs : ArrayScriptableGeneric<PrefsV0::CurrencyPrefs> {
  void Clear();
  void SetTutorialComplete();
};
struct DefaultDailyLoginPrefs : ArrayScriptableGeneric<PrefsV0::DailyLoginPrefs> {
  void Clear();
  void SetTutorialComplete();
};
struct DefaultDailyQuestBonusPrefs : ArrayScriptableGeneric<PrefsV0::DailyQuestBonusPrefs> {};
struct DefaultDailyQuestPrefs : ArrayScriptableGeneric<PrefsV0::DailyQuestPrefs> {};
struct DefaultFirstPurchasePrefs : ScriptableGeneric<PrefsV0::FirstPurchasePrefs> {
  void Clear();
};
// Unlike the other lists, this one holds the newer PrefsV1 heroes, and through shared pointers.
// Copying the holder or its list therefore shares the heroes; a change through one copy shows in
// the other.
struct DefaultHeroPrefs : ScriptableGeneric<std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>> {
  // Set this and mHeroRarity before CreateHeroDefault, which passes both on unchecked.
  std::string mHeroName;
  RarityType mHeroRarity = RarityType::Normal;
  std::vector<std::string> lstHeroes{"Ahelaza", "Kai", "Semu", "Kana", "Taz", "Tina", "Fara", "Kado", "Luci"};

  void CreateHeroCard(std::string_view name, RarityType rarity);
  void CreateHeroDefault() { CreateHeroCard(mHeroName, mHeroRarity); }
  void CreateMagicFusion();  // what each fusion needs
  void CreateEpicFusion();
  void CreateRareFusion();
  void CreateLegendaryFusion();
  // Lets go of the holder's share only; a hero that someone else still points to lives on.
  void Clear() { DefaultValue.clear(); }
};
struct DefaultMapRewardPrefs : ArrayScriptableGeneric<PrefsV0::MapRewardPrefs> {};
struct DefaultSlotHeroPrefs : ArrayScriptableGeneric<PrefsV0::SlotHeroPrefs> {
  void Hack();
  void Clear();
};
struct DefaultSoundPrefs : ScriptableGeneric<PrefsV0::SoundPrefs> {};
struct DefaultStagePrefs : ArrayScriptableGeneric<PrefsV0::StagePrefs> {
  void Clear();
  void SetTutorialComplete();
};
struct DefaultStarterPackPrefs : ScriptableGeneric<PrefsV0::StarterPackPrefs> {
  void Clear();
};
struct DefaultSummonBonusPrefs : ArrayScriptableGeneric<PrefsV0::SummonBonusPrefs> {};
struct DefaultTreasureBonusPrefs : ArrayScriptableGeneric<PrefsV0::TreasureBonusPrefs> {};
struct DefaultTutorialPrefs : ArrayScriptableGeneric<int> {
  // The length stays: 1, 1, 0 becomes 0, 0, 0, and an empty list remains empty.
  void Clear() { std::fill(DefaultValue.begin(), DefaultValue.end(), 0); }
  void SetTutorialComplete() { std::fill(DefaultValue.begin(), DefaultValue.end(), 1); }
};
struct DefaultVariablePrefs : ScriptableGeneric<PrefsV0::VariablePrefs> {
  void Clear();
};
struct DefaultWallPrefs : ScriptableGeneric<PrefsV0::WallPrefs> {
  void Clear();
};

// ---- Each record had a key of its own.
template <class T> void storeAlone(std::string_view key, const T& record) { Prefs::String().Set(key, toJson(record)); }
// T cannot be deduced from the key, so the caller names it, as in
// loadAlone<PrefsV0::BowPrefs>(key). It has to be the type that storeAlone wrote under that key.
template <class T> T loadAlone(std::string_view key) { return fromJson<T>(Prefs::String().Get(key)); }
inline void VariableLoaderV0(const Loading&) {}  // steps of no chain
inline void VariableSaverV0(const Saving&) {}
void VersionPrefsLoaderV1(const Loading& load);
void VersionPrefsSaverV0(const Saving& save);
// Copies the live record into the document. Both member pointers must name the same record, since
// they are chosen separately.
inline void HeroTalentPrefsSaverV0(const Saving& save) {
  storeRecord<&SaveRootVer0::HeroTalentPrefs, &GameData::HeroTalentPrefs>(save);
}
void InitVariablePrefs();                                        // unless they are there
std::string ToString(const PrefsV0::AdventurePrefs& adventure);  // "Difficulty":Hard, "StageIndex":12

}  // namespace Game
