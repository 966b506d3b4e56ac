#pragma once
// What is told or asked only once: events of the analytics, and the wish to rate the game.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct FirebasePrefs {
  int SessionCount = 0, WatchAdCount = 0;
  bool FinishedStage5 = false, FinishedStage10 = false, FinishedStage20 = false, FinishedStage15 = false;
  bool FinishedStage16 = false, FinishedStage25 = false, FinishedStage30 = false, FinishedStage40 = false;
  int ClickShopCount = 0, ClickFirstPurchaseCount = 0;
  bool StartGameD3 = false;
};
struct RatePrefs {
  bool IsRated = false, IsSkipped = false;
  std::string LastSkipDateTime, LastSkipTimeBinary;

  void SetLastSkipTime() { stampTime(LastSkipDateTime, LastSkipTimeBinary); }
  DateTime GetLastSkipDateTime() { return stampedTime(LastSkipDateTime, LastSkipTimeBinary); }
};

}  // namespace Game::PrefsV1

namespace Game {
void RatePrefsLoaderV0(const Loading& load);  // "not now" lasts for its day
}  // namespace Game
