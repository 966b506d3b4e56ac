/*
 * Fills two maps from two sheets, the stats of the bow by tier and the prices of its levels by
 * level. Both must have keys without gaps and in order, as the lookups in the header fail on an
 * absent key.
 */
#include "game/tables/db_bow.h"

namespace Game {
TABLE(DB_Bow)

void DB_Bow::PullDatabase(Books& books) {
  auto& tiers = books.sheet("DB_Bow");
  tiers.each([&](const Row& row) {
    DB_Bow_Model m;
    row("Tier", m.Tier)("Symbol", m.Symbol)("Name", m.Name);
    row("Damage", m.Damage)("Attack_Speed", m.AtkSpeed)("Crit_Chance", m.CritChance)("Crit_Damage", m.CritDamage);
    row("Damage_Awaken", m.AwakenDamage)("Attack_Speed_Awaken", m.AwakenAtkSpeed);
    row("Crit_Chance_Awaken", m.AwakenCritChance)("Crit_Damage_Awaken", m.AwakenCritDamage);
    row("Bleeding_Chance", m.BleedingChance)("Bleeding_Dmg_Mul", m.BleedingDamageMul)("Bleeding_Duration",
                                                                                      m.BleedingDuration);
    row("Knockback_Chance", m.KnockbackChance)("Armor_Penetration_Chance", m.ArmorPenetrationChance)("Number_Of_Arrow",
                                                                                                     m.NumberOfArrow);
    m.DB_Materials = readCosts(row["Material_Awaken"]);
    row.add(db_bow, m.Tier, m);
  });
  // Row 0 has to be there, because the damage of every tier builds on its base values.
  expectRows(tiers, db_bow, 0, 9);
  auto& costs = books.sheet("DB_Bow_Cost");
  costs.each([&](const Row& row) {
    DB_Bow_Cost_Model m;
    row("Level", m.Level)("Cost", m.Cost);
    row.add(db_bow_cost, m.Level, m);
  });
  // Prices begin at level 1, so GetCost(0) fails just as GetCost(641) does.
  expectRows(costs, db_bow_cost, 1, 640);
}

}  // namespace Game
