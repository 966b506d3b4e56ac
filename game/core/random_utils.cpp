#include "game/core/random_utils.h"
#include "engine/services.h"

namespace Game::RandomUtils {

namespace {
template <class Weight> int pickByWeight(std::span<const Weight> weights, float total) {
  float left = engine::random().value() * total;
  for (std::size_t i = 0; i < weights.size(); i++) {
    if (left < float(weights[i])) return int(i);
    left -= float(weights[i]);
  }
  return int(weights.size()) - 1;
}
}  // namespace

int RandomWithProbability(std::span<const int> weights, int total) { return pickByWeight(weights, float(total)); }
int RandomWithProbability(std::span<const float> weights, float total) { return pickByWeight(weights, total); }

}  // namespace Game::RandomUtils
