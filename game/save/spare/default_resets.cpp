/*
 * Puts single records back to a starting state, or fills them up to a finished one, directly in
 * the object that is passed in. Each function changes only its own record and asks for no save.
 * Many keep the entries of a list and reset only their values, so the number of stages, slots or
 * days stays the same.
 */
#include "game/save/spare/default_resets.h"
#include "game/save/game_data.h"

namespace Game {

// Only these four switches are cleared; the others keep their values.
void resetDefault(RemoteSettings& settings) {
  settings.battle_pass_type = settings.auto_lock_type = settings.hero_slot_unlock = settings.event_summon_pack = 0;
}
// The purchase amount is read into the new record before the old one is overwritten; all else
// returns to its default.
void resetDefault(PrefsV1::SaveVersionPrefs& version) { version = {.IapAmount = version.IapAmount}; }

// ---- What is owned.
void resetDefault(PrefsV1::CurrenciesPrefs& wallet) {
  // Energy starts at 20, every other entry at 0.
  for (auto& entry : wallet.CurrencyPrefs) entry.Value = entry.Tag == EnumCurrency::Energy ? 20 : 0;
}
void SetCurrencies99999(PrefsV1::CurrenciesPrefs& wallet) {
  // Heroes and fragments are not plain sums in the wallet: CreditReward() gives them through the
  // bag and the fragment stacks.
  for (auto& entry : wallet.CurrencyPrefs)
    if (entry.Tag != EnumCurrency::Hero && entry.Tag != EnumCurrency::Fragment) entry.Value = 999'999;
}
// Shared by bow and wall, which both have a level, a tier and a list of orbs.
static void resetCastle(auto& part) {
  part.Level = part.Tier = 1;
  for (auto& orb : part.ElementalPrefs) orb.Level = 0;
}
void resetDefault(PrefsV1::BowPrefs& bow) { resetCastle(bow); }
void resetDefault(PrefsV1::WallPrefs& wall) { resetCastle(wall); }
void resetDefault(PrefsV1::EquipmentSlotsPrefs& slots) {
  // The slots themselves stay; only the item ids are emptied.
  for (auto& slot : slots.EquipmentPrefses) slot->ItemId.clear();
}
void resetDefault(PrefsV1::EquipmentsPrefs& storage) { storage.Equipments.clear(); }
void resetDefault(PrefsV1::HeroBagPrefs& bag) { bag.HeroPrefs.clear(); }
void CreateHeroCard(PrefsV1::HeroBagPrefs& bag, std::string_view name, RarityType rarity) {
  bag.Add(player().GenerateHeroPrefs(name, 1, rarity));
}
void resetDefault(PrefsV1::HeroFragmentsPrefs& fragments) {
  for (auto& stack : fragments.HeroFragmentPrefses) stack->Quantity = 0;
}
void resetDefault(PrefsV1::HeroTalentPrefs& talents) {
  // The counter starts again for each element, so a talent's id is its position within that
  // element.
  for (auto& element : talents.ElementalPrefs)
    for (int i = 0; auto& talent : element.ElementalSkillPrefs) talent = {i++, 0};
}
void resetDefault(PrefsV1::SelectHeroPrefs& team) {
  for (int i = 0; auto& slot : team.SlotHeroPrefs) {
    // Only the first slot is open. The counter is raised on its own line because both fields read
    // it.
    slot = {.Id = i, .IsUnlock = i == 0};
    i++;
  }
}
void resetDefault(PrefsV1::ProphecyPrefs& cards) {
  // Writes through the pointer, so the card object stays the same for whoever shares it. Its id
  // and bonus level survive.
  for (auto& card : cards.CardsPrefs) *card = {.Id = card->Id, .BonusLevel = card->BonusLevel};
}
void resetDefault(PrefsV1::VipPrefs& vip) { vip.Level = 0; }

// ---- What is reached.
static void setStages(PrefsV1::AdventurePrefs& adventure, int status, int stars) {
  // Ids follow the position and start again at 0 in each map.
  for (auto& map : adventure.MapPrefs)
    for (int i = 0; auto& stage : map.StagePrefs) stage = {i++, status, stars};
}
void resetDefault(PrefsV1::AdventurePrefs& adventure) {
  adventure.CurrentDifficulty = DifficultyType::Easy;
  adventure.CurrentStageId = 0;
  // Locking comes first; in the other order the opened first stage would be locked again. An
  // adventure without that stage simply stays locked.
  setStages(adventure, StageLocked, 0);
  if (auto* first = adventure.FindStage(0, 0)) first->Status = StageOpen;
}
void CompleteStages(PrefsV1::AdventurePrefs& adventure) {
  setStages(adventure, StageWon, 3);
  logInfo("Unlock all stages");
}
void UnlockStages(PrefsV1::AdventurePrefs& adventure) {
  setStages(adventure, StageOpen, 0);
  logInfo("Unlock all stages");
}
void resetDefault(PrefsV1::FeatureUnlockPrefs& features) {
  for (auto& feature : features.FeaturePrefses) feature.Unlocked = false;
}
void UnlockAllFeatures(PrefsV1::FeatureUnlockPrefs& features) {
  for (auto& feature : features.FeaturePrefses) feature.Unlocked = true;
  logInfo("Unlock all");
}
void resetDefault(PrefsV1::TutorialPrefs& tutorial) {
  for (auto& step : tutorial.StepPrefs) step.Status = 0;
}
// At 0 the loader would take the whole record for missing and replace it. The time of the last
// battle is kept.
void resetDefault(PrefsV1::ValanRealmPrefs& realm) { realm.level = 1; }
void resetDefault(PrefsV1::AchievementPrefs& achievements) {
  for (auto& category : achievements.AchievementElementPrefs)
    for (auto& node : category.AchievementNodePrefs) node = {node.Tag, node.Id};
}

// ---- What comes back.
void resetDefault(PrefsV1::BattlePassPrefs& pass) {
  // The copy is taken before Refresh(), so that the week and the time of the last refresh can be
  // put back afterwards.
  auto before = pass;
  pass.Refresh();
  pass.Week = before.Week;
  pass.LastRefreshDateTime = before.LastRefreshDateTime;
  pass.LastRefreshTimeBinary = before.LastRefreshTimeBinary;
}
void resetDefault(PrefsV1::BlackMarketPrefs& market) {
  for (auto& element : market.BlackMarketElementPrefses) element.Buyed = 0;
}
void resetDefault(PrefsV1::NightVendorPrefs& vendor) {
  for (auto& item : vendor.ItemPrefses) item.Count = 0;
}
void resetDefault(PrefsV1::ShopPrefs& shop) {
  for (auto& item : shop.ShopItemPrefses) item.Amount = 0;
}
void resetDefault(PrefsV1::DailyQuestPrefs& quests) { quests.Reset(); }
void resetDefault(PrefsV1::DailyQuestBonusPrefs& chests) {
  for (auto& chest : chests.QuestBonusPrefs) chest.IsRewarded = false;
}
void resetDefault(PrefsV1::EventSummonPrefs& event) {
  for (auto& quest : event.QuestPrefses) quest.Reset();
}
void resetDefault(PrefsV1::NoviceGiftPrefs& gifts) {
  for (auto& day : gifts.NoviceDayPrefses) day.Status = -1;
}
static void setDays(PrefsV1::DailyLoginPrefs& calendar, bool isUnlock, bool isRewarded) {
  // Rebuilds each day with its position as id, so the first day is 0.
  for (int i = 0; auto& day : calendar.DayLoginPrefs) day = {i++, isUnlock, isRewarded};
}
void resetDefault(PrefsV1::DailyLoginPrefs& calendar) {
  calendar.FirstDayReceived = calendar.FirstMonthCompleted = false;
  calendar.LastDayReceiveNumber = 0;
  setDays(calendar, false, false);
}
void UnlockAllDays(PrefsV1::DailyLoginPrefs& calendar) {
  // The days are open but not yet collected; the marks for the first day and month stay as they
  // are.
  setDays(calendar, true, false);
  logInfo("Unlock All Day");
}
void RewardAllDays(PrefsV1::DailyLoginPrefs& calendar) {
  calendar.FirstDayReceived = calendar.FirstMonthCompleted = true;
  // The last received number equals the count of days, in step with every day marked as rewarded
  // below.
  calendar.LastDayReceiveNumber = calendar.Count();
  setDays(calendar, true, true);
  logInfo("Reward All Day");
}

}  // namespace Game
