/*
 * Plain records of what was bought in the gift packs, with defaults that stand for a player who
 * has bought nothing. Most families keep a list of counters beside the time of their last refresh,
 * written as two texts. The gem packs have no list, but a purchase flag and a count of rewarded
 * days, and they alone here have methods to write and read their time.
 */
#pragma once
// Gift packs: how often each was bought in its week, and the packs that pay gems day by day.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct BowGiftPackElementPrefs {
  int Counter = 0;
};
// An element holds no id, so only its place in the list tells which pack it counts. Reordering the
// list would hand the counts to other packs.
struct BowGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<BowGiftPackElementPrefs> BowGiftPackElementPrefses;
};
struct WallGiftPackElementPrefs {
  int Counter = 0;
};
struct WallGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<WallGiftPackElementPrefs> WallGiftPackElementPrefses;
};
struct GoldGiftPackElementPrefs {
  int Counter = 0;
};
struct GoldGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<GoldGiftPackElementPrefs> GoldGiftPackElementPrefses;
};
struct ElementGiftPackElementPrefs {
  int Counter = 0;
};
struct ElementGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<ElementGiftPackElementPrefs> ElementGiftPackElementPrefses;
};

// Unlike the counters above, an item carries its Id beside the count.
struct CastleGiftPackItemPrefs {
  int Id = 0, Count = 0;
};
struct CastleGiftPackPrefs {
  std::vector<CastleGiftPackItemPrefs> CastleGiftPackItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;
};
struct HeroesGiftPackItemPrefs {
  int Id = 0, Count = 0;
};
struct HeroesGiftPackPrefs {
  std::vector<HeroesGiftPackItemPrefs> HeroesGiftPackItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;
};

// Hidden marks single items, while the closing time is kept once for the whole family.
struct PrimitiveGiftPackItemPrefs {
  int Id = 0, Count = 0;
  bool Hidden = false;
};
struct PrimitiveGiftPackPrefs {
  std::vector<PrimitiveGiftPackItemPrefs> PrimitiveGiftPackItemPrefses;
  std::string CloseTimeBinary, CloseTimeDebug;
};

struct GemGiftWeeklyPackPrefs {
  std::string LastRefreshTimeBinary;
  bool IsPurchased = false;
  int DayRewarded = 0;
  std::string LastRefreshDateTime;

  // Static, so it belongs to the type and is no part of a record's contents.
  static constexpr int Days = 7;
  // Both texts are strings, so swapping them would still compile. Keep the order the same here and
  // in the getter below.
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
};
struct GemGiftPackPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  bool IsPurchased = false;
  int DayRewarded = 0;

  // Same members as the weekly record but in another order, which matters to whoever fills one by
  // position.
  static constexpr int Days = 30;
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
};

}  // namespace Game::PrefsV1
