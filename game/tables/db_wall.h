#pragma once
// The wall: its stats by awakening tier, read like those of the bow (db_bow.h), and what levels and awakenings cost.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

struct DB_Wall_Model {
  int Tier = 0;
  std::string Symbol, Name;
  float Armor = 0, Life = 0, LifeRegen = 0, Mana = 0, ManaRegen = 0;
  float AwakenArmor = 0, AwakenLife = 0, AwakenMana = 0;
  std::vector<DB_Material_Model> DB_Materials;
};
struct DB_Wall_Cost_Model {
  int Level = 0, Cost = 0;
};

class DB_Wall : public DB_Base {
 public:
  const DB_Wall_Model* Get(int tier) const { return db_wall.find(tier); }
  const DB_Wall_Cost_Model* GetCost(int level) const { return db_wall_cost.find(level); }
  bool CheckDatabase() const override { return !db_wall.empty() && !db_wall_cost.empty(); }
  void PullDatabase(Books& books) override;

  using Tiers = OrderedMap<int, DB_Wall_Model>;
  using Costs = OrderedMap<int, DB_Wall_Cost_Model>;
  PROPS(DB_Wall, DB_Base)
  PROP(Tiers, db_wall);
  PROP(Costs, db_wall_cost);
};

}  // namespace Game
