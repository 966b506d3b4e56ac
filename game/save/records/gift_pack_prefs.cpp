#include "game/save/records/gift_pack_prefs.h"
#include "game/save/steps.h"

namespace Game {

// ---- Six families of packs, each with a week of its own and a counter for each pack.
constexpr auto isSamePack = [](auto& a, auto& b) { return a.Id == b.Id; };
constexpr auto isNeverSame = [](auto&, auto&) { return false; };  // without ids: all that may be missing comes behind

#define WEEKLY(Family, list, counter, isSame)                                                                    \
  void PrefsV1::Family##Prefs::Refresh() {                                                                       \
    for (auto& pack : list) pack.counter = 0;                                                                    \
    SetLastRefreshTime();                                                                                        \
  }                                                                                                              \
  void Family##PrefsLoaderV0(const Loading& load) { TAKE_REFRESHED(Family##Prefs, load, 7); }                    \
  void Family##PrefsLoaderV1(const Loading& load) {                                                              \
    completeList(load.gameData.Family##Prefs->list, GameDataDefault::of<PrefsV1::Family##Prefs>().list, isSame); \
  }
WEEKLY(BowGiftPack, BowGiftPackElementPrefses, Counter, isNeverSame)
WEEKLY(WallGiftPack, WallGiftPackElementPrefses, Counter, isNeverSame)
WEEKLY(GoldGiftPack, GoldGiftPackElementPrefses, Counter, isNeverSame)
WEEKLY(CastleGiftPack, CastleGiftPackItemPrefses, Count, isSamePack)
WEEKLY(HeroesGiftPack, HeroesGiftPackItemPrefses, Count, isSamePack)
#undef WEEKLY

void PrefsV1::ElementGiftPackPrefs::Refresh() {
  for (auto& pack : ElementGiftPackElementPrefses) pack.Counter = 0;
  SetLastRefreshTime();
}
void ElementGiftPackPrefsLoaderV0(const Loading& load) { TAKE_REFRESHED(ElementGiftPackPrefs, load, 7); }
void ElementGiftPackPrefsLoaderV1(const Loading& load) {  // the free one came last: by place
  auto& live = load.gameData.ElementGiftPackPrefs->ElementGiftPackElementPrefses;
  auto& defaults = GameDataDefault::of<PrefsV1::ElementGiftPackPrefs>().ElementGiftPackElementPrefses;
  for (std::size_t i = live.size(); i < defaults.size(); i++) live.push_back(defaults[i]);
}

// ---- Gems day by day: all of them wait, however long the player is away. So many days after the last the pack is sold
// again.
static void endPack(auto& pack) {
  pack.IsPurchased = false;
  pack.DayRewarded = 0;
  pack.SetLastRefreshTime();
}
void PrefsV1::GemGiftWeeklyPackPrefs::Refresh() { endPack(*this); }
void PrefsV1::GemGiftPackPrefs::Refresh() { endPack(*this); }

static void endWhenOver(auto& pack) {
  if (!pack.IsPurchased) return;
  // Asked first, for it also puts a wrong date right. The clock is believed at once: all that was paid for has been given.
  bool isLongAgo = daysSince(pack.LastRefreshDateTime, pack.LastRefreshTimeBinary) >= pack.Days;
  if (isLongAgo && pack.DayRewarded >= pack.Days) pack.Refresh();
}
void GemGiftWeeklyPackPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(GemGiftWeeklyPackPrefs, load);
  endWhenOver(*load.gameData.GemGiftWeeklyPackPrefs);
}
void GemGiftPackPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(GemGiftPackPrefs, load);
  endWhenOver(*load.gameData.GemGiftPackPrefs);
}

void renewGiftPacks(GameData& data) {
  refreshAfter(*data.BowGiftPackPrefs, 7);
  refreshAfter(*data.WallGiftPackPrefs, 7);
  refreshAfter(*data.GoldGiftPackPrefs, 7);
  refreshAfter(*data.CastleGiftPackPrefs, 7);
  refreshAfter(*data.HeroesGiftPackPrefs, 7);
  refreshAfter(*data.ElementGiftPackPrefs, 7);
  endWhenOver(*data.GemGiftWeeklyPackPrefs);
  endWhenOver(*data.GemGiftPackPrefs);
}

// ---- The packs of the hero Rova are never counted anew.
void PrimitiveGiftPackPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.PrimitiveGiftPackPrefs->PrimitiveGiftPackItemPrefses,
               GameDataDefault::of<PrefsV1::PrimitiveGiftPackPrefs>().PrimitiveGiftPackItemPrefses, isSamePack);
}

}  // namespace Game
