#pragma once
// The quests of a day, and the chests that their points open.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Daily_Quest_Model {
  std::string Id;
  std::string I2_Desc;
  int Point = 0;
  // By how far the player has come: the first difficulty to the last.
  std::array<int, 5> GoalValue{};
  std::array<RewardLine, 5> Reward_Model;
};
struct DB_Daily_Quest_Bonus_Model {
  int Id = 0;
  int Point = 0;  // that open it
  std::vector<RewardLine> DB_Rewards;
};
class DB_Daily_Quest : public DB_Base {
 public:
  const DB_Daily_Quest_Model* Get(std::string_view tag) const { return db_daily_quest.find(tag); }
  auto GetAll() const { return rows(db_daily_quest); }
  const DB_Daily_Quest_Bonus_Model* GetBonus(int id) const {
    return logging(db_bonus, id, "db not contains " + std::to_string(id));
  }
  int SumPoints() const;
  bool CheckDatabase() const override { return !db_daily_quest.empty() && !db_bonus.empty(); }
  void PullDatabase(Books& books) override;
  KeyFile GenerateId() const override;

  using Quests = OrderedMap<std::string, DB_Daily_Quest_Model>;
  using Chests = OrderedMap<int, DB_Daily_Quest_Bonus_Model>;
  PROPS(DB_Daily_Quest, DB_Base)
  PROP(Quests, db_daily_quest);
  PROP(Chests, db_bonus);
};

}  // namespace Game
