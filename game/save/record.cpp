#include "game/save/record.h"
#include "game/core/string_extensions.h"
#include <limits>

namespace Game {

int addAmounts(int owned, int more) {
  using Limits = std::numeric_limits<int>;
  return int(std::clamp<std::int64_t>(std::int64_t(owned) + more, Limits::min(), Limits::max()));
}

void stampTime(std::string& readable, std::string& binary, DateTime moment) {
  readable = moment.write();
  binary = moment.binaryText();
}
DateTime stampedTime(std::string& readable, std::string& binary) {
  if (binary.empty()) stampTime(readable, binary);
  return ToBinaryUniversalDateTime(binary);
}
std::string readableTime(std::string_view binary) { return ToBinaryUniversalDateTime(binary).write(); }
int daysSince(DateTime then) { return std::max(0, int(utcNow().dayNumber() - then.dayNumber())); }
double secondsToMidnightAfter(DateTime then) { return utcNow().secondsUntil(then.date().plusDays(1)); }
int daysSince(std::string& readable, std::string& binary) {
  DateTime then = stampedTime(readable, binary);
  if (then.dayNumber() > utcNow().dayNumber() + 1) stampTime(readable, binary);  // tomorrow may be a corrected clock
  return daysSince(then);
}

}  // namespace Game
