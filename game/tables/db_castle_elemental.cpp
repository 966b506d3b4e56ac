/*
 * Reads the tables of both bow and wall with one body. The elements come from the sheet named by
 * sheetName(), the level costs from the same name with _Cost behind it, so the two sheets of a
 * twin must be named alike.
 */
#include "game/tables/db_castle_elemental.h"

namespace Game {
TABLE(DB_Bow_Elemental)
TABLE(DB_Wall_Elemental)

void DB_Castle_Elemental::PullDatabase(Books& books) {
  auto& elements = books.sheet(sheetName());
  elements.each([&](const Row& row) {
    DB_Castle_Elemental_Model m;
    row("Elemental", m.Elemental)("Base_Dmg", m.BaseDamage)("I2_Key", m.I2_Key);
    auto gold = row["Base_Gold"].split(';');
    m.TagGold = gold[0].as<EnumCurrency>();
    m.BaseGold = gold[1].as<int>();
    auto orbs = row["Elemental_Orb"].split(';');
    m.TagOrb = orbs[0].as<EnumCurrency>();
    // The loop includes the tag at index 0, whose price is 0. That puts the price of element k at
    // index k: Gold;10;20 gives 0, 10, 20.
    for (auto& orb : orbs) {
      int price = 0;
      readNumber(trim(orb.text), price);
      m.PriceOrbs.push_back(price);
    }
    row.key().names("element");
    row["I2_Key"].names("text");
    row.add(db_elemental, m.Elemental, m);
  });
  if (db_elemental.size() != 5) elements.warn("not one row for each of the five elements");
  auto& costs = books.sheet(sheetName() + "_Cost");
  costs.each([&](const Row& row) {
    DB_Castle_Element_Cost_Model m;
    row("Level", m.Level)("GoldValue", m.GoldValue)("OrbValue", m.OrbValue);
    row.add(db_element_cost, m.Level, m);
  });
  expectRows(costs, db_element_cost, 1, 200);
}

}  // namespace Game
