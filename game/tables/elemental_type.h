#pragma once
// The elements. Tables write their names; heroes may be Primitive, outside the cycle of the five.
#include <cstdint>

namespace Game {
enum class ElementalType : std::int32_t { Metal, Earth, Water, Fire, Wood, Primitive };
}
