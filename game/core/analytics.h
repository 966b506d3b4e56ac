#pragma once
// The event log. It stays on this machine: events.jsonl in the profile's folder has a line for each event, and when it grows
// too long it becomes events.old.jsonl. The game reports through FirebaseHandler.
#include "game/prelude.h"
#include <deque>
#include <variant>

namespace Game {

using EventValue = std::variant<std::string_view, std::int64_t, double>;
using EventValues = std::vector<std::pair<std::string_view, EventValue>>;

class AnalyticsLog {
 public:
  AnalyticsLog();
  ~AnalyticsLog() { flush(); }
  std::string userId;  // stands in each line from then on
  void add(std::string_view event, const EventValues& values);
  void flush();  // lines are written many at a time: each save of the game does it
  // The last 100 for tests and testers, oldest first:   x2_click {"status_id":1}
  const std::deque<std::string>& recent() const { return recent_; }

 private:
  std::string file_, waiting_;
  std::deque<std::string> recent_;
};
AnalyticsLog& analyticsLog();

}  // namespace Game
