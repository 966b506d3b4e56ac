#pragma once
// A value that changes with time, as figures and Motion use it. Its text form:
//   "5"                      stays the same
//   "1~0.06,2,0.25"          a wave: base ~ amplitude, cycles in the length, phase; "~|" takes the sine's absolute value
//   "0:0 .2:-74o .6:0"       keys: time:value, and how it arrives there: o slows down, i speeds up, l evenly,
//                            b overshoots, s jumps, no letter is smooth
#include "engine/basics/base.h"

namespace engine {

class Curve {
 public:
  Curve() = default;
  Curve(float constant) : kind_(Constant), base_(constant) {}
  static bool read(std::string_view text, Curve& out);
  std::string write() const;

  explicit operator bool() const { return kind_ != None; }  // was anything given?
  float at(float seconds, float length) const;              // 0 without anything
  bool operator==(const Curve&) const = default;

 private:
  enum Kind : std::uint8_t { None, Constant, Wave, Hops, Keys };
  struct Key {
    float time = 0, value = 0;
    char ease = 0;
    bool operator==(const Key&) const = default;
  };
  Kind kind_ = None;
  float base_ = 0, amplitude_ = 0, cycles_ = 1, phase_ = 0;
  std::vector<Key> keys_;
};

}  // namespace engine
