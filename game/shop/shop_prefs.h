#pragma once
// The shop: what was bought, and when its videos were watched.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct ShopItemPrefs {
  int Id = 0, Amount = 0;
};
struct ShopPrefs {
  std::vector<ShopItemPrefs> ShopItemPrefses;
};

struct ShopAdItemPrefs {
  int Id = 0;
  std::string LastReceiveTimeBinary, LastReceiveDateTime;
};
struct ShopAdPrefs {
  std::vector<ShopAdItemPrefs> ShopAdItemPrefses;
};

struct AdsShopPrefs {
  int Counter = 0;
  std::string LastWatchDateTime, LastWatchTimeBinary;
  Unsaved<bool> Watchable{};
};

struct FirstPurchasePrefs {
  bool HasFirstPurchase = false, IsReceived = false;
};

}  // namespace Game::PrefsV1
