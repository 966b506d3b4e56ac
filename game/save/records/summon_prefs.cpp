/*
 * Draws heroes and their rarity by weight, from a queue of generator states that is settled in
 * advance. A draw uses up the oldest state and the queue is filled again before the next, so the
 * luck of coming draws is fixed while the heroes who take part are not. Only entries with Status 1
 * take part. The rest renews the free summons and brings older saves into the present form.
 */
#include "game/save/records/summon_prefs.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/save/prefs_v0.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_summon.h"

namespace Game::PrefsV1 {

void SummonRewardPrefs::ResetSummonBonus() {
  for (auto& step : SummonBonusPrefs) step.Reset();
  TotalCardSummonPremium = 0;
}
void HeroSummonsPrefs::UnlockHeroSummonFromEvent(std::string_view heroName) {
  // Only a 0 is raised, so a repeated event does not change an entry that has already moved on.
  if (auto* entry = GetHeroSummonPrefs(heroName); entry && entry->Status == 0) entry->Status = 1;
}

}  // namespace Game::PrefsV1

namespace Game {

// ---- Drawing heroes.
std::vector<const DB_Heroes_Summon_Model*> PrefsV1::HeroSummonsPrefs::summonable(bool isPremium) const {
  auto& table = *tables().DB_Heroes_Summon;
  std::vector<const DB_Heroes_Summon_Model*> rows;
  // A hero without a row in the chosen table is left out, even when his entry is open.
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
static PrefsV1::HeroSummonsPrefs::Summoned pull(const std::vector<const DB_Heroes_Summon_Model*>& rows) {
  if (rows.empty()) fail("nobody can be summoned");
  std::vector<int> weights;
  int total = 0;
  // The weights keep the order of the rows, since the drawn index is used on both. Chances of 30,
  // 20 and 50 give a total of 100.
  for (auto* row : rows) total += weights.emplace_back(row->SummonChance);
  auto* row = rows[std::size_t(RandomUtils::RandomWithProbability(weights, total))];
  // The second roll is for the rarity. Its weights are measured against the hero's own
  // SummonChance, and the index becomes the RarityType, so their order must follow that enum.
  return {row, RarityType(RandomUtils::RandomWithProbability(row->RarityChance, row->SummonChance))};
}
void PrefsV1::HeroSummonsPrefs::settleNext(bool isPremium) {
  auto rows = summonable(isPremium);
  while (queue(isPremium).size() < 51) {
    // The result is thrown away: the pull is there to move the generator on, so that each stored
    // state differs from the one before.
    pull(rows);
    queue(isPremium).push_back(random().state);
  }
}
PrefsV1::HeroSummonsPrefs::Summoned PrefsV1::HeroSummonsPrefs::GetHeroIDSummon(bool isPremium) {
  settleNext(isPremium);
  auto& next = queue(isPremium);
  // Taken after settleNext(), which may itself have moved the generator on.
  auto after = random().state;  // the draw goes its own way: else the queue would repeat itself
  random().state = next.front();
  next.erase(next.begin());
  // The rows are read now and not when the state was stored, so a hero unlocked in between can
  // already be drawn.
  auto summoned = pull(summonable(isPremium));
  random().state = after;
  return summoned;
}
PrefsV1::HeroSummonsPrefs::Summoned PrefsV1::HeroSummonsPrefs::certain(bool isPremium, RarityType rarity) {
  settleNext(isPremium);
  auto rows = summonable(isPremium);
  // Leaves those heroes who can have this rarity at all. If there are none, an ordinary draw takes
  // over, and the rarity is then not assured.
  std::erase_if(rows, [&](auto* row) { return row->RarityChance.at(std::size_t(rarity)) <= 0; });
  if (rows.empty()) return GetHeroIDSummon(isPremium);
  Random own;
  auto& head = queue(isPremium).front();
  // The front state is only read and stays in the queue. Two of its parts make the seed, s0 above
  // and s3 below: 1 and 2 give 4294967298. The cast comes first, so that the shift has 64 bits to
  // work in.
  own.seed(std::uint64_t(head.s0) << 32 | head.s3);
  return {RandomUtils::AnyOf(rows, own), rarity};
}

// ---- Steps.
static void renewSummons(auto& free, int days) {
  if (daysSince(free.LastSummonDateTime, free.LastSummonTimeBinary) >= days) free.Refresh();
}
void renewFreeSummons(GameData& data) {
  // Free summons come back after one day, premium ones after two.
  renewSummons(*data.SummonFreePrefs, 1);
  renewSummons(*data.SummonPremiumPrefs, 2);
}
void SummonPremiumPrefsLoaderV0(const Loading& load) {  // the normal ones came before
  TAKE_RECORD(SummonPremiumPrefs, load);
  if (!load.firstLoad) renewFreeSummons(load.gameData);
}
void SummonRewardPrefsLoaderV0(const Loading& load) {
  bool isOld = PrefsV0::importList<PrefsV0::SummonBonusPrefs>(load, "SummonBonusPrefs", [&](auto& old) {
    PrefsV1::SummonRewardPrefs bar{PrefsV0::VariablePrefs::Load().TotalCardSummonPremium, {}};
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
