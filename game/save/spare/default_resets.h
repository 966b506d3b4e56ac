/*
 * Pairs a record type with a holder whose Clear sets that record back. ScriptableBase<T> fills
 * DefaultValue from GameDataDefault::copy and hands it to resetDefault, where overload resolution
 * picks the work: a type with a function of its own gets that one, the rest fall to the empty
 * template. Clear edits only the holder's own value, so the caller still has to write the result
 * out.
 */
#pragma once
// How the authors of data/defaults set a new player's record back, or forward:
//   AdventurePrefsDefault start;  start.Clear();  toJson(start.DefaultValue)
// What is not named here has nothing to set back.
#include "game/save/game_data_default.h"
#include "game/save/remote_settings.h"
#include "game/save/save_root.h"

namespace Game {

// Keep new overloads above ScriptableBase. The call inside Clear looks up names where the template
// is written, and the PrefsV1 types do not lead the compiler back to namespace Game later. An
// overload declared further down can be missed without an error, because this empty one fits
// everything.
template <class T> void resetDefault(T&) {}
void resetDefault(RemoteSettings& settings);
void resetDefault(PrefsV1::AchievementPrefs& achievements);
void resetDefault(PrefsV1::AdventurePrefs& adventure);
void resetDefault(PrefsV1::BattlePassPrefs& pass);
void resetDefault(PrefsV1::BlackMarketPrefs& market);
void resetDefault(PrefsV1::BowPrefs& bow);
void resetDefault(PrefsV1::CurrenciesPrefs& wallet);
void resetDefault(PrefsV1::DailyLoginPrefs& calendar);
void resetDefault(PrefsV1::DailyQuestBonusPrefs& chests);
void resetDefault(PrefsV1::DailyQuestPrefs& quests);
void resetDefault(PrefsV1::EquipmentSlotsPrefs& slots);
void resetDefault(PrefsV1::EquipmentsPrefs& storage);
void resetDefault(PrefsV1::EventSummonPrefs& event);
void resetDefault(PrefsV1::FeatureUnlockPrefs& features);
void resetDefault(PrefsV1::HeroBagPrefs& bag);
void resetDefault(PrefsV1::HeroFragmentsPrefs& fragments);
void resetDefault(PrefsV1::HeroTalentPrefs& talents);
void resetDefault(PrefsV1::NightVendorPrefs& vendor);
void resetDefault(PrefsV1::NoviceGiftPrefs& gifts);
void resetDefault(PrefsV1::ProphecyPrefs& cards);
void resetDefault(PrefsV1::SaveVersionPrefs& version);
void resetDefault(PrefsV1::SelectHeroPrefs& team);
void resetDefault(PrefsV1::ShopPrefs& shop);
void resetDefault(PrefsV1::TutorialPrefs& tutorial);
void resetDefault(PrefsV1::ValanRealmPrefs& realm);
void resetDefault(PrefsV1::VipPrefs& vip);
void resetDefault(PrefsV1::WallPrefs& wall);

template <class T> struct ScriptableBase {
  T DefaultValue = GameDataDefault::copy<T>();
  void Clear() { resetDefault(DefaultValue); }
};
using RemoteSettingsDefault = ScriptableBase<RemoteSettings>;

namespace PrefsV1 {
// Joins the type name to the suffix, so AdventurePrefs gives AdventurePrefsDefault. The second
// argument is not used here.
#define X(Type, name) using Type##Default = ScriptableBase<Type>;
PLAYER_RECORDS(X)
#undef X
using SaveVersionPrefsDefault = ScriptableBase<SaveVersionPrefs>;
using EquipmentSlotsPrefsDefault = ScriptableBase<EquipmentSlotsPrefs>;
}  // namespace PrefsV1

// ---- Forward, for trying things out.
void CompleteStages(PrefsV1::AdventurePrefs& adventure);  // all won, with three stars
// Takes the record itself and not its holder, so pass start.DefaultValue.
void UnlockStages(PrefsV1::AdventurePrefs& adventure);
void SetCurrencies99999(PrefsV1::CurrenciesPrefs& wallet);  // six nines
void UnlockAllDays(PrefsV1::DailyLoginPrefs& calendar);
void RewardAllDays(PrefsV1::DailyLoginPrefs& calendar);
void UnlockAllFeatures(PrefsV1::FeatureUnlockPrefs& features);
void CreateHeroCard(PrefsV1::HeroBagPrefs& bag, std::string_view name, RarityType rarity);

}  // namespace Game
