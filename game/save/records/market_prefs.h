#pragma once
// The black market, new each day, and the night vendor, new each week: how often each offer was taken.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct BlackMarketElementPrefs {
  int Id = 0, Buyed = 0;  // each is there once
};
struct BlackMarketPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<BlackMarketElementPrefs> BlackMarketElementPrefses;

  BlackMarketElementPrefs* GetElement(int id) { return findBy(BlackMarketElementPrefses, &BlackMarketElementPrefs::Id, id); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }  // a purchase does it, too
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
};

struct NightVendorItemPrefs {
  int Id = 0, Count = 0;
};
struct NightVendorPrefs {
  std::vector<NightVendorItemPrefs> ItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;

  NightVendorItemPrefs* GetItem(int id) { return findBy(ItemPrefses, &NightVendorItemPrefs::Id, id); }
  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  void Refresh();
  void tellTimes() { LastRefreshDateTime.clear(); }  // is not stored
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
void renewMarkets(GameData& data);
void BlackMarketPrefsLoaderV0(const Loading& load);
void BlackMarketPrefsLoaderV1(const Loading& load);
void NightVendorPrefsLoaderV0(const Loading& load);
void NightVendorPrefsLoaderV1(const Loading& load);
}  // namespace Game
