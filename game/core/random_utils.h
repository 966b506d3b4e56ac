#pragma once
// Draws that several features share. What decides about rewards takes from the one source whose state the summons keep,
// engine::random(); what only spreads things over the field has a source of its own.
#include "game/prelude.h"
#include <optional>
#include <span>

namespace Game::RandomUtils {

// The place of an entry, by weight; `total` is the sum of the weights. -1 when there is none.
int RandomWithProbability(std::span<const int> weights, int total);
int RandomWithProbability(std::span<const float> weights, float total);

// `count` different numbers from min up to max - 1, in random order; nothing when there are not as many.
std::optional<std::vector<int>> RandomNotRepeat(int min, int max, int count);

std::size_t AnyPlace(std::size_t count, Random& source = random());                  // from 0 to count - 1
template <class List> decltype(auto) AnyOf(List& list, Random& source = random()) {  // the list must not be empty
  return list[AnyPlace(std::size(list), source)];
}

Vec2 InCircle(Random& source, float radius);  // about 0,0; every spot is equally likely

}  // namespace Game::RandomUtils

namespace Game::MathUtils {
bool RandomBoolean(float trueChance);  // 1 and more: always
}

namespace Game {
// For draws that a restored state must not repeat. One for the whole run, so that two spawns of one frame differ.
Random& generalRandom();
}  // namespace Game
