/*
 * Keeps one list from which the code for each record is generated: a user defines X, expands
 * PLAYER_RECORDS(X) and undefines X again. Here the list yields forward declarations and extern
 * templates, in GameData the Record members, and in records.cpp the instantiations behind the
 * extern ones. A new row therefore reaches all these places at once, while its struct is defined
 * in a header of its own. SaveVersionPrefs is not a row, so whoever expands the list has to deal
 * with it separately.
 */
#pragma once
// The records of the player: class and name, in the order of the save document. The first one, which heads the document,
// is SaveVersionPrefs; the live state calls it VersionPrefs.
#include "engine/types/type.h"
#include "game/prelude.h"

// The first entry is the type, the second the name of the member. They differ in the three
// tournament rows: X(TournamentPrefs, tournamentPrefs) becomes Record<PrefsV1::TournamentPrefs>
// tournamentPrefs in GameData. Each row but the last needs its backslash, or the macro ends there.
#define PLAYER_RECORDS(X)                             \
  X(AchievementPrefs, AchievementPrefs)               \
  X(AdventurePrefs, AdventurePrefs)                   \
  X(BowPrefs, BowPrefs)                               \
  X(CurrenciesPrefs, CurrenciesPrefs)                 \
  X(DailyLoginPrefs, DailyLoginPrefs)                 \
  X(DailyQuestBonusPrefs, DailyQuestBonusPrefs)       \
  X(DailyQuestPrefs, DailyQuestPrefs)                 \
  X(FirstPurchasePrefs, FirstPurchasePrefs)           \
  X(HeroBagPrefs, HeroBagPrefs)                       \
  X(HeroTalentPrefs, HeroTalentPrefs)                 \
  X(MapRewardPrefs, MapRewardPrefs)                   \
  X(SelectHeroPrefs, SelectHeroPrefs)                 \
  X(StarterPackPrefs, StarterPackPrefs)               \
  X(SummonRewardPrefs, SummonRewardPrefs)             \
  X(TreasureRewardPrefs, TreasureRewardPrefs)         \
  X(TutorialPrefs, TutorialPrefs)                     \
  X(WallPrefs, WallPrefs)                             \
  X(SummonFreePrefs, SummonFreePrefs)                 \
  X(SummonPremiumPrefs, SummonPremiumPrefs)           \
  X(LuckyWheelPrefs, LuckyWheelPrefs)                 \
  X(DungeonGoldPrefs, DungeonGoldPrefs)               \
  X(DungeonMaterialPrefs, DungeonMaterialPrefs)       \
  X(DungeonFragmentPrefs, DungeonFragmentPrefs)       \
  X(AdsShopPrefs, AdsShopPrefs)                       \
  X(AdsGiftPrefs, AdsGiftPrefs)                       \
  X(BowGiftPackPrefs, BowGiftPackPrefs)               \
  X(WallGiftPackPrefs, WallGiftPackPrefs)             \
  X(GoldGiftPackPrefs, GoldGiftPackPrefs)             \
  X(ElementGiftPackPrefs, ElementGiftPackPrefs)       \
  X(GemGiftPackPrefs, GemGiftPackPrefs)               \
  X(BlackMarketPrefs, BlackMarketPrefs)               \
  X(VipPrefs, VipPrefs)                               \
  X(EnergyPrefs, EnergyPrefs)                         \
  X(CommunityPrefs, CommunityPrefs)                   \
  X(HeroFragmentsPrefs, HeroFragmentsPrefs)           \
  X(BattlePassPrefs, BattlePassPrefs)                 \
  X(ShopPrefs, ShopPrefs)                             \
  X(RatePrefs, RatePrefs)                             \
  X(EquipmentsPrefs, EquipmentsPrefs)                 \
  X(EventSummonPrefs, EventSummonPrefs)               \
  X(HeroSummonsPrefs, HeroSummonsPrefs)               \
  X(SummonSpecialPackPrefs, SummonSpecialPackPrefs)   \
  X(NoviceGiftPrefs, NoviceGiftPrefs)                 \
  X(ShopAdPrefs, ShopAdPrefs)                         \
  X(FirebasePrefs, FirebasePrefs)                     \
  X(TournamentPrefs, tournamentPrefs)                 \
  X(TournamentShopData, tournamentShopData)           \
  X(TournamentEveryDay, tournamentTournamentEveryDay) \
  X(FeatureUnlockPrefs, FeatureUnlockPrefs)           \
  X(RovaPreorderPrefs, RovaPreorderPrefs)             \
  X(CastleGiftPackPrefs, CastleGiftPackPrefs)         \
  X(HeroesGiftPackPrefs, HeroesGiftPackPrefs)         \
  X(GemGiftWeeklyPackPrefs, GemGiftWeeklyPackPrefs)   \
  X(PrimitiveGiftPackPrefs, PrimitiveGiftPackPrefs)   \
  X(FirstOpenPrefs, FirstOpenPrefs)                   \
  X(SuperSalePrefs, SuperSalePrefs)                   \
  X(ValanRealmPrefs, ValanRealmPrefs)                 \
  X(NightVendorPrefs, NightVendorPrefs)               \
  X(ProphecyPrefs, ProphecyPrefs)

namespace Game::PrefsV1 {
// GameData names this type for VersionPrefs, and the expansion below does not declare it.
struct SaveVersionPrefs;
// A declaration is enough for the members of GameData, because Record holds its value as
// shared_ptr<void>. Code that reaches into a record needs the full struct.
#define X(Type, name) struct Type;
PLAYER_RECORDS(X)
#undef X
}  // namespace Game::PrefsV1

// Described once, in records.cpp: so many are much work for the compiler.
namespace engine {
// Keeps the files that include this header from instantiating these descriptions themselves; they
// link to those in records.cpp. Both sides expand the same list, so no row is left without its
// instantiation. Only the type matters here, the name goes unused.
#define X(Record, name) extern template const Type& typeOf<Game::PrefsV1::Record>();
PLAYER_RECORDS(X)
#undef X
}  // namespace engine
