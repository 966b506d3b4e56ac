#include "game/save/days.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "game/save/record.h"
#include <algorithm>

namespace Game {

namespace {

constexpr std::string_view daysOfPlay = "DaysOfPlay";  // "738901 738902"
constexpr std::size_t remembered = 10;                 // enough for a clock that went back over a week, and soon forgotten

int today() { return int(utcNow().dayNumber()); }
std::vector<int> played() {
  std::vector<int> days;
  std::string text = preferences().text(daysOfPlay);
  int day;
  for (auto word : words(text))
    if (readNumber(word, day)) days.push_back(day);
  if (days.empty() || days.back() != today()) days.push_back(today());
  return days;
}
int dayBefore(const std::vector<int>& days) { return days.size() > 1 ? days[days.size() - 2] : days.back(); }

struct Start {  // of this run
  int day = today(), before = dayBefore(played());
};
// A start counts as the day after the last, until midnight or a later start, on another day, confirms the clock.
int confirmedDay() {
  auto& start = Runtime::current().state<Start>();
  return today() > start.day ? today() : std::min(today(), start.before + 1);
}
// Two starts in a row say that it is still to come: the clock was ahead when it was written down.
bool isAhead(DateTime begin) { return begin.dayNumber() > std::max(Runtime::current().state<Start>().before, today()); }

// The day from which that moment counts: the latest one up to then that has really been, by today's clock. When the clock
// has gone back behind them all, the first day after it.
int realDay(DateTime then) {
  int day = int(then.dayNumber()), now = today();
  auto days = played();
  auto upToThen = std::find(days.rbegin(), days.rend(), day).base();
  if (upToThen == days.begin() && day <= now + 1) return day;  // from before those remembered, or a wait past midnight
  int latest = -1;
  for (auto one = days.begin(); one != upToThen; ++one)
    if (*one <= now) latest = std::max(latest, *one);
  return latest >= 0 ? latest : *std::find_if(upToThen, days.end(), [&](int one) { return one <= now; });
}
DateTime corrected(std::string& readable, std::string& binary) {
  DateTime then = stampedTime(readable, binary);
  int day = realDay(then);
  bool wentBack = dayBefore(played()) > today();  // perhaps for this start only
  if (day != then.dayNumber() && !wentBack) stampTime(readable, binary, DateTime{day * DateTime::day});
  return then;
}

}  // namespace

void noteDay() {
  Runtime::current().state<Start>();
  auto days = played();
  std::string text;
  for (std::size_t i = days.size() - std::min(days.size(), remembered); i < days.size(); i++)
    text += (text.empty() ? "" : " ") + std::to_string(days[i]);
  preferences().set(daysOfPlay, text);
}

int daysSince(DateTime then) { return std::max(0, today() - realDay(then)); }
int daysSince(std::string& readable, std::string& binary) { return daysSince(corrected(readable, binary)); }

bool isPast(DateTime day) {
  return Runtime::current().state<Start>().before <= today() && confirmedDay() >= day.dayNumber();
}
bool hasEnded(std::string& readable, std::string& binary, int days) {
  DateTime begin = stampedTime(readable, binary);
  int before = Runtime::current().state<Start>().before;
  if (isAhead(begin) || isPast(begin.plusDays(365))) stampTime(readable, binary, begin = DateTime{before * DateTime::day});
  return isPast(begin.plusDays(days));
}

DateTime realMoment(std::string& readable, std::string& binary) {
  DateTime then = corrected(readable, binary);
  int day = realDay(then);
  return day == then.dayNumber() ? then : DateTime{day * DateTime::day};
}

static DateTime tomorrow() { return utcNow().date().plusDays(1); }
double secondsToMidnightAfter(DateTime then, int days) {
  return utcNow().secondsUntil(DateTime{(realDay(then) + days) * DateTime::day});
}
double secondsToEnd(DateTime begin, int days) {
  DateTime end = begin.date().plusDays(days);
  if (isAhead(begin) || isPast(end)) return 0;
  return utcNow().secondsUntil(std::clamp(end, tomorrow(), tomorrow().plusDays(days - 1)));
}
double secondsToReturn(DateTime moment) {
  auto days = played();
  bool isHad = std::find(days.begin(), days.end() - 1, days.back()) != days.end() - 1;
  return utcNow().secondsUntil(isHad ? std::max(moment, tomorrow()) : moment);
}

}  // namespace Game
