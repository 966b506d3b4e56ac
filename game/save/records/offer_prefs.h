#pragma once
// Offers that run out: the starter pack and the super sale.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct StarterPackPrefs {
  bool IsBuyed = false;
  std::string LastTimeBinary, LastDateTime;  // the end of its countdown; once bought, when that was

  DateTime GetLastTime();  // the first look begins 24 hours
  void SetTime() { stampTime(LastDateTime, LastTimeBinary); }
  void tellTimes() { LastDateTime = readableTime(LastTimeBinary); }
};
struct FirstOpenPrefs {
  std::string OpenDateTime;

  DateTime GetOpenGameDateTime();  // of the very first start
  void SetOpenGameDateTime() { OpenDateTime = utcNow().binaryText(); }
};
struct SuperSalePrefs {
  std::string ShowTime;  // when the offer began; empty: not yet
  bool IsEnded = false;

  double SecondsLeft();  // 0 and less: it is not there
  bool CheckCanShow() { return SecondsLeft() > 0; }
  bool CheckEnded() const { return IsEnded && !ShowTime.empty(); }
};

}  // namespace Game::PrefsV1

namespace Game {
void StarterPackPrefsLoaderV0(const Loading& load);
void FirstOpenPrefsLoaderV0(const Loading& load);
void SuperSalePrefsLoaderV0(const Loading& load);
}  // namespace Game
