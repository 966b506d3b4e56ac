#include "game/save/chains.h"

namespace Game {

namespace {

template <auto inRoot, auto live> void load(const Loading& load) {
  using T = std::remove_cvref_t<decltype(load.saveRoot.*inRoot)>;
  load.gameData.*live = load.firstLoad ? GameDataDefault::copy<T>() : load.saveRoot.*inRoot;
}
template <auto inRoot, auto live> void store(const Saving& save) { save.saveRoot.*inRoot = *(save.gameData.*live); }

// COPY: the record goes over as it is, at a first load its defaults. OWN: by the step that stands with the record.
#define COPY(record, step) {#step, load<&SaveRootVer0::record, &GameData::record>}
#define OWN(record, step) {#step, step, load<&SaveRootVer0::record, &GameData::record>}

const LoadStep loadVersion0[] = {
    {"VersionPrefsLoaderV0", VersionPrefsLoaderV0, load<&SaveRootVer0::SaveVersionPrefs, &GameData::VersionPrefs>},
    COPY(AchievementPrefs, AchievementPrefsLoaderV0),
    COPY(AdventurePrefs, AdventurePrefsLoaderV0),
    COPY(BowPrefs, BowPrefsLoaderV0),
    COPY(CurrenciesPrefs, CurrenciesPrefsLoaderV0),
    COPY(DailyLoginPrefs, DailyLoginPrefsLoaderV0),
    COPY(DailyQuestPrefs, DailyQuestPrefsLoaderV0),
    COPY(DailyQuestBonusPrefs, DailyQuestBonusPrefsLoaderV0),
    COPY(FirstPurchasePrefs, FirstPurchasePrefsLoaderV0),
    COPY(HeroBagPrefs, HeroBagPrefsLoaderV0),
    COPY(MapRewardPrefs, MapRewardPrefsLoaderV0),
    COPY(SelectHeroPrefs, SelectHeroPrefsLoaderV0),
    COPY(StarterPackPrefs, StarterPackPrefsLoaderV0),
    COPY(SummonRewardPrefs, SummonRewardPrefsLoaderV0),
    COPY(TreasureRewardPrefs, TreasureRewardPrefsLoaderV0),
    COPY(TutorialPrefs, TutorialPrefsLoaderV0),
    COPY(WallPrefs, WallPrefsLoaderV0),
    COPY(SummonFreePrefs, SummonFreePrefsLoaderV0),
    COPY(SummonPremiumPrefs, SummonPremiumPrefsLoaderV0),
    COPY(LuckyWheelPrefs, LuckyWheelPrefsLoaderV0),
    COPY(DungeonGoldPrefs, DungeonGoldPrefsLoaderV0),
    COPY(DungeonMaterialPrefs, DungeonMaterialPrefsLoaderV0),
    COPY(DungeonFragmentPrefs, DungeonFragmentPrefsLoaderV0),
    COPY(AdsShopPrefs, AdsShopPrefsLoaderV0),
    COPY(AdsGiftPrefs, AdsGiftPrefsLoaderV0),
    COPY(BowGiftPackPrefs, BowGiftPackPrefsLoaderV0),
    COPY(WallGiftPackPrefs, WallGiftPackPrefsLoaderV0),
    COPY(GoldGiftPackPrefs, GoldGiftPackPrefsLoaderV0),
    COPY(ElementGiftPackPrefs, ElementGiftPackPrefsLoaderV0),
    COPY(GemGiftPackPrefs, GemGiftPackPrefsLoaderV0),
    COPY(BlackMarketPrefs, BlackMarketPrefsLoaderV0),
    COPY(VipPrefs, VipPrefsLoaderV0),
    COPY(EnergyPrefs, EnergyPrefsLoaderV0),
    COPY(CommunityPrefs, CommunityPrefsLoaderV0),
    COPY(HeroFragmentsPrefs, HeroFragmentsPrefsLeaderV0),
    COPY(BattlePassPrefs, BattlePassPrefsLoaderV0),
    COPY(ShopPrefs, ShopPrefsLoaderV0),
    COPY(RatePrefs, RatePrefsLoaderV0),
    COPY(EquipmentsPrefs, ItemsPrefsLoaderV0),
    COPY(EventSummonPrefs, EventSummonPrefsLoaderV0),
    COPY(HeroSummonsPrefs, HeroSummonsPrefsLoaderV0),
    COPY(SummonSpecialPackPrefs, SummonSpecialPackPrefsLoaderV0),
    COPY(NoviceGiftPrefs, NoviceGiftPrefsLoaderV0),
    COPY(ShopAdPrefs, ShopAdPrefsLoaderV0),
    COPY(tournamentPrefs, TournamentLoader_V0),
    COPY(tournamentShopData, TournamentShopDataLoader),
    COPY(tournamentTournamentEveryDay, TournamentEveryDayLoader),
    COPY(FirebasePrefs, FirebasePrefsLoaderV0),
    COPY(FeatureUnlockPrefs, FeatureUnlockPrefsLoaderV0),
    COPY(RovaPreorderPrefs, RovaPreorderPrefsLoaderV0),
    COPY(HeroTalentPrefs, HeroTalentPrefsLoaderV0),
    COPY(CastleGiftPackPrefs, CastleGiftPackPrefsLoaderV0),
    COPY(HeroesGiftPackPrefs, HeroesGiftPackPrefsLoaderV0),
    COPY(GemGiftWeeklyPackPrefs, GemGiftWeeklyPackPrefsLoaderV0),
    COPY(PrimitiveGiftPackPrefs, PrimitiveGiftPackPrefsLoaderV0),
    COPY(FirstOpenPrefs, FirstOpenPrefsLoaderV0),
    COPY(SuperSalePrefs, SuperSalePrefsLoaderV0),
    COPY(ValanRealmPrefs, ValanRealmPrefsLoaderV0),
    COPY(NightVendorPrefs, NightVendorPrefsLoaderV0),
    COPY(ProphecyPrefs, ProphecyPrefsLoaderV0),
};

// They complete and convert what version 0 has put into the live state.
const LoadStep loadVersion1[] = {
    {"CurrenciesPrefsLoaderV1", CurrenciesPrefsLoaderV1},
};

#undef COPY
#undef OWN
#define STORE(Type, name) {#name, store<&SaveRootVer0::name, &GameData::name>, store<&SaveRootVer0::name, &GameData::name>},
#define OWN(record, step) {#step, step, store<&SaveRootVer0::record, &GameData::record>}

const SaveStep saveVersion0[] = {PLAYER_RECORDS(STORE)};

// What is written otherwise than it lives. These run last.
const SaveStep saveVersion1[] = {
    {"VersionPrefsSaverV1", VersionPrefsSaverV1, store<&SaveRootVer0::SaveVersionPrefs, &GameData::VersionPrefs>},
};

}  // namespace

std::span<const LoadStep> loadSteps(int version) {
  if (version == 0) return loadVersion0;
  return loadVersion1;
}
std::span<const SaveStep> saveSteps(int version) {
  if (version == 0) return saveVersion0;
  return saveVersion1;
}

}  // namespace Game
