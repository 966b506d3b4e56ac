#pragma once
#include "game/prelude.h"
#include <cmath>
#include <numbers>

namespace Game {

// Where it points, in degrees, as a node's rotation wants it.
inline float angleOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace Game
