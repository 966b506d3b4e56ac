#pragma once
// What monsters may drop, with weights: an entry's chance is its weight over the total of its list.
#include "game/tables/keys/enum_currency.h"
#include "game/tables/sheet.h"

namespace Game {

struct LootItem {
  EnumCurrency ItemTag = EnumCurrency::Gold;
  int Weight = 0;
};
struct LootEquipment {
  EnumCurrency ItemTag = EnumCurrency::Equipment;
  int Weight = 0;
  std::string ItemId;  // "-1": nothing drops
};
std::vector<LootItem> readLoot(const Cell& cell);                // [Gold;70]|[Gem;1]
std::vector<LootEquipment> readEquipmentLoot(const Cell& cell);  // [Equipment;item id;5],[...]

}  // namespace Game
