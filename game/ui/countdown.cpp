/*
 * Formats remaining seconds as coloured text and refreshes parts of a screen once a second.
 */
#include "game/ui/countdown.h"
#include "engine/tree/schedule.h"
#include "game/ui/colours.h"

namespace Game {

std::string countdown(double seconds, CountdownForm form) {
  auto whole = std::int64_t(std::max(0., seconds));
  auto two = [](std::int64_t n) { return (n < 10 ? "0" : "") + std::to_string(n); };
  // Relies on the enum's order. 90000 seconds are 25 hours below Days, but 1 day and 1 hour from
  // there on.
  std::int64_t hours = form < Days ? whole / 3600 : whole / 3600 % 24;
  std::string minutes = two(whole / 60 % 60), rest = two(whole % 60), text = minutes + ":" + rest,
              days = std::to_string(whole / 86400);
  if (form == Hours) text = std::to_string(hours) + ":" + text;
  if (form == HoursPadded || form == Days) text = two(hours) + ":" + text;
  if (form == Days) text = days + "d:" + text;
  if (form == DaysInWords) text = days + "d:" + two(hours) + "h:" + minutes + "m:" + rest + "s";
  if (form >= Days) text = "\u2066" + text + "\u2069";  // left to right in every language: else the "d" turns it round
  return coloured("#80FF00", text);
}
void whileShown(Component& part, std::function<void()> refresh) {
  // While the node is inactive the timer keeps running and merely skips the refresh, so it picks
  // up again by itself.
  auto ifShown = [&part, refresh = std::move(refresh)] {
    if (part.node().active()) refresh();
  };
  every(1, ifShown, &part);
}

}  // namespace Game
