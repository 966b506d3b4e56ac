/*
 * Fills two separate maps from two sheets: the stats and awakening materials of each tier, and the
 * cost of each level. Both are then read through the getters of DB_Wall.
 */
#include "game/tables/db_wall.h"

namespace Game {
TABLE(DB_Wall)

void DB_Wall::PullDatabase(Books& books) {
  auto& tiers = books.sheet("DB_Wall");
  tiers.each([&](const Row& row) {
    DB_Wall_Model m;
    row("Tier", m.Tier)("Symbol", m.Symbol)("Name", m.Name);
    row("Armor", m.Armor)("Life", m.Life)("Life_Regen", m.LifeRegen)("Mana", m.Mana)("Mana_Regen", m.ManaRegen);
    row("Armor_Awaken", m.AwakenArmor)("Life_Awaken", m.AwakenLife)("Mana_Awaken", m.AwakenMana);
    m.DB_Materials = readCosts(row["Material_Awaken"], '|', ';', "");
    // Tier 1 may go without materials; a higher tier with none gets a warning but is still added.
    if (m.Tier > 1 && m.DB_Materials.empty()) row["Material_Awaken"].warn("no price");
    row.add(db_wall, m.Tier, m);
  });
  expectRows(tiers, db_wall, 0, 9);
  auto& costs = books.sheet("DB_Wall_Cost");
  costs.each([&](const Row& row) {
    DB_Wall_Cost_Model m;
    row("Level", m.Level)("Cost", m.Cost);
    row.add(db_wall_cost, m.Level, m);
  });
  expectRows(costs, db_wall_cost, 1, 640);
}

}  // namespace Game
