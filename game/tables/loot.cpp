/*
 * Turns drop cells into weighted lists, in the order of the cell; a malformed piece throws, so no
 * partial list comes back.
 */
#include "game/tables/loot.h"

namespace Game {

std::vector<LootItem> readLoot(const Cell& cell) {
  std::vector<LootItem> loot;
  if (cell.empty()) return loot;
  for (auto& piece : cell.split('|')) {
    auto parts = piece.bare().split(';');
    parts[0].names("template", "drops/" + std::string(parts[0].text));
    loot.push_back({parts[0].as<EnumCurrency>(), parts[1].as<int>()});
  }
  return loot;
}
std::vector<LootEquipment> readEquipmentLoot(const Cell& cell) {
  std::vector<LootEquipment> loot;
  if (cell.empty()) return loot;
  for (auto& piece : cell.split(',')) {
    auto parts = piece.bare().split(';');
    auto id = parts[1].trimmed();
    // The marker names no item, so the data check must not look for one; the entry still counts
    // with its weight.
    if (id.text != "-1") id.names("item");
    loot.push_back({parts[0].as<EnumCurrency>(), parts[2].as<int>(), std::string(id.text)});
  }
  return loot;
}

}  // namespace Game
