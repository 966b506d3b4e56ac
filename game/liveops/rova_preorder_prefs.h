#pragma once
// The pre-order event of the hero Rova.
#include "game/collection/equipment_prefs.h"

namespace Game::PrefsV1 {

struct RovaTierPrefs {
  int Id = 0, Purchased = 0;
};
struct RovaPreorderPrefs {
  int Version = 0;
  std::vector<RovaTierPrefs> TierPrefses;
  PrefsV1::EquipmentPrefs EquipmentPrefs;  // chosen to come with the hero
  std::string StartTimeBinary, ClaimTimeBinary;
  bool IsClaimed = false, IsClaimGemAfterWatchedVideo = false;
};

}  // namespace Game::PrefsV1

namespace Game {

struct RovaEventOnline {  // the server's answer
  std::string timeNow, timeOpen;
  Unsaved<DateTime> TimeNow{}, TimeOpen{};
  Unsaved<bool> IsNoConnection{};  // true once the server's time is known
};

}  // namespace Game
