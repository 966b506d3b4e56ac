/*
 * Gives the clocks of the current run and converts between calendar dates and ticks of 100 ns. UTC
 * is a starting moment plus the time realNow has measured since, so later changes of the system's
 * clock do not move it.
 */
#include "engine/globals/time.h"
#include "engine/globals/run.h"
#include <chrono>
#include <cstdio>
#include <ctime>

namespace engine {

const Clock& clock() { return Run::current().state<Clock>(); }
TimeScale& timeScale() { return Run::current().state<TimeScale>(); }

double realNow() {
  if (Run::exists() && Run::current().options.headless) return clock().unscaledNow;
  auto now = [] {
    timespec t{};
    clock_gettime(CLOCK_BOOTTIME, &t);  // goes on while the machine sleeps
    return double(t.tv_sec) + double(t.tv_nsec) / 1e9;
  };
  // Set by the first call, which therefore answers about 0; later calls count from there.
  static const double start = now();
  return now() - start;
}

// ---- The calendar. std::chrono knows it; we only count from the year 1.
namespace {
using Days = std::chrono::sys_days;
constexpr std::int64_t epochDay = 719162;  // of 1970-01-01, counted from 0001-01-01

std::chrono::year_month_day calendar(std::int64_t ticks) {
  // Whole days since the year 1, moved to the epoch of std::chrono: ticks of 0 become day -719162,
  // which is 0001-01-01.
  return std::chrono::year_month_day(Days(std::chrono::days(ticks / DateTime::day - epochDay)));
}
DateTime systemNow() {
  std::chrono::nanoseconds now = std::chrono::system_clock::now().time_since_epoch();
  return {epochDay * DateTime::day + now.count() / 100};
}

struct TrustedClock {
  DateTime start = systemNow();
  double startedAt = realNow();
};
}  // namespace

DateTime DateTime::of(int year, int month, int dayOfMonth, int hour, int minute, int second) {
  using namespace std::chrono;
  Days days =
      sys_days(std::chrono::year(year) / std::chrono::month(unsigned(month)) / std::chrono::day(unsigned(dayOfMonth)));
  return {(days.time_since_epoch().count() + epochDay) * DateTime::day +
          (std::int64_t(hour) * 3600 + minute * 60 + second) * DateTime::second};
}
bool DateTime::read(std::string_view text, DateTime& out) {
  int year, month, dayOfMonth, hour = 0, minute = 0, second = 0;
  std::string s(trim(text));
  // Three fields are enough, so a date without a time means midnight. The second form is tried
  // only if the first finds no full date.
  if (std::sscanf(s.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &year, &month, &dayOfMonth, &hour, &minute, &second) < 3 &&
      std::sscanf(s.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &month, &dayOfMonth, &year, &hour, &minute, &second) < 3)
    return false;
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                   std::chrono::day(unsigned(dayOfMonth))};
  // ok() also refuses days that the month lacks, such as February 30. out stays untouched on
  // failure.
  if (!date.ok() || year < 1 || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
    return false;
  out = of(year, month, dayOfMonth, hour, minute, second);
  return true;
}
std::string DateTime::write() const {
  auto date = calendar(ticks);
  // The second of the day, with fractions cut off: 36000 is written as 10:00:00.
  int seconds = int(ticks % day / second);
  char text[64];
  std::snprintf(text, sizeof text, "%02u/%02u/%04d %02d:%02d:%02d", unsigned(date.month()), unsigned(date.day()),
                int(date.year()), seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}
int DateTime::year() const { return int(calendar(ticks).year()); }
int DateTime::month() const { return int(unsigned(calendar(ticks).month())); }
int DateTime::dayOfMonth() const { return int(unsigned(calendar(ticks).day())); }

DateTime utcNow() {
  auto& trusted = Run::current().state<TrustedClock>();
  return trusted.start.plusSeconds(realNow() - trusted.startedAt);
}
// startedAt is left out and so takes realNow() afresh; the time that passed before does not count
// on top of the new moment.
void setUtcNow(DateTime now) { Run::current().state<TrustedClock>() = {now}; }
DateTime localNow() {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  // The offset comes from the system's zone as it is now, summer time included, but is added to
  // our own UTC. The result holds shifted ticks, so it must not be compared with UTC moments.
  return utcNow().plusSeconds(double(local.tm_gmtoff));
}

}  // namespace engine
