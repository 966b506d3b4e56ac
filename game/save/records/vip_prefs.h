#pragma once
// The VIP level.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct VipPrefs {
  std::string LastRefreshDateTime, LastRefreshTimeBinary;  // of the last daily gift
  int Level = 0;
  int Version = 0;  // 2: the gifts that older levels had missed were given

  void SetLastRefreshTime() { stampTime(LastRefreshDateTime, LastRefreshTimeBinary); }
  DateTime GetLastRefreshDateTime() { return stampedTime(LastRefreshDateTime, LastRefreshTimeBinary); }
};

}  // namespace Game::PrefsV1

namespace Game {
void VipPrefsLoaderV1(const Loading& load);
}  // namespace Game
