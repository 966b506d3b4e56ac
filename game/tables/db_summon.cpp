/*
 * Loads the weights for hero summons and for chests. Both kinds fill a pool in row order and add
 * up its weights, so that a draw has a total to work with and can go from a position to an entry.
 */
#include "game/tables/db_summon.h"

namespace Game {
ASSETS(DB_Heroes_Summon, "hero/summon/DB_Heroes_Summon")
TABLE(DB_Gacha_Silver)
TABLE(DB_Gacha_Golden)

int readSummonPool(const Sheet& sheet, SummonPool& pool) {
  int total = 0;
  sheet.each([&](const Row& row) {
    DB_Heroes_Summon_Model m;
    row("Name", m.Name);
    // Weights of 60, 30, 10, 0 and 0 give the hero a SummonChance of 100, which then goes into the
    // pool's total.
    for (int rarity = 0; rarity < 5; rarity++) {
      int& weight = m.RarityChance[std::size_t(rarity)];
      row(wordOf(RarityType(rarity)), weight);
      // A negative weight would lower both sums, so reading fails on it, while 0 is allowed.
      if (weight < 0) row[wordOf(RarityType(rarity))].fail("no weight");
      m.SummonChance += weight;
    }
    row.key().names("hero");
    total += m.SummonChance;
    row.add(pool, m.Name, m);
  });
  return total;
}

void DB_Heroes_Summon::PullDatabase(Books& books) {
  TotalNormalSummonChance = readSummonPool(books.sheet("DB_Heroes_Summon", "A1:F22"), db_normal);
  TotalPremiumSummonChance = readSummonPool(books.sheet("DB_Heroes_Summon", "I1:N22"), db_premium);
}

// The index is a position in the chosen pool; one outside it fails instead of giving null.
const DB_Heroes_Summon_Model& DB_Heroes_Summon::Get(int index, bool isPremium) const {
  auto& heroes = pool(isPremium);
  if (index < 0 || index >= int(heroes.size())) fail(name() + " has no hero " + std::to_string(index));
  return heroes.at(std::size_t(index)).second;
}

std::vector<std::string> DB_Heroes_Summon::heroesOf(const SummonPool& pool, RarityType rarity) {
  // A weight of 0 keeps a hero off the list for that rarity.
  std::vector<std::string> names;
  for (auto& [name, hero] : pool)
    if (hero.RarityChance[std::size_t(GetRarityIndex(rarity))] > 0) names.push_back(name);
  return names;
}

void GachaTable::pull(const Sheet& main, const Sheet& bonus) {
  auto read = [](const Sheet& sheet, Pool& pool, Rates& rates, float& total) {
    sheet.each([&](const Row& row) {
      DB_Gacha_Model m;
      row("Id", m.Id)("ItemId", m.ItemId)("Rate", m.Rate);
      // Checked before adding, when the pool's size is the place this entry will take: the first
      // needs Id 0.
      if (m.Id != int(pool.size())) row.key().warn("not the place of the entry: a draw finds it by that");
      row["ItemId"].names("item");
      row.add(pool, m.Id, m);
      // Rates grow in step with the pool, so a position in them is also the Id to look up.
      rates.push_back(m.Rate);
      total += m.Rate;
    });
  };
  read(main, db_gacha, _chances, _totalChance);
  read(bonus, db_gacha_bonus, _bonusChances, _totalBonusChancce);
}

}  // namespace Game
