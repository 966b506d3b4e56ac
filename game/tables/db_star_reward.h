/*
 * Holds the rewards for collected stars in an ordered map whose key is the required number of
 * stars.
 */
#pragma once
// What the stars of all stages together earn.
#include "game/tables/db_base.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

struct DB_Star_Reward_Model {
  int StarRequire = 0;
  EnumCurrency RewardTag = EnumCurrency::Gold;
  int Quantity = 0;
};

class DB_Star_Reward : public DB_Base {
 public:
  // Finds an exact requirement, not the nearest one below: with rewards at 75 and 100, asking for
  // 80 finds nothing.
  const DB_Star_Reward_Model* Get(int starRequire) const { return db_map_reward.find(starRequire); }
  std::vector<const DB_Star_Reward_Model*> GetAll() const { return rows(db_map_reward); }
  bool CheckDatabase() const override { return !db_map_reward.empty(); }
  void PullDatabase(Books& books) override;

  using Rewards = OrderedMap<int, DB_Star_Reward_Model>;
  PROPS(DB_Star_Reward, DB_Base)
  PROP(Rewards, db_map_reward);
};

}  // namespace Game
