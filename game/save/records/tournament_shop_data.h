#pragma once
// The stock of the tournament's shop, one entry for each row of its table.
#include "game/save/records/hero_prefs.h"

namespace Game::PrefsV1 {

struct TournamentShopData {
  std::vector<HeroFragmentPrefs> lstHeroFragment;  // drawn for the rows of chance, empty for others
  std::vector<std::optional<bool>> lstHeroFragmentHasBought;
  std::int64_t time = 0;  // of the last roll

  void RefreshTime() { time = utcNow().binary(); }
  bool InitListItem(bool force);  // rolls a stock if there is none that fits the table
  void SetRefreshShop() { InitListItem(true); }
  void SetBoughtItem(int id);
  bool IsBought(int id) const;
};

}  // namespace Game::PrefsV1
