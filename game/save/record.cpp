#include "game/save/record.h"
#include "engine/services.h"
#include "game/core/string_extensions.h"
#include <algorithm>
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
DateTime pastTime(std::string& readable, std::string& binary) {
  if (stampedTime(readable, binary).secondsUntil(utcNow()) < 0) stampTime(readable, binary);
  return ToBinaryUniversalDateTime(binary);
}
std::string readableTime(std::string_view binary) { return ToBinaryUniversalDateTime(binary).write(); }
int daysSince(DateTime then) { return std::max(0, int(utcNow().dayNumber() - then.dayNumber())); }
double secondsToMidnightAfter(DateTime then) { return secondsToReturn(then.date().plusDays(1)); }
double secondsToReturn(DateTime moment) {
  DateTime now = utcNow();
  return now.secondsUntil(hadToday() ? std::max(moment, now.date().plusDays(1)) : moment);
}

// Days from which the clock went back: "738901 738907".
static constexpr std::string_view daysHad = "DaysHad", lastDay = "LastDay";
bool hadToday() {
  auto today = std::to_string(utcNow().dayNumber());
  std::string had = preferences().text(daysHad);
  auto days = words(had);
  return std::find(days.begin(), days.end(), today) != days.end();
}
void noteDay() {
  int today = int(utcNow().dayNumber()), last = preferences().integer(lastDay, today);
  if (last > today) preferences().set(daysHad, preferences().text(daysHad) + " " + std::to_string(last));
  preferences().set(lastDay, today);
}
int daysSince(std::string& readable, std::string& binary) {
  DateTime then = stampedTime(readable, binary);
  if (then.dayNumber() > utcNow().dayNumber() + 1) stampTime(readable, binary);  // tomorrow may be a corrected clock
  return hadToday() ? 0 : daysSince(then);
}

}  // namespace Game
