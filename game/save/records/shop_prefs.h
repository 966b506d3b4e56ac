#pragma once
// The shop: what was bought, and when its videos were watched.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct ShopItemPrefs {
  int Id = 0, Amount = 0;
};
struct ShopPrefs {  // only of the rows whose first purchase counts double
  std::vector<ShopItemPrefs> ShopItemPrefses;

  ShopItemPrefs* Get(int id) { return findBy(ShopItemPrefses, &ShopItemPrefs::Id, id); }
};

struct ShopAdItemPrefs {
  int Id = 0;
  std::string LastReceiveTimeBinary, LastReceiveDateTime;

  DateTime GetLastReceiveTime();  // before the first one: yesterday
  void SetReceiveTime() { stampTime(LastReceiveDateTime, LastReceiveTimeBinary); }
};
struct ShopAdPrefs {
  std::vector<ShopAdItemPrefs> ShopAdItemPrefses;

  ShopAdItemPrefs* GetItem(int id) { return findBy(ShopAdItemPrefses, &ShopAdItemPrefs::Id, id); }
  void tellTimes();
};

struct AdsShopPrefs {
  int Counter = 0;                                     // gems for videos today
  std::string LastWatchDateTime, LastWatchTimeBinary;  // when the next one may be watched
  Unsaved<bool> Watchable{};

  static constexpr int Pause = 5 * 60;
  DateTime GetLastWatchDateTime();
  void SetLastWatchTime() {
    ++Counter;
    stampTime(LastWatchDateTime, LastWatchTimeBinary, utcNow().plusSeconds(Pause));
  }
};

struct FirstPurchasePrefs {
  bool HasFirstPurchase = false, IsReceived = false;  // the gift for it
};

}  // namespace Game::PrefsV1

namespace Game {
class GameData;
void ShopPrefsLoaderV1(const Loading& load);
void ShopAdPrefsLoaderV1(const Loading& load);
void renewShopVideos(GameData& data);
void AdsShopPrefsLoaderV0(const Loading& load);
void FirstPurchasePrefsLoaderV0(const Loading& load);
}  // namespace Game
