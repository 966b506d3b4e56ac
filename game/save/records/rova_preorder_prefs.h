#pragma once
// The pre-order event of the hero Rova.
#include "game/save/records/equipment_prefs.h"

namespace Game::PrefsV1 {

struct RovaTierPrefs {
  int Id = 0;         // 0 to 4; the row of DB_Rova_Preorder
  int Purchased = 0;  // 1: taken
};
struct RovaPreorderPrefs {
  int Version = 0;
  std::vector<RovaTierPrefs> TierPrefses;
  PrefsV1::EquipmentPrefs EquipmentPrefs;  // chosen to come with the hero
  std::string StartTimeBinary, ClaimTimeBinary;
  bool IsClaimed = false, IsClaimGemAfterWatchedVideo = false;

  RovaTierPrefs* GetTier(int id) { return findBy(TierPrefses, &RovaTierPrefs::Id, id); }
  bool IsCompleted() const { return !findBy(TierPrefses, &RovaTierPrefs::Purchased, 0); }
  DateTime GetStartTime();  // of the player's first look at it
  void OnClaimRova() { IsClaimed = true; }
};

}  // namespace Game::PrefsV1

namespace Game {

struct RovaEventOnline {  // the server's answer
  std::string timeNow, timeOpen;
  Unsaved<DateTime> TimeNow{}, TimeOpen{}, Received{};
  Unsaved<bool> IsNoConnection{};  // true once the server's time is known

  DateTime now() const { return DateTime(TimeNow).plusSeconds(DateTime(Received).secondsUntil(utcNow())); }
  bool IsOpen() const { return DateTime(TimeOpen) <= now(); }
};

void RovaPreorderPrefsLoaderV1(const Loading& load);

}  // namespace Game
