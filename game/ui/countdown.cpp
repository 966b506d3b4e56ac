#include "game/ui/countdown.h"
#include "game/ui/colours.h"

namespace Game {

std::string countdown(double seconds, CountdownForm form) {
  auto whole = std::int64_t(std::max(0., seconds));
  auto two = [](std::int64_t n) { return (n < 10 ? "0" : "") + std::to_string(n); };
  std::int64_t hours = whole / 3600 % 24;
  std::string text = (form == Hours ? std::to_string(hours) : two(hours)) + ":" + two(whole / 60 % 60) + ":" + two(whole % 60);
  // Left to right in every language: else the "d" turns it round.
  if (form == Days) text = "\u2066" + std::to_string(whole / 86400) + "d:" + text + "\u2069";
  return coloured("#80FF00", text);
}

}  // namespace Game
