/*
 * Draws distinct numbers and dice, and stores generators. The dice take from generalRandom(),
 * while LogDraws works on engine::random() and puts its state back in between, so that a stored
 * series can be compared with a new one.
 */
#include "game/core/spare/dice.h"
#include "engine/platform/preferences.h"
#include "engine/types/fields.h"
#include <cstring>
#include <functional>

namespace Game {

std::optional<std::vector<int>> RandomUtils::RandomDistinctNumber(int min, int max, int amount) {
  // Reckoned in 64 bits, since max - min can exceed an int; the loop below counts so too, to get
  // past the largest int.
  if (amount <= 0 || amount > std::int64_t(max) - min + 1) return {};
  std::vector<int> candidates, result;
  for (std::int64_t i = min; i <= max; i++) candidates.push_back(int(i));
  for (int i = 0; i < amount; i++) {
    auto drawn = AnyPlace(candidates.size());
    result.push_back(candidates[drawn]);
    // The last candidate fills the gap, so no number comes twice: from 1, 2, 3, 4 drawing the 2
    // leaves 1, 4, 3.
    candidates[drawn] = candidates.back();
    candidates.pop_back();
  }
  return result;
}

static void logTenPairs() {
  constexpr int weights[] = {50, 30, 15, 5};
  auto draw = [&] { return std::to_string(RandomUtils::RandomWithProbability(weights, 100)); };
  for (int i = 0; i < 10; i++) {
    // A statement of its own, because the order of two draws within one expression would not be
    // fixed.
    std::string first = draw();
    logInfo(first + " - " + draw());
  }
}
void RandomUtils::LogDraws() {
  auto present = engine::random().state;
  if (auto kept = preferences().text("SeedJSON"); !kept.empty()) fromJson(kept, engine::random().state);
  logTenPairs();
  engine::random().state = present;
  logTenPairs();
  // Stores the state from before the second ten, not the one after them.
  preferences().set("SeedJSON", toJson(present));
}

// range leaves out its upper end, hence + 1; max must be below the largest int.
int Dice::GetRandomNumber(int min, int max) { return generalRandom().range(min, max + 1); }
int Dice::RollDie(DieType die) { return GetRandomNumber(1, die); }
std::vector<int> Dice::Roll(DieType die, int numberOfDice) {
  std::vector<int> rolls;
  while (numberOfDice-- > 0) rolls.push_back(RollDie(die));
  return rolls;
}
std::vector<int> Dice::Roll(DieType die, int numberOfDice, SortOrder order) {
  auto rolls = Roll(die, numberOfDice);
  return Sort(rolls, order);
}
std::vector<int>& Dice::Sort(std::vector<int>& results, SortOrder order) {
  if (order == Ascending) std::sort(results.begin(), results.end());
  if (order == Descending) std::sort(results.begin(), results.end(), std::greater<>());
  return results;
}

std::string RandomExtensions::Save(const Random& generator) {
  // Raw bytes of the state, zeros included: not text, and bound to this memory layout.
  return {reinterpret_cast<const char*>(&generator.state), sizeof generator.state};
}
Random RandomExtensions::Restore(std::string_view bytes) {
  Random generator;
  // Checked before copying, which would otherwise read or write past an end.
  if (bytes.size() != sizeof generator.state) fail("this is no stored generator");
  std::memcpy(&generator.state, bytes.data(), bytes.size());
  return generator;
}

}  // namespace Game
