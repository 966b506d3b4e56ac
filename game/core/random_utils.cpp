/*
 * Draws places by weight, spots in a circle and sets of different numbers. Weighted draws take
 * from engine::random(), while RandomNotRepeat takes from generalRandom() and so leaves the state
 * of the other untouched.
 */
#include "game/core/random_utils.h"
#include "engine/globals/random.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <chrono>
#include <numbers>

namespace Game::RandomUtils {

namespace {
template <class Weight> int pickByWeight(std::span<const Weight> weights, float total) {
  // With weights 50, 30, 20 and a draw of 0.6, 60 is left; the first takes 50 off, and 10 is below
  // 30, so the answer is 1.
  float left = engine::random().value() * total;
  for (std::size_t i = 0; i < weights.size(); i++) {
    if (left < float(weights[i])) return int(i);
    left -= float(weights[i]);
  }
  return int(weights.size()) - 1;  // the highest draw is the last one's, whatever its weight
}
}  // namespace

int RandomWithProbability(std::span<const int> weights, int total) { return pickByWeight(weights, float(total)); }
int RandomWithProbability(std::span<const float> weights, float total) { return pickByWeight(weights, total); }

std::size_t AnyPlace(std::size_t count, Random& source) { return std::size_t(source.range(0, int(count))); }

Vec2 InCircle(Random& source, float radius) {
  // The area grows with the square of the distance, hence the root: a draw of 0.25 lands at half
  // the radius. Without it the spots would crowd the middle.
  float angle = source.range(0.f, 2 * std::numbers::pi_v<float>), away = radius * std::sqrt(source.value());
  return Vec2{std::cos(angle), std::sin(angle)} * away;
}

std::optional<std::vector<int>> RandomNotRepeat(int min, int max, int count) {
  // Counted in 64 bits, since max - min can overflow an int.
  if (min >= max || count < 0 || count > std::int64_t(max) - min) return {};
  Random& source = generalRandom();
  std::vector<int> found;
  for (int i = max - count; i < max; i++) {  // each subset is equally likely, however large the range
    // For 2 numbers from 0 to 4, i is 3 and then 4. If both draws give 2, the second adds 4
    // instead, which no earlier round could have drawn.
    int draw = source.range(min, i + 1);
    found.push_back(std::find(found.begin(), found.end(), draw) == found.end() ? draw : i);
  }
  // Without this shuffle the largest number could stand only in the last place.
  for (int n = count; n > 1; n--) std::swap(found[std::size_t(source.range(0, n))], found[std::size_t(n - 1)]);
  return found;
}

}  // namespace Game::RandomUtils

namespace Game {

bool MathUtils::RandomBoolean(float trueChance) { return random().value() <= trueChance; }

Random& generalRandom() {
  struct General : Random {
    General() {
      auto seed = Runtime::current().options.seed;
      // A seed of 0 stands for none, and the clock is taken. Otherwise one is added, so that this
      // source does not start from the given seed itself.
      this->seed(seed ? seed + 1 : std::uint64_t(std::chrono::steady_clock::now().time_since_epoch().count()));
    }
  };
  return Runtime::current().state<General>();
}

}  // namespace Game
