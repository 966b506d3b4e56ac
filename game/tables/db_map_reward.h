#pragma once
// What the first victory at a stage earns; most stages earn nothing.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Map_Reward_Model {
  int Stage = 0;  // counted across the difficulties
  RewardLine Reward_Model;
};

class DB_Map_Reward : public DB_Base {
 public:
  const DB_Map_Reward_Model* Get(int stage) const { return db_map_reward.find(stage); }
  bool CheckDatabase() const override { return !db_map_reward.empty(); }
  void PullDatabase(Books& books) override;

  using Rewards = OrderedMap<int, DB_Map_Reward_Model>;
  PROPS(DB_Map_Reward, DB_Base)
  PROP(Rewards, db_map_reward);
};

}  // namespace Game
