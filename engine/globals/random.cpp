/*
 * Draws numbers from four words of state that belong to the current run; seed spreads one number
 * over them, and the other draws are built on next.
 */
#include "engine/globals/random.h"
#include "engine/globals/run.h"
#include <algorithm>

namespace engine {

void Random::seed(std::uint64_t seed) {
  std::uint32_t s[4] = {std::uint32_t(seed ^ seed >> 32)};
  for (int i = 1; i < 4; i++) s[i] = 1812433253u * (s[i - 1] ^ s[i - 1] >> 30) + std::uint32_t(i);
  state = {s[0], s[1], s[2], s[3]};
}
std::uint32_t Random::next() {
  if (state == State{}) seed(0);  // from an emptied record: all zeros would stay zero for ever
  std::uint32_t t = state.s0 ^ state.s0 << 11;
  state = {state.s1, state.s2, state.s3, state.s3 ^ state.s3 >> 19 ^ t ^ t >> 8};
  return state.s3;
}
float Random::value() { return float(next() & 0x7fffff) / float(0x7fffff); }
int Random::range(int from, int to) {
  // Drawn before the check, so an empty range moves the state on as well.
  std::uint64_t draw = next();
  if (to <= from) return from;
  // Scales by the high half of the product: in range(1, 7) a draw of 2147483648 gives 3, so 4.
  return int(from + std::int64_t(draw * std::uint64_t(std::int64_t(to) - from) >> 32));
}
float Random::range(float from, float to) {
  float value = lerp(from, to, this->value());
  return from <= to ? std::clamp(value, from, to) : std::clamp(value, to, from);
}

Random& random() { return Run::current().state<Random>(); }

}  // namespace engine
