/*
 * Reads one sheet into a map keyed by Tag and makes the entries of EnumCurrency from the same
 * rows. The enum is numbered by position, so moving or inserting a row changes the numbers of
 * those after it.
 */
#include "game/tables/db_currency.h"

namespace Game {
TABLE(DB_Currency)

void DB_Currency::PullDatabase(Books& books) {
  books.sheet("DB_Currency").each([&](const Row& row) {
    DB_Currency_Model m;
    row("Id", m.Id)("Tag", m.Tag)("Rarity", m.Rarity)("Icon", m.Icon)("Name", m.Name)("Desc", m.Desc)("i2Name", m.I2Name);
    row["Desc"].names("text", "Currency/" + m.Desc);
    row["i2Name"].names("text");
    // The picture name is in lower case: Rarity Epic asks for base_item/base_item_epic.
    row["Rarity"].names("picture", "base_item/base_item_" + lower(m.Rarity));
    row["Icon"].names("picture", "inline/" + m.Icon);
    row.add(_db_currency, m.Tag, m);
  });
}

const DB_Currency_Model* DB_Currency::Get(int id) const {
  // The pointer is never null, since single fails when no row or more than one matches.
  return &single(_db_currency, [&](auto& row) { return row.Id == id; });
}

KeyFile DB_Currency::GenerateId() const {
  KeyFile file{.type = "EnumCurrency", .keys = {}, .isEnum = true};
  for (auto& [tag, row] : _db_currency) file.keys.push_back({tag, tag});
  return file;
}

}  // namespace Game
