/*
 * Reads stored dates and percentages, and writes numbers, clocks and levels for the player. An
 * unusable date falls back to utcNow(), whereas a bad percentage fails. The decimal mark and the
 * level text come from translate().
 */
#include "game/core/string_extensions.h"
#include "engine/text/translate.h"
#include <charconv>

namespace Game {

DateTime ToBinaryUniversalDateTime(std::string_view stored) {
  static const std::int64_t last = DateTime::of(9999, 12, 31, 23, 59, 59).ticks;
  std::int64_t binary;
  if (!readNumber(stored, binary)) return utcNow();
  DateTime moment = DateTime::fromBinary(binary);
  // The top two bits hold the kind of time; 0 names none, so it is taken as local. Two hours ahead
  // of UTC, 12:00 becomes 10:00. Rounding removes the gap between the two clock readings.
  if (std::uint64_t(binary) >> 62 == 0)  // of the clock on the wall
    moment = moment.plusSeconds(-std::round(utcNow().secondsUntil(localNow())));
  return moment.ticks >= 0 && moment.ticks <= last ? moment : utcNow();
}

std::string ShownNumber(double value, int decimals) {
  double scale = std::pow(10, decimals);
  char digits[400];  // the longest that there is, without an exponent
  // Adding 0. turns -0 into 0, so -0.3 without decimals shows "0", not "-0".
  auto end =
      std::to_chars(digits, std::end(digits), std::nearbyint(value * scale) / scale + 0., std::chars_format::fixed).ptr;
  std::string text(digits, end);  // halves went to even
  std::size_t point = std::min(text.find('.'), text.size());
  if (point < text.size()) text.replace(point, 1, translate("Common/decimal_mark"));
  // Goes from right to left so that inserts do not shift places still to come: 1234567 becomes 1
  // 234 567. The comparison keeps a space from following the minus of -123.
  for (auto at = std::ptrdiff_t(point) - 3; at > (text[0] == '-'); at -= 3) text.insert(std::size_t(at), noBreakSpace);
  return text;
}
std::string ToCurrencyString(std::int64_t value) { return ShownNumber(double(value), 0); }

std::string ClockText(double seconds) {
  // Negative times show as 00:00; 125 gives 02:05 and 3725 gives 01:02:05.
  auto whole = std::int64_t(std::max(0., seconds));
  auto two = [](std::int64_t n) { return (n < 10 ? "0" : "") + std::to_string(n); };
  std::string text = two(whole / 60 % 60) + ":" + two(whole % 60);
  return whole < 3600 ? text : two(whole / 3600) + ":" + text;
}
std::string LevelText(const std::string& level) { return translate("Common/level_short", {{"0", level}}); }
float FromPercentageString(std::string_view text) {
  // "25%" and "25" both give 0.25.
  float number;
  if (!readNumber(trim(replaceAll(std::string(text), "%", "")), number))
    fail("\"" + std::string(text) + "\" is no percentage");
  return number / 100;
}

}  // namespace Game
