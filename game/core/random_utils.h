#pragma once
// Draws that several features share. All take from the one source whose state the summons keep: engine::random().
#include "game/prelude.h"
#include <span>

namespace Game::RandomUtils {

// The place of an entry, by weight; `total` is the sum of the weights. -1 when there is none.
int RandomWithProbability(std::span<const int> weights, int total);
int RandomWithProbability(std::span<const float> weights, float total);

}  // namespace Game::RandomUtils
