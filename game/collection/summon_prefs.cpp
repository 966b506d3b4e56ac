/*
 * Holds the summoning rules that work on the save: who can come, how a hero is drawn, when free
 * pulls return and how the records are loaded. Draws do not use the current random state but the
 * oldest of a queue kept in the record, so coming results are settled well ahead.
 */
#include "game/collection/summon_prefs.h"
#include "game/core/random_utils.h"
#include "game/save/prefs_v0.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_summon.h"

namespace Game::PrefsV1 {

void SummonRewardPrefs::ResetSummonBonus() {
  for (auto& step : SummonBonusPrefs) step.Reset();
  TotalCardSummonPremium = 0;
}
void HeroSummonsPrefs::UnlockHeroSummonFromEvent(std::string_view heroName) {
  // Only Status 0 becomes 1; other states and unknown names are left alone.
  if (auto* entry = GetHeroSummonPrefs(heroName); entry && entry->Status == 0) entry->Status = 1;
}

}  // namespace Game::PrefsV1

namespace Game {

// ---- Drawing heroes.
std::vector<const DB_Heroes_Summon_Model*> PrefsV1::HeroSummonsPrefs::summonable(bool isPremium) const {
  // An entry needs Status 1 and a row in the pool's own table.
  auto& table = *tables().DB_Heroes_Summon;
  std::vector<const DB_Heroes_Summon_Model*> rows;
  for (auto& entry : Summons)
    if (auto* row = entry.Status != 1 ? nullptr
                    : isPremium       ? table.GetPremium(entry.HeroName)
                                      : table.GetNormal(entry.HeroName))
      rows.push_back(row);
  return rows;
}
int PrefsV1::HeroSummonsPrefs::totalChance(bool isPremium) const {
  int total = 0;
  for (auto* row : summonable(isPremium)) total += row->SummonChance;
  return total;
}
PrefsV1::HeroSummonsPrefs::Summoned PrefsV1::HeroSummonsPrefs::GetHeroIDSummon(bool isPremium) {
  auto& queue = (isPremium ? summonRandomState_Premium : summonRandomState_Normal).summonStates;
  auto rows = summonable(isPremium);
  if (rows.empty()) fail("nobody can be summoned");
  std::vector<int> weights;
  for (auto* row : rows) weights.push_back(row->SummonChance);
  int total = totalChance(isPremium);
  auto pull = [&]() -> Summoned {
    // First the hero, then the rarity within that hero's chance. With heroes of 30 and 70, a
    // rarity of 7 in the second comes in 70 of 100 times 7 of 70, so 7 of 100.
    auto* row = rows[std::size_t(RandomUtils::RandomWithProbability(weights, total))];
    return {row, RarityType(RandomUtils::RandomWithProbability(row->RarityChance, row->SummonChance))};
  };
  // The result is thrown away; pulling only moves the generator on, so that each queued state
  // differs. The first draw queues 51 states, later ones add one, which is used 50 draws later.
  while (queue.size() < 51) {
    pull();
    queue.push_back(random().state);
  }
  auto after = random().state;  // the draw goes its own way: else the queue would repeat itself
  random().state = queue.front();
  queue.erase(queue.begin());
  auto summoned = pull();
  random().state = after;
  return summoned;
}

// ---- Steps.
static void renewSummons(auto& free, int days) {
  if (daysSince(free.LastSummonDateTime, free.LastSummonTimeBinary) >= days) free.Refresh();
}
// The days match daysToFree of the two pools.
void renewFreeSummons(GameData& data) {
  renewSummons(*data.SummonFreePrefs, 1);
  renewSummons(*data.SummonPremiumPrefs, 2);
}
void SummonPremiumPrefsLoaderV0(const Loading& load) {  // the normal ones came before
  TAKE_RECORD(SummonPremiumPrefs, load);
  // Touches both free records, so both must be loaded by now.
  if (!load.firstLoad) renewFreeSummons(load.gameData);
}
void SummonRewardPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::SummonBonusPrefs>(load, "SummonBonusPrefs", [&](auto& old) {
    PrefsV1::SummonRewardPrefs bar{PrefsV0::VariablePrefs::Load().TotalCardSummonPremium, {}};
    // The first flag is worked out from the old total: with 30 heroes, a step at 10 is reached and
    // one at 50 is not.
    for (auto& step : old)
      bar.SummonBonusPrefs.push_back({bar.TotalCardSummonPremium >= step.RequireCardNumber, step.IsRewarded});
    load.gameData.SummonRewardPrefs = bar;
  });
  if (!isOld) TAKE_RECORD(SummonRewardPrefs, load);
}
void HeroSummonsPrefsLoaderV1(const Loading& load) {
  completeList(load.gameData.HeroSummonsPrefs->Summons, GameDataDefault::of<PrefsV1::HeroSummonsPrefs>().Summons,
               [](auto& a, auto& b) { return a.Id == b.Id; });
}

}  // namespace Game
