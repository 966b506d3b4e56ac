/*
 * Keeps the waiting times and daily counts of the shop's videos, and brings its saved lists and
 * the first purchase up to date at load. Single videos store when they were last taken, while the
 * gem videos store when the next one is allowed, which lies ahead of the clock.
 */
#include "game/save/records/shop_prefs.h"
#include "game/core/string_extensions.h"
#include "game/save/prefs_v0.h"

namespace Game::PrefsV1 {

DateTime ShopAdItemPrefs::GetLastReceiveTime() {
  // A missing time becomes yesterday and stays in the record, so the first video need not be
  // waited for.
  if (LastReceiveTimeBinary.empty()) stampTime(LastReceiveDateTime, LastReceiveTimeBinary, utcNow().plusDays(-1));
  return pastTime(LastReceiveDateTime, LastReceiveTimeBinary);
}
DateTime AdsShopPrefs::GetLastWatchDateTime() {
  // A proper stamp is at most 300 seconds ahead. If it says 12:05 and the clock now shows 9:00, it
  // is replaced by 9:05, so the wait is again no longer than the pause.
  if (utcNow().secondsUntil(stampedTime(LastWatchDateTime, LastWatchTimeBinary)) > Pause)  // the clock was set back
    stampTime(LastWatchDateTime, LastWatchTimeBinary, utcNow().plusSeconds(Pause));
  return ToBinaryUniversalDateTime(LastWatchTimeBinary);
}
void ShopAdPrefs::tellTimes() {
  for (auto& item : ShopAdItemPrefses) item.LastReceiveDateTime = readableTime(item.LastReceiveTimeBinary);
}

}  // namespace Game::PrefsV1

namespace Game {

void ShopPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.ShopPrefs->ShopItemPrefses, GameDataDefault::of<PrefsV1::ShopPrefs>().ShopItemPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}
void ShopAdPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.ShopAdPrefs->ShopAdItemPrefses, GameDataDefault::of<PrefsV1::ShopAdPrefs>().ShopAdItemPrefses,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}
void AdsShopPrefsLoaderV0(const Loading& load) {
  TAKE_RECORD(AdsShopPrefs, load);
  if (!load.firstLoad) renewShopVideos(load.gameData);
}
void renewShopVideos(GameData& data) {
  auto& gems = *data.AdsShopPrefs;
  if (daysSince(gems.LastWatchDateTime, gems.LastWatchTimeBinary) >= 1) gems.Counter = 0;
}
void FirstPurchasePrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importRecord<PrefsV0::FirstPurchasePrefs>(load, "FirstPurchasePrefs", [&](const auto& old) {
    // An old record has just these two flags; the current format is read only when there is none.
    load.gameData.FirstPurchasePrefs = PrefsV1::FirstPurchasePrefs{old.HasFirstPurchase, old.IsReceived};
  });
  if (!isOld) TAKE_RECORD(FirstPurchasePrefs, load);
}

}  // namespace Game
