/*
 * Reads one sheet into categories of tiers: a merged row becomes a category and each of its lines
 * a tier, in sheet order. The lookups search by category first and by tier Id second. On a miss
 * Get fails, while Find returns null.
 */
#include "game/tables/db_achievement.h"

namespace Game {
TABLE(DB_Achievement)

void DB_Achievement::PullDatabase(Books& books) {
  books.sheet("DB_Achievement", wholeSheet, Merged::Yes).each([&](const Row& row) {
    if (row.key().empty()) return;
    Tiers tiers;
    for (auto& line : row.lines()) {
      auto& m = tiers.emplace_back();
      line("Id", m.Id)("Name", m.Name)("Desc", m.Desc)("InitValue", m.InitValue)("ActiveValue", m.ActiveValue);
      // Both parts are read by position, so the currency stands before the amount, as in Gold;50.
      auto reward = line["Reward"].bare().split(';');
      m.RewardTag = reward[0].as<EnumCurrency>();
      m.RewardAmount = reward[1].as<int>();
      line["Name"].names("text");
      line["Desc"].names("text");
    }
    row.add(db_achievements, row.key().as<std::string>(), std::move(tiers));
  });
}

const DB_Achievement_Model& DB_Achievement::Get(std::string_view tag, std::string_view id) const {
  return single(Get(tag), [&](auto& tier) { return tier.Id == id; });
}

const DB_Achievement_Model* DB_Achievement::Find(std::string_view tag, std::string_view id) const {
  if (auto* tiers = db_achievements.find(tag))
    for (auto& tier : *tiers)
      if (tier.Id == id) return &tier;
  return nullptr;
}

KeyFile DB_Achievement::GenerateId() const {
  KeyFile file{"ScriptAchievement", {}};
  for (auto& [category, tiers] : db_achievements) {
    // Category Kill becomes Kill::category, and its tier Kill_1 becomes Kill::Kill_1 through add,
    // which drops repeats.
    file.keys.push_back({category + "::category", category});
    for (auto& tier : tiers) file.add(tier.Id, category);
  }
  return file;
}

}  // namespace Game
