#pragma once
// How rare a hero, a card or a piece of gear is. Epic ranks below Rare.
#include <cstdint>

namespace Game {
enum class RarityType : std::int32_t { None = -1, Normal, Magic, Epic, Rare, Legendary };
}
