/*
 * Lists the steps that carry a player's records between the saved root and the live GameData, in
 * the order in which they stand. Loading for version 0 moves each listed record from SaveRootVer0
 * into GameData, and the steps of version 1 then work on the live state. Saving for version 0
 * stores the records of PLAYER_RECORDS, and version 1 adds the few that need a step of their own.
 * The macros build the entries, and loadSteps and saveSteps hand out the lists by version.
 */
#include "game/save/chains.h"

namespace Game {

namespace {

// COPY: the record goes over as it is, at a first load its defaults. OWN: by the step that stands with the record.
#define COPY(record, step) {#step, takeRecord<&SaveRootVer0::record, &GameData::record>}
// The member pointers take the record by one name from both structs, so it must be called the same
// in SaveRootVer0 and in GameData. The step's name may differ, as with EquipmentsPrefs and
// ItemsPrefsLoaderV0.
#define OWN(record, step) {#step, step, takeRecord<&SaveRootVer0::record, &GameData::record>}

// The version record is written out by hand because its two names differ: SaveVersionPrefs in the
// saved root, VersionPrefs in the live state. In the COPY lines the second name becomes a mere
// string, so no function of that name has to exist; in the OWN lines it must.
const LoadStep loadVersion0[] = {
    {"VersionPrefsLoaderV0", VersionPrefsLoaderV0, takeRecord<&SaveRootVer0::SaveVersionPrefs, &GameData::VersionPrefs>},
    OWN(AchievementPrefs, AchievementPrefsLoaderV0),
    OWN(AdventurePrefs, AdventurePrefsLoaderV0),
    OWN(BowPrefs, BowPrefsLoaderV0),
    OWN(CurrenciesPrefs, CurrenciesPrefsLoaderV0),
    OWN(DailyLoginPrefs, DailyLoginPrefsLoaderV0),
    OWN(DailyQuestPrefs, DailyQuestPrefsLoaderV0),
    OWN(DailyQuestBonusPrefs, DailyQuestBonusPrefsLoaderV0),
    OWN(FirstPurchasePrefs, FirstPurchasePrefsLoaderV0),
    OWN(HeroBagPrefs, HeroBagPrefsLoaderV0),
    OWN(MapRewardPrefs, MapRewardPrefsLoaderV0),
    OWN(SelectHeroPrefs, SelectHeroPrefsLoaderV0),
    OWN(StarterPackPrefs, StarterPackPrefsLoaderV0),
    OWN(SummonRewardPrefs, SummonRewardPrefsLoaderV0),
    OWN(TreasureRewardPrefs, TreasureRewardPrefsLoaderV0),
    OWN(TutorialPrefs, TutorialPrefsLoaderV0),
    OWN(WallPrefs, WallPrefsLoaderV0),
    COPY(SummonFreePrefs, SummonFreePrefsLoaderV0),
    OWN(SummonPremiumPrefs, SummonPremiumPrefsLoaderV0),
    COPY(LuckyWheelPrefs, LuckyWheelPrefsLoaderV0),
    OWN(DungeonGoldPrefs, DungeonGoldPrefsLoaderV0),
    OWN(DungeonMaterialPrefs, DungeonMaterialPrefsLoaderV0),
    OWN(DungeonFragmentPrefs, DungeonFragmentPrefsLoaderV0),
    OWN(AdsShopPrefs, AdsShopPrefsLoaderV0),
    OWN(AdsGiftPrefs, AdsGiftPrefsLoaderV0),
    OWN(BowGiftPackPrefs, BowGiftPackPrefsLoaderV0),
    OWN(WallGiftPackPrefs, WallGiftPackPrefsLoaderV0),
    OWN(GoldGiftPackPrefs, GoldGiftPackPrefsLoaderV0),
    OWN(ElementGiftPackPrefs, ElementGiftPackPrefsLoaderV0),
    OWN(GemGiftPackPrefs, GemGiftPackPrefsLoaderV0),
    OWN(BlackMarketPrefs, BlackMarketPrefsLoaderV0),
    COPY(VipPrefs, VipPrefsLoaderV0),
    COPY(EnergyPrefs, EnergyPrefsLoaderV0),
    COPY(CommunityPrefs, CommunityPrefsLoaderV0),
    COPY(HeroFragmentsPrefs, HeroFragmentsPrefsLeaderV0),
    OWN(BattlePassPrefs, BattlePassPrefsLoaderV0),
    COPY(ShopPrefs, ShopPrefsLoaderV0),
    OWN(RatePrefs, RatePrefsLoaderV0),
    OWN(EquipmentsPrefs, ItemsPrefsLoaderV0),
    COPY(EventSummonPrefs, EventSummonPrefsLoaderV0),
    COPY(HeroSummonsPrefs, HeroSummonsPrefsLoaderV0),
    COPY(SummonSpecialPackPrefs, SummonSpecialPackPrefsLoaderV0),
    OWN(NoviceGiftPrefs, NoviceGiftPrefsLoaderV0),
    COPY(ShopAdPrefs, ShopAdPrefsLoaderV0),
    COPY(tournamentPrefs, TournamentLoader_V0),
    COPY(tournamentShopData, TournamentShopDataLoader),
    OWN(tournamentTournamentEveryDay, TournamentEveryDayLoader),
    COPY(FirebasePrefs, FirebasePrefsLoaderV0),
    COPY(FeatureUnlockPrefs, FeatureUnlockPrefsLoaderV0),
    COPY(RovaPreorderPrefs, RovaPreorderPrefsLoaderV0),
    COPY(HeroTalentPrefs, HeroTalentPrefsLoaderV0),
    OWN(CastleGiftPackPrefs, CastleGiftPackPrefsLoaderV0),
    OWN(HeroesGiftPackPrefs, HeroesGiftPackPrefsLoaderV0),
    OWN(GemGiftWeeklyPackPrefs, GemGiftWeeklyPackPrefsLoaderV0),
    COPY(PrimitiveGiftPackPrefs, PrimitiveGiftPackPrefsLoaderV0),
    OWN(FirstOpenPrefs, FirstOpenPrefsLoaderV0),
    OWN(SuperSalePrefs, SuperSalePrefsLoaderV0),
    COPY(ValanRealmPrefs, ValanRealmPrefsLoaderV0),
    OWN(NightVendorPrefs, NightVendorPrefsLoaderV0),
    COPY(ProphecyPrefs, ProphecyPrefsLoaderV0),
};

// They complete and convert what version 0 has put into the live state.
#define STEP(step) {#step, step}
// These entries have a name and a function but no takeRecord, since the records are already in
// GameData by now. A step placed here must not count on a record that the list above does not
// bring over.
const LoadStep loadVersion1[] = {
    STEP(CurrenciesPrefsLoaderV1),
    STEP(BowPrefsLoaderV1),
    STEP(WallPrefsLoaderV1),
    STEP(HeroBagPrefsLoaderV1),
    STEP(SelectHeroPrefsLoaderV1),
    STEP(HeroTalentPrefsLoaderV1),
    STEP(DailyQuestPrefsLoaderV1),
    STEP(AchievementPrefsLoaderV1),
    STEP(AdventurePrefsLoaderV1),
    STEP(MapRewardPrefsLoaderV1),
    STEP(TreasureRewardPrefsLoaderV1),
    STEP(BowGiftPackPrefsLoaderV1),
    STEP(WallGiftPackPrefsLoaderV1),
    STEP(GoldGiftPackPrefsLoaderV1),
    STEP(ElementGiftPackPrefsLoaderV1),
    STEP(BlackMarketPrefsLoaderV1),
    STEP(HeroFragmentsPrefsLeaderV1),
    STEP(VipPrefsLoaderV1),
    STEP(EnergyPrefsLoaderV1),
    STEP(BattlePassPrefsLoaderV1),
    STEP(TutorialPrefsLoaderV1),
    STEP(ShopPrefsLoaderV1),
    STEP(EventSummonPrefsLoaderV1),
    STEP(HeroSummonsPrefsLoaderV1),
    STEP(NoviceGiftPrefsLoaderV1),
    STEP(ShopAdPrefsLoaderV1),
    STEP(FeatureUnlockPrefsLoaderV1),
    STEP(RovaPreorderPrefsLoaderV1),
    STEP(CastleGiftPackPrefsLoaderV1),
    STEP(HeroesGiftPackPrefsLoaderV1),
    STEP(PrimitiveGiftPackPrefsLoaderV1),
    STEP(TournamentLoader_V1),
    STEP(TournamentEveryDayLoader_V1),
    STEP(ValanRealmPrefsLoaderV1),
    STEP(NightVendorPrefsLoaderV1),
    STEP(ProphecyPrefsLoaderV1),
};

#undef COPY
#undef OWN
#undef STEP
// PLAYER_RECORDS calls this once for each of its records, with a type that is not needed here. The
// comma at the end belongs to the macro, because the calls follow each other without one.
#define STORE(Type, name) \
  {#name, storeRecord<&SaveRootVer0::name, &GameData::name>, storeRecord<&SaveRootVer0::name, &GameData::name>},
// The same name as the macro for loading, which had to be undefined first; this one stores where
// that one took.
#define OWN(record, step) {#step, step, storeRecord<&SaveRootVer0::record, &GameData::record>}

// A record added to PLAYER_RECORDS is stored without a change here. Its loading is not: that needs
// a line of its own in loadVersion0.
const SaveStep saveVersion0[] = {PLAYER_RECORDS(STORE)};

// What is written otherwise than it lives. These run last.
const SaveStep saveVersion1[] = {
    {"VersionPrefsSaverV1", VersionPrefsSaverV1, storeRecord<&SaveRootVer0::SaveVersionPrefs, &GameData::VersionPrefs>},
    OWN(EnergyPrefs, EnergyPrefsSaverV0),
};

}  // namespace

// Any number but 0 gets the list of version 1. The spans point at constant arrays that live as
// long as the program, so a caller may keep them.
std::span<const LoadStep> loadSteps(int version) {
  if (version == 0) return loadVersion0;
  return loadVersion1;
}
// This gives the steps of one version alone; for a whole save of version 1 those of version 0 have
// to run before them.
std::span<const SaveStep> saveSteps(int version) {
  if (version == 0) return saveVersion0;
  return saveVersion1;
}

}  // namespace Game
