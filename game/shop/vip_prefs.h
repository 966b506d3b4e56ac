#pragma once
// The VIP level.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct VipPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;  // of the last daily gift
  int Level = 0;
  int Version = 0;

  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
};

}  // namespace Game::PrefsV1
