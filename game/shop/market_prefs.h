#pragma once
// The black market and the night vendor: how often each offer was taken.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct BlackMarketElementPrefs {
  int Id = 0, Buyed = 0;
};
struct BlackMarketPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;
  std::vector<BlackMarketElementPrefs> BlackMarketElementPrefses;
};

struct NightVendorItemPrefs {
  int Id = 0, Count = 0;
};
struct NightVendorPrefs {
  std::vector<NightVendorItemPrefs> ItemPrefses;
  std::string LastRefreshTimeBinary, LastRefreshDateTime;
};

}  // namespace Game::PrefsV1
