/*
 * Reads the quests, with a goal and a reward for each of five difficulties, and then the bonus
 * chests. The quests must come first, because each chest is compared with the sum of all their
 * points.
 */
#include "game/tables/db_daily_quest.h"

namespace Game {
TABLE(DB_Daily_Quest)

void DB_Daily_Quest::PullDatabase(Books& books) {
  books.sheet("DB_Daily_Quest").each([&](const Row& row) {
    DB_Daily_Quest_Model m;
    row("Id", m.Id)("I2_Desc", m.I2_Desc)("Point", m.Point);
    row.key().names("picture", "quest_icon/" + m.Id);
    std::size_t difficulty = 0;
    // The place of a column here is its index in both arrays, Normal 0 to Hell 4, so the order
    // must not change. The example means a goal of 20 and a reward of 5000 Gold.
    for (auto column : {"Normal", "Hard", "Expert", "Master", "Hell"}) {  // [20;Gold;5000]
      auto parts = row[column].bare().split(';');
      m.GoalValue[difficulty] = parts[0].as<int>();
      m.Reward_Model[difficulty++] = reward(parts[1].as<EnumCurrency>(), parts[2].as<int>());
    }
    row["I2_Desc"].names("text");
    row.add(db_daily_quest, m.Id, m);
  });
  auto& chests = books.sheet("DB_Daily_Quest_Bonus");
  chests.each([&](const Row& row) {
    DB_Daily_Quest_Bonus_Model m;
    row("Id", m.Id)("Point", m.Point);
    for (auto& cost : readCosts(row["Reward"], '|', ',')) m.DB_Rewards.push_back(reward(cost.Tag, cost.Amount));
    if (m.DB_Rewards.empty()) row["Reward"].warn("no reward");
    if (m.Point > SumPoints()) row["Point"].warn("more than all quests give");
    // std::prev needs a map that is not empty, hence the test before it; the current chest is
    // added only afterwards.
    if (!db_bonus.empty() && m.Point <= std::prev(db_bonus.end())->second.Point)
      row["Point"].warn("not above the one before");
    row.add(db_bonus, m.Id, m);
  });
  // The number of chests is free, but their Ids are not: four rows must be 0 to 3 in this order.
  expectRows(chests, db_bonus, 0, int(db_bonus.size()) - 1);
}

int DB_Daily_Quest::SumPoints() const {
  int sum = 0;
  for (auto& [id, quest] : db_daily_quest) sum += quest.Point;
  return sum;
}

KeyFile DB_Daily_Quest::GenerateId() const {
  KeyFile file{"DailyQuestKey", {}};
  for (auto& id : keys(db_daily_quest)) file.add(id);
  return file;
}

}  // namespace Game
