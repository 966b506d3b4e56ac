#include "game/core/string_extensions.h"
#include "engine/texts.h"

namespace Game {

DateTime ToBinaryUniversalDateTime(std::string_view stored) {
  static const std::int64_t last = DateTime::of(9999, 12, 31, 23, 59, 59).ticks;
  std::int64_t binary;
  if (!readNumber(stored, binary)) return utcNow();
  DateTime moment = DateTime::fromBinary(binary);
  if (std::uint64_t(binary) >> 62 == 0)  // of the clock on the wall
    moment = moment.plusSeconds(-std::round(utcNow().secondsUntil(localNow())));
  return moment.ticks >= 0 && moment.ticks <= last ? moment : utcNow();
}

std::string ToCurrencyString(std::int64_t value) {
  std::string text = std::to_string(value);
  for (auto at = std::ptrdiff_t(text.size()) - 3; at > (value < 0); at -= 3) text.insert(std::size_t(at), 1, ' ');
  return text;
}

std::string ClockText(double seconds) {
  auto whole = std::int64_t(std::max(0., seconds));
  auto two = [](std::int64_t n) { return (n < 10 ? "0" : "") + std::to_string(n); };
  std::string text = two(whole / 60 % 60) + ":" + two(whole % 60);
  return whole < 3600 ? text : two(whole / 3600) + ":" + text;
}
std::string LevelText(const std::string& level) { return translate("Common/level_short", {{"0", level}}); }
float FromPercentageString(std::string_view text) {
  float number;
  if (!readNumber(trim(replaceAll(std::string(text), "%", "")), number))
    fail("\"" + std::string(text) + "\" is no percentage");
  return number / 100;
}

}  // namespace Game
