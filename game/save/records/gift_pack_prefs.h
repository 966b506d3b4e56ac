/*
 * Counts purchases of the weekly packs and keeps the state of those that pay gems by the day. Both
 * kinds hold one moment in two strings, which stampTime fills and stampedTime reads. Weekly
 * families hand out a pointer to a counter through bought, and their Refresh zeroes the counters
 * and stamps the time. Gem packs compare that stamp with today in isDue, and their Refresh ends
 * the purchase. The Primitive packs have no Refresh and stay out of renewGiftPacks.
 */
#pragma once
// Gift packs: how often each was bought in its week, and the packs that pay gems day by day. A week begins with the first
// look at it and ends with the seventh midnight.
#include "game/save/record.h"

namespace Game::PrefsV1 {

// How often the pack in that place was bought; null when there is no such pack.
template <class Pack> int* countIn(std::vector<Pack>& packs, int Pack::* count, int place) {
  // The pointer goes straight into the vector, so it holds only until the list grows or is
  // replaced. With three packs, places 0 to 2 give a counter, while -1 and 3 give null.
  return place >= 0 && place < int(packs.size()) ? &(packs[std::size_t(place)].*count) : nullptr;
}

// Without an id, a counter belongs to its pack by place alone. A new pack put in the middle would
// shift the saved counts onto the wrong packs, so new ones belong at the end.
struct BowGiftPackElementPrefs {
  int Counter = 0;
};
struct BowGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<BowGiftPackElementPrefs> BowGiftPackElementPrefses;

  int* bought(int place) { return countIn(BowGiftPackElementPrefses, &BowGiftPackElementPrefs::Counter, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};
struct WallGiftPackElementPrefs {
  int Counter = 0;
};
struct WallGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<WallGiftPackElementPrefs> WallGiftPackElementPrefses;

  int* bought(int place) { return countIn(WallGiftPackElementPrefses, &WallGiftPackElementPrefs::Counter, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};
struct GoldGiftPackElementPrefs {
  int Counter = 0;
};
struct GoldGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<GoldGiftPackElementPrefs> GoldGiftPackElementPrefses;

  int* bought(int place) { return countIn(GoldGiftPackElementPrefses, &GoldGiftPackElementPrefs::Counter, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};
// Completed by place on loading: a save with four packs and five defaults gets the fifth appended
// and keeps its four counts.
struct ElementGiftPackElementPrefs {
  int Counter = 0;
};
struct ElementGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<ElementGiftPackElementPrefs> ElementGiftPackElementPrefses;

  int* bought(int place) { return countIn(ElementGiftPackElementPrefses, &ElementGiftPackElementPrefs::Counter, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};

// The loader matches saved packs with the defaults by Id, while bought still goes by place.
struct CastleGiftPackItemPrefs {
  int Id = 0, Count = 0;
};
struct CastleGiftPackPrefs {
  std::vector<CastleGiftPackItemPrefs> CastleGiftPackItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;

  int* bought(int place) { return countIn(CastleGiftPackItemPrefses, &CastleGiftPackItemPrefs::Count, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
  // Only this text is emptied; LastRefreshTimeBinary still carries the moment.
  void tellTimes() { LastRefreshDateTime.clear(); }  // is not stored
};
struct HeroesGiftPackItemPrefs {
  int Id = 0, Count = 0;
};
struct HeroesGiftPackPrefs {
  std::vector<HeroesGiftPackItemPrefs> HeroesGiftPackItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;

  int* bought(int place) { return countIn(HeroesGiftPackItemPrefses, &HeroesGiftPackItemPrefs::Count, place); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
  void tellTimes() { LastRefreshDateTime.clear(); }  // is not stored
};

struct PrimitiveGiftPackItemPrefs {
  int Id = 0, Count = 0;
  bool Hidden = false;  // until the player has the hero, and only for 14 days
};
struct PrimitiveGiftPackPrefs {
  std::vector<PrimitiveGiftPackItemPrefs> PrimitiveGiftPackItemPrefses;
  std::string CloseTimeBinary, CloseTimeDebug;  // when the hidden packs were first looked for

  PrimitiveGiftPackItemPrefs* GetItemPrefs(int id) {
    return findBy(PrimitiveGiftPackItemPrefses, &PrimitiveGiftPackItemPrefs::Id, id);
  }
  // Takes an Id, unlike bought in the weekly families, which takes a place. An unknown id gives
  // null.
  int* bought(int id) {
    auto* pack = GetItemPrefs(id);
    return pack ? &pack->Count : nullptr;
  }
  // Looks for a pack with a count of 0 and is true when there is none. A hidden pack that was not
  // bought makes it false too, and an empty list gives true.
  bool IsAllPurchased() const { return !findBy(PrimitiveGiftPackItemPrefses, &PrimitiveGiftPackItemPrefs::Count, 0); }
  DateTime GetCloseDateTime() { return realMoment(CloseTimeDebug, CloseTimeBinary); }
  // The text is made anew from CloseTimeBinary, so a change to CloseTimeDebug alone is lost here.
  void tellTimes() { CloseTimeDebug = readableTime(CloseTimeBinary); }
};

struct GemGiftWeeklyPackPrefs {
  std::string LastRefreshTimeBinary;
  bool IsPurchased = false;
  // Days already paid. Reaching Days stops isDue, but the purchase itself ends only with Refresh.
  int DayRewarded = 0;
  std::string LastRefreshDateTime;

  static constexpr int Days = 7;
  // Compares dates, not hours: a stamp of 23:50 is due again at midnight. Nine days away still
  // give one yes, not nine. The answer stays yes until the time is stamped anew or the last day is
  // counted, so whoever pays must do both, or the same day pays twice.
  bool isDue() { return IsPurchased && DayRewarded < Days && GetLastRefreshDateTime().date() < utcNow().date(); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
  void tellTimes() { LastRefreshDateTime.clear(); }  // is not stored
};
struct GemGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  bool IsPurchased = false;
  int DayRewarded = 0;

  static constexpr int Days = 30;
  // Same rule as for the weekly pack, over 30 days: at DayRewarded 29 one more day is due, at 30
  // none.
  bool isDue() { return IsPurchased && DayRewarded < Days && GetLastRefreshDateTime().date() < utcNow().date(); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
// The six weekly families are renewed after seven days. A gem pack ends only when it is paid in
// full and its Days have also passed since the last stamp: a weekly one at 5 of 7 stays purchased
// however old the stamp is.
void renewGiftPacks(GameData& data);  // whose week, or whose days, are over
void BowGiftPackPrefsLoaderV0(const Loading& load);
void BowGiftPackPrefsLoaderV1(const Loading& load);
void WallGiftPackPrefsLoaderV0(const Loading& load);
void WallGiftPackPrefsLoaderV1(const Loading& load);
void GoldGiftPackPrefsLoaderV0(const Loading& load);
void GoldGiftPackPrefsLoaderV1(const Loading& load);
void ElementGiftPackPrefsLoaderV0(const Loading& load);
void ElementGiftPackPrefsLoaderV1(const Loading& load);
void CastleGiftPackPrefsLoaderV0(const Loading& load);
void CastleGiftPackPrefsLoaderV1(const Loading& load);
void HeroesGiftPackPrefsLoaderV0(const Loading& load);
void HeroesGiftPackPrefsLoaderV1(const Loading& load);
void GemGiftPackPrefsLoaderV0(const Loading& load);
void GemGiftWeeklyPackPrefsLoaderV0(const Loading& load);
void PrimitiveGiftPackPrefsLoaderV1(const Loading& load);
}  // namespace Game
