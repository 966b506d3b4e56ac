#pragma once
// How a change works on a stat, as monster affixes, hero skills and the named-stat entity say it. Battles have
// Stat::StatModType.
#include <cstdint>

namespace Game {
enum class StatModType : std::int32_t { Flat = 1000, PercentAdd = 2000, PercentMult = 3000 };
}
