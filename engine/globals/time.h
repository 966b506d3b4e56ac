#pragma once
// The clocks. Game time stops in pauses and runs faster or slower with the speed; unscaled time does not; the UTC clock
// never runs backwards while the program runs. Nobody sets the time scale: it follows from who asks for what.
#include "engine/basics/base.h"

namespace engine {

struct Clock {
  float delta = 0;          // game seconds of this frame: 0 while paused
  float unscaledDelta = 0;  // real seconds of this frame, at most 0.05
  double now = 0;           // game seconds since the start
  double unscaledNow = 0;   // the sum of unscaledDelta
  double shown = 0;         // the same at the last picture: what the player does in this frame answers that one
  std::uint64_t frame = 0;
};
const Clock& clock();
inline float dt() { return clock().delta; }
double realNow();  // seconds since the start, measured; in a headless run the same as unscaledNow

// The one owner of the time scale. Standing still beats aiming, aiming slows the chosen speed to a quarter.
class TimeScale {
 public:
  enum Reason { Pause, Tutorial, Overlay, ReasonCount };
  void stop(Reason reason, bool on) { stopped_[reason] = on; }
  void aim(bool on) { aiming_ = on; }
  void linger(bool on) { lingering_ = on; }       // on a great blow, for a blink
  void setSpeed(float speed) { speed_ = speed; }  // 1, or what the player chose
  float speed() const { return speed_; }
  bool isStopped() const { return stopped_[Pause] || stopped_[Tutorial] || stopped_[Overlay]; }
  float value() const { return isStopped() ? 0 : aiming_ || lingering_ ? speed_ / 4 : speed_; }
  void reset() { *this = {}; }  // a new scene starts at 1
 private:
  bool stopped_[ReasonCount] = {}, aiming_ = false, lingering_ = false;
  float speed_ = 1;
};
TimeScale& timeScale();

// A moment of the calendar, in UTC. Whole days are days of the calendar, not spans of 24 hours.
struct DateTime {
  static constexpr std::int64_t second = 10'000'000, day = 86'400 * second;
  std::int64_t ticks = 0;  // of 100 ns since the year 1

  static DateTime of(int year, int month, int dayOfMonth, int hour = 0, int minute = 0, int second = 0);
  static bool read(std::string_view text, DateTime& out);  // "2030-01-02 10:00:00" or "01/02/2030 10:00:00"
  std::string write() const;                               // "01/02/2030 10:00:00"
  // The stored form: bits 0-61 are the ticks, 62-63 the kind (1 = universal), written in decimal.
  std::int64_t binary() const { return ticks | std::int64_t(1) << 62; }
  std::string binaryText() const { return std::to_string(binary()); }
  static DateTime fromBinary(std::int64_t binary) { return {binary & ((std::int64_t(1) << 62) - 1)}; }

  int year() const;
  int month() const;  // 1-12
  int dayOfMonth() const;
  int weekday() const { return int((ticks / day + 1) % 7); }  // 0 = Sunday
  DateTime date() const { return {ticks - ticks % day}; }
  std::int64_t dayNumber() const { return ticks / day; }
  double secondsUntil(DateTime later) const { return double(later.ticks - ticks) / second; }
  DateTime plusSeconds(double seconds) const { return {ticks + std::int64_t(seconds * second)}; }
  DateTime plusDays(int days) const { return {ticks + days * day}; }
  auto operator<=>(const DateTime&) const = default;
};

// The trusted clock: the system's UTC when the program started, then a steady clock.
DateTime utcNow();
DateTime localNow();           // the same moment on the clock of the wall
void setUtcNow(DateTime now);  // for testers: the clock goes on from there
}  // namespace engine
