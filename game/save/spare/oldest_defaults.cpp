/*
 * Sets default records of the oldest save form back to a beginning, or forward to a finished
 * state, and makes sample heroes for trying out fusions. The Clear and SetTutorialComplete methods
 * here work on DefaultValue in place and store nothing. Where they walk a list they change the
 * entries that are there and add none, so an empty list stays empty. InitVariablePrefs is the one
 * that writes to the preferences, and the two version steps carry the chain's number between the
 * document and the live state.
 */
#include "game/save/spare/oldest_defaults.h"
#include "engine/platform/preferences.h"
#include "game/core/random_utils.h"

namespace Game {

static void tellCleared() { logInfo("Clear All To Default"); }

void DefaultAchievementPrefs::Clear() {
  for (auto& category : DefaultValue) {
    category.Value = 0;
    for (auto& node : category.Nodes) node.Status = -1;
  }
  tellCleared();
}
void DefaultBowPrefs::Clear() {
  DefaultValue = {1, 1};
  tellCleared();
}
void DefaultWallPrefs::Clear() {
  DefaultValue = {1, 1};
  tellCleared();
}
void DefaultVariablePrefs::Clear() {
  DefaultValue = {};
  tellCleared();
}
void DefaultFirstPurchasePrefs::Clear() {
  DefaultValue = {};
  tellCleared();
}
void DefaultStarterPackPrefs::Clear() {
  DefaultValue = {};
  tellCleared();
}

void DefaultCurrencyPrefs::Clear() {
  for (auto& entry : DefaultValue) entry.Value = 0;
  // The loop has just zeroed Energy as well, so its 20 has to come afterwards. A list without an
  // Energy entry is left as it is.
  if (auto* energy = findBy(DefaultValue, &PrefsV0::CurrencyPrefs::Tag, EnumCurrency::Energy)) energy->Value = 20;
}
void DefaultCurrencyPrefs::SetTutorialComplete() {
  // Energy gets this too; there is no exception as in Clear.
  for (auto& entry : DefaultValue) entry.Value = 9'999'999;
}
void DefaultDailyLoginPrefs::Clear() {
  // Comparing addresses is true for the first day alone. With seven days the first is unlocked and
  // six are locked.
  for (auto& day : DefaultValue) day.IsUnlock = &day == &DefaultValue.front();
  tellCleared();
}
void DefaultDailyLoginPrefs::SetTutorialComplete() {
  for (auto& day : DefaultValue) day.IsUnlock = true;
  logInfo("Unlock All Day");
}
void DefaultSlotHeroPrefs::Hack() {
  for (auto& slot : DefaultValue) slot.Status = 1;
}
void DefaultSlotHeroPrefs::Clear() {
  // The comparison becomes the status: three slots end as 1, 0, 0.
  for (auto& slot : DefaultValue) slot.Status = &slot == &DefaultValue.front();
}
void DefaultStagePrefs::Clear() {
  for (auto& stage : DefaultValue)
    for (auto& mode : stage.StageModes) mode.Status = StageLocked, mode.StarNumber = 0;
  // Must follow the loop, which locks this mode with the others. Both lists are checked because
  // either may be empty, and then nothing is opened.
  if (!DefaultValue.empty() && !DefaultValue[0].StageModes.empty()) DefaultValue[0].StageModes[0].Status = StageOpen;
  tellCleared();
}
void DefaultStagePrefs::SetTutorialComplete() {
  for (auto& stage : DefaultValue)
    for (auto& mode : stage.StageModes) mode.Status = StageWon, mode.StarNumber = 3;
  logInfo("Unlock All Stages");
}

void DefaultHeroPrefs::CreateHeroCard(std::string_view name, RarityType rarity) {
  PrefsV1::HeroPrefs hero{.Id = int(generalRandom().next() >> 1), .Name = std::string(name), .RarityType = rarity};
  // Every card is an object of its own, so changing one later does not touch another of the same
  // name.
  DefaultValue.push_back(std::make_shared<PrefsV1::HeroPrefs>(hero));
}
// Adds to the heroes already there, as the other fusion methods do. Call Clear first for a list
// that holds nothing but these.
void DefaultHeroPrefs::CreateMagicFusion() {
  for (int i = 0; i < 5; i++) CreateHeroCard("Ahelaza", RarityType::Normal);
}
void DefaultHeroPrefs::CreateEpicFusion() {
  for (auto name : {"Ahelaza", "Ahelaza", "Ahelaza", "Semu"}) CreateHeroCard(name, RarityType::Magic);
}
void DefaultHeroPrefs::CreateRareFusion() {
  for (int i = 0; i < 4; i++) CreateHeroCard("Ahelaza", RarityType::Epic);
}
void DefaultHeroPrefs::CreateLegendaryFusion() {
  for (auto rarity : {RarityType::Rare, RarityType::Rare, RarityType::Epic, RarityType::Normal})
    CreateHeroCard("Ahelaza", rarity);
}

void VersionPrefsLoaderV1(const Loading& load) {
  // The record comes first and the number second: the other way round, the assignment would bring
  // back the version the document was stored with.
  load.gameData.VersionPrefs = load.saveRoot.SaveVersionPrefs;
  load.gameData.VersionPrefs->Version = load.version;
}
void VersionPrefsSaverV0(const Saving& save) { save.saveRoot.SaveVersionPrefs = {.Version = save.version}; }

void InitVariablePrefs() {
  if (!preferences().has("VariablePrefs")) storeAlone("VariablePrefs", DefaultVariablePrefs().DefaultValue);
}
std::string ToString(const PrefsV0::AdventurePrefs& adventure) {
  return "\"Difficulty\":" + std::string(wordOf(adventure.Difficulty)) +
         ", \"StageIndex\":" + std::to_string(adventure.StageIndex);
}

}  // namespace Game
