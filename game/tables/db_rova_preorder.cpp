/*
 * Loads the pre-order packs and finds them by id or by product name.
 */
#include "game/tables/db_rova_preorder.h"

namespace Game {
TABLE(DB_Rova_Preorder)

void DB_Rova_Preorder::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName());
  sheet.each([&](const Row& row) {
    DB_Rova_Preorder_Model m;
    row("Id", m.Id)("Price", m.Price)("Name", m.Name)("Package", m.Package);
    m.DB_Rewards = RewardReader(row["Items"]);
    row["Name"].defines("product");
    row.add(db_rova_preorder, m.Id, m);
  });
  // The sheet is expected to hold the five ids 0 to 4.
  expectRows(sheet, db_rova_preorder, 0, 4);
}
// Returns a reference, so unlike the lookup by id it can't answer null.
const DB_Rova_Preorder_Model& DB_Rova_Preorder::GetModel(std::string_view productName) const {
  return single(db_rova_preorder, [&](auto& tier) { return tier.Name == productName; });
}

}  // namespace Game
