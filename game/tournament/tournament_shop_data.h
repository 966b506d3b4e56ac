#pragma once
// The stock of the tournament's shop, one entry for each row of its table.
#include "game/collection/hero_prefs.h"

namespace Game::PrefsV1 {

struct TournamentShopData {
  std::vector<HeroFragmentPrefs> lstHeroFragment;              // drawn for the rows of chance, empty for others
  std::vector<std::optional<bool>> lstHeroFragmentHasBought;
  std::int64_t time = 0;                                       // of the last roll
};

}  // namespace Game::PrefsV1
