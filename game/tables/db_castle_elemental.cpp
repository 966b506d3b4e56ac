#include "game/tables/db_castle_elemental.h"

namespace Game {
TABLE(DB_Bow_Elemental)
TABLE(DB_Wall_Elemental)

void DB_Castle_Elemental::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    DB_Castle_Elemental_Model m;
    row("Elemental", m.Elemental)("Base_Dmg", m.BaseDamage)("I2_Key", m.I2_Key);
    auto gold = row["Base_Gold"].split(';');
    m.TagGold = gold[0].as<EnumCurrency>();
    m.BaseGold = gold[1].as<int>();
    auto orbs = row["Elemental_Orb"].split(';');
    m.TagOrb = orbs[0].as<EnumCurrency>();
    for (auto& orb : orbs) {
      int price = 0;
      readNumber(trim(orb.text), price);
      m.PriceOrbs.push_back(price);
    }
    row["I2_Key"].names("text");
    row.add(db_elemental, m.Elemental, m);
  });
  books.sheet(sheetName() + "_Cost").each([&](const Row& row) {
    DB_Castle_Element_Cost_Model m;
    row("Level", m.Level)("GoldValue", m.GoldValue)("OrbValue", m.OrbValue);
    row.add(db_element_cost, m.Level, m);
  });
}

}  // namespace Game
