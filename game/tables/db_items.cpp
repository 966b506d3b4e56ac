/*
 * Loads four tables of gear and answers lookups over their rows. Each PullDatabase walks its
 * sheet, fills a model for the row and adds it under its Id, while defines and names tell the
 * books which ids a row introduces and which it refers to. A row that breaks a rule of the design
 * draws a warning but is still added. Lookups by anything other than Id scan the rows in order and
 * find nothing until PullDatabase has run.
 */
#include "game/tables/db_items.h"
#include <algorithm>
#include <map>

namespace Game {
TABLE(DB_Items)
TABLE(DB_Set_Item)
TABLE(DB_Equipment)
TABLE(DB_Smithy)

void DB_Items::PullDatabase(Books& books) {
  // Counts the rows of each set and type for the check after the loop. Four weapons in one set
  // leave 4 under that pair and draw one warning.
  std::map<std::pair<std::string, EquipmentType>, int> stars;
  auto& sheet = books.sheet("DB_Items");
  sheet.each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Item_Model m;
    row("Id", m.Id)("SetId", m.SetId)("Name", m.Name)("i2Name", m.I2Name)("Icon", m.Icon);
    row("Type", m.EquipmentType)("Rarity", m.EquipmentRarity)("Star", m.Star)("Lv_Require", m.LevelRequire)("Sell_Price",
                                                                                                            m.SellPrice);
    m.StatModifierModels = readStatModifiers(row["StatModifiers"]);
    ++stars[{m.SetId, m.EquipmentType}];
    row.key().defines("item");
    row["SetId"].names("set");
    row["i2Name"].names("text");
    row["Icon"].names("picture", "hero_icon_equipment/" + m.Icon);
    row.add(db_items, m.Id, m);
  });
  for (auto& [piece, count] : stars)
    if (count != 5)
      sheet.warn("set " + piece.first + " has " + std::to_string(count) + " of " + std::string(wordOf(piece.second)) +
                 ", not one for each of the five stars");
}
// Gives the matches in table order, or an empty list. The pointers lead into db_items, so they
// must not outlive its rows.
DB_Items::Found DB_Items::GetAllItemBySetId(std::string_view setId) const {
  Found found;
  for (auto& [id, item] : db_items)
    if (item.SetId == setId) found.push_back(&item);
  return found;
}
// Keeps a piece only if no earlier one has its type, so the order of the rows decides. Four types
// with five stars each shrink from 20 pieces to 4.
DB_Items::Found DB_Items::GetSet(std::string_view setId) const {
  Found found;
  for (auto* item : GetAllItemBySetId(setId))
    if (std::none_of(found.begin(), found.end(), [&](auto* other) { return other->EquipmentType == item->EquipmentType; }))
      found.push_back(item);
  return found;
}

void DB_Set_Item::PullDatabase(Books& books) {
  books.sheet("DB_Set_Item").each([&](const Row& row) {
    if (row.key().empty()) return;
    DB_Set_Item_Model m;
    row("Id", m.Id)("Name", m.Name);
    m.statModifierModels = readStatModifiers(row["StatModifiers"]);
    if (m.statModifierModels.size() < 3) row["StatModifiers"].warn("no list of three: for 2, 3 and 4 pieces");
    row.key().defines("set");
    row.add(db_set_item, m.Id, m);
  });
}

void DB_Equipment::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Equipment");
  sheet.each([&](const Row& row) {
    DB_Equipment_Model m;
    row("Id", m.Id)("Type", m.EquipmentType)("Difficulty_Require", m.DifficultyRequire)("Stage_Require", m.StageRequire);
    // Rows must follow the order of the enum: the third row needs the type numbered 2. The check
    // stands before row.add because it takes the size as the number of earlier rows.
    if (int(m.EquipmentType) != int(db_equipments.size())) row["Type"].warn("not the next place for gear");
    row.add(db_equipments, m.Id, m);
  });
  if (db_equipments.size() != 4) sheet.warn("not one row for each of the four places for gear");
}
const DB_Equipment_Model* DB_Equipment::Get(EquipmentType type) const {
  for (auto& [id, slot] : db_equipments)
    if (slot.EquipmentType == type) return &slot;
  return nullptr;
}

void DB_Smithy::PullDatabase(Books& books) {
  auto& sheet = books.sheet("DB_Smithy");
  sheet.each([&](const Row& row) {
    DB_Smithy_Model m;
    row("Id", m.Id)("ItemId", m.ItemId)("ItemType", m.EquipmentType);
    m.Materials = MaterialReader(row["Material"]);
    auto isPiece = [](auto& line) { return line->CurrencyTag == EnumCurrency::Equipment; };
    // Two lines with exactly one Equipment among them leave the other as the currency; two lines
    // of pieces count 2 and draw the warning.
    if (m.Materials.size() != 2 || std::ranges::count_if(m.Materials, isPiece) != 1)
      row["Material"].warn("not pieces of one kind and one currency");
    row["ItemId"].names("item");
    row.add(db_smithy, m.Id, m);
  });
  // Both bounds rest on the finished table, so this comes after the loop: 12 rows give 0 and 11.
  expectRows(sheet, db_smithy, 0, int(db_smithy.size()) - 1);
}
// Copies each reward into an equipment model, so that all lines share one type whatever readReward
// returned. Empty pieces are skipped, so an empty cell gives an empty list.
std::vector<RewardLine> DB_Smithy::MaterialReader(const Cell& cell) {
  std::vector<RewardLine> materials;
  for (auto& piece : cell.split(',')) {
    if (piece.empty()) continue;
    auto read = readReward(piece, ';', EquipmentForm);
    auto line = std::make_shared<DB_Reward_Equipment_Model>();
    if (read->CurrencyTag == EnumCurrency::Equipment) line->ItemId = read->ToEquipment()->ItemId;
    line->CurrencyTag = read->CurrencyTag;
    line->Amount = read->Amount;
    materials.push_back(std::move(line));
  }
  return materials;
}
// The first recipe for the item wins; further ones for the same item can be reached only by their
// Id.
const DB_Smithy_Model* DB_Smithy::Get(std::string_view itemId) const {
  for (auto& [id, recipe] : db_smithy)
    if (recipe.ItemId == itemId) return &recipe;
  return nullptr;
}

}  // namespace Game
