#pragma once
// Further ways to draw. All but Shuffle and RandomDistinctNumber take from sources of their own.
#include "engine/globals/random.h"
#include "game/core/random_utils.h"
#include <algorithm>
#include <limits>
#include <map>

namespace Game {

inline int Next(Random& source) { return source.range(0, std::numeric_limits<int>::max()); }

namespace RandomUtils {
// `amount` different numbers from min to max, both possible; nothing when there are not as many.
std::optional<std::vector<int>> RandomDistinctNumber(int min, int max, int amount);
template <class T> std::vector<T> Shuffle(std::vector<T> list) {
  for (std::size_t n = list.size(); n > 1; n--) std::swap(list[std::size_t(engine::random().range(0, int(n)))], list[n - 1]);
  return list;
}
// Logs ten pairs of weighted draws from the state that "SeedJSON" keeps, then ten from the present one, which it keeps: the
// next call begins with the same ten.
void LogDraws();
}  // namespace RandomUtils

template <class T> class WeightedRandomizer {
 public:
  static WeightedRandomizer From(std::map<T, int> weights) { return WeightedRandomizer(std::move(weights)); }
  T TakeOne() const {
    auto sorted = Sort();
    if (sorted.empty()) fail("there is nothing to draw from");
    int total = 0;
    for (auto& [item, weight] : sorted) total += weight;
    int left = generalRandom().range(0, total);
    for (auto& [item, weight] : sorted) {
      if (left < weight) return item;
      left -= weight;
    }
    return sorted.back().first;
  }
  std::vector<std::pair<T, int>> Sort() const {  // by rising weight
    std::vector<std::pair<T, int>> sorted(weights_.begin(), weights_.end());
    std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.second < b.second; });
    return sorted;
  }

 private:
  explicit WeightedRandomizer(std::map<T, int> weights) : weights_(std::move(weights)) {}
  std::map<T, int> weights_;
};

namespace Dice {
enum DieType : std::int32_t {
  D4 = 4,
  D6 = 6,
  D7 = 7,
  D8 = 8,
  D10 = 10,
  D12 = 12,
  D20 = 20,
  D50 = 50,
  D100 = 100,
  D1000 = 1000
};
enum SortOrder : std::int32_t { Ascending, Descending };
int GetRandomNumber(int min, int max);  // both possible
int RollDie(DieType die);
std::vector<int> Roll(DieType die, int numberOfDice);
std::vector<int> Roll(DieType die, int numberOfDice, SortOrder order);
std::vector<int>& Sort(std::vector<int>& results, SortOrder order);
}  // namespace Dice

// Put back to a state, it draws the same again.
class RestorableRandom {
 public:
  explicit RestorableRandom(std::uint64_t seed = generalRandom().next()) : Generator(seed) {}
  int GetState() {
    int state = Next(Generator);
    RestoreState(state);
    return state;
  }
  void RestoreState(int state) { Generator.seed(std::uint64_t(state)); }
  Random Generator;
};

struct RandomState {
  std::string State;
};  // one generator, as RandomExtensions::Save gives it
namespace RandomExtensions {
std::string Save(const Random& generator);
Random Restore(std::string_view bytes);  // fails when they are none of Save
}  // namespace RandomExtensions

}  // namespace Game
