/*
 * Arithmetic and time stamps that the records share.
 */
#include "game/save/record.h"
#include "engine/globals/time.h"
#include "game/core/string_extensions.h"
#include <algorithm>
#include <limits>

namespace Game {

int addAmounts(int owned, int more) {
  using Limits = std::numeric_limits<int>;
  // Added in 64 bits, then clamped: 2147483647 + 1 stays 2147483647.
  return int(std::clamp<std::int64_t>(std::int64_t(owned) + more, Limits::min(), Limits::max()));
}

void stampTime(std::string& readable, std::string& binary, DateTime moment) {
  readable = moment.write();
  binary = moment.binaryText();
}
DateTime stampedTime(std::string& readable, std::string& binary) {
  // The binary text alone decides; a readable one without it is overwritten.
  if (binary.empty()) stampTime(readable, binary);
  return ToBinaryUniversalDateTime(binary);
}
DateTime pastTime(std::string& readable, std::string& binary) {
  // Negative seconds mean that the stored moment lies ahead of now.
  if (stampedTime(readable, binary).secondsUntil(utcNow()) < 0) stampTime(readable, binary);
  return ToBinaryUniversalDateTime(binary);
}
std::string readableTime(std::string_view binary) { return ToBinaryUniversalDateTime(binary).write(); }

}  // namespace Game
