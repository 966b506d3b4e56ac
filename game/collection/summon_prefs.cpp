#include "game/collection/summon_prefs.h"

namespace Game::PrefsV1 {

void SummonRewardPrefs::ResetSummonBonus() {
  for (auto& step : SummonBonusPrefs) step.Reset();
  TotalCardSummonPremium = 0;
}
void HeroSummonsPrefs::UnlockHeroSummonFromEvent(std::string_view heroName) {
  if (auto* entry = GetHeroSummonPrefs(heroName); entry && entry->Status == 0) entry->Status = 1;
}

}  // namespace Game::PrefsV1
