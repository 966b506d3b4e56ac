#pragma once
// The four places for gear on a hero, and how rare a piece is.
#include <cstdint>

namespace Game {
enum class EquipmentType : std::int32_t { None = -1, Weapon, Armor, Gloves, Ring };
enum class EquipmentRarity : std::int32_t { Normal, Magic, Epic, Rare, Legendary };
}  // namespace Game
