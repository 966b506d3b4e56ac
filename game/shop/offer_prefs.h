#pragma once
// Offers that run out: the starter pack and the super sale.
#include "game/save/record.h"

namespace Game::PrefsV1 {

struct StarterPackPrefs {
  bool IsBuyed = false;
  std::string LastTimeBinary, LastDateTime;
};
struct FirstOpenPrefs {
  std::string OpenDateTime;

  DateTime GetOpenGameDateTime();  // of the very first start
};
struct SuperSalePrefs {
  std::string ShowTime;  // when the offer began; empty: not yet
  bool IsEnded = false;

  bool CheckCanShow() const;
  bool CheckEnded() const { return IsEnded && !ShowTime.empty(); }
};

}  // namespace Game::PrefsV1
