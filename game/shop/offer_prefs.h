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
};
struct SuperSalePrefs {
  std::string ShowTime;
  bool IsEnded = false;
};

}  // namespace Game::PrefsV1
