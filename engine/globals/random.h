#pragma once
// Chance. One shared source whose state can be read and put back: the same state gives the same draws.
#include "engine/basics/base.h"

namespace engine {

class Random {
 public:
  struct State {
    std::uint32_t s0, s1, s2, s3;
    bool operator==(const State&) const = default;
  };
  explicit Random(std::uint64_t seed = 1) { this->seed(seed); }
  void seed(std::uint64_t seed);
  State state{};
  std::uint32_t next();               // one step of a 128-bit xorshift; every draw below takes exactly one
  float value();                      // 0 to 1, both possible
  int range(int from, int to);        // `to` excluded; an empty range answers `from`
  float range(float from, float to);  // both possible
};
Random& random();

}  // namespace engine
