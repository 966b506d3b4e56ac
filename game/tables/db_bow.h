#pragma once
// The great bow: its stats by awakening tier, and what levels and awakenings cost.
#include "game/tables/db_base.h"
#include "game/tables/reward.h"

namespace Game {

// Row 0 holds the base values, the row of the current tier what each level adds and the bonuses of awakening:
// damage = (Damage of row 0 + Damage of the tier x level) x (1 + AwakenDamage of the tier).
struct DB_Bow_Model {
  int Tier = 0;
  std::string Symbol, Name;
  float Damage = 0, AtkSpeed = 0, CritChance = 0, CritDamage = 0;
  float AwakenDamage = 0, AwakenAtkSpeed = 0, AwakenCritChance = 0, AwakenCritDamage = 0;
  std::vector<DB_Material_Model> DB_Materials;  // the price of awakening to this tier
  float BleedingChance = 0, BleedingDamageMul = 0, BleedingDuration = 0;
  float KnockbackChance = 0, ArmorPenetrationChance = 0;
  int NumberOfArrow = 0;
};
struct DB_Bow_Cost_Model {
  int Level = 0, Cost = 0;
};

class DB_Bow : public DB_Base {
 public:
  const DB_Bow_Model& Get(int tier) const { return required(db_bow, tier); }
  const DB_Bow_Cost_Model& GetCost(int level) const { return required(db_bow_cost, level); }
  bool CheckDatabase() const override { return !db_bow.empty() && !db_bow_cost.empty(); }
  void PullDatabase(Books& books) override;

  using Tiers = OrderedMap<int, DB_Bow_Model>;
  using Costs = OrderedMap<int, DB_Bow_Cost_Model>;
  PROPS(DB_Bow, DB_Base)
  PROP(Tiers, db_bow);
  PROP(Costs, db_bow_cost);
};

}  // namespace Game
