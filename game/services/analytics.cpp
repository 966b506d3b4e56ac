#include "game/services/analytics.h"
#include "engine/runtime.h"

namespace Game {

namespace {
struct Reported {
  std::vector<ReportedEvent> events;
};
}  // namespace

void reportEvent(std::string_view name, const EventValues& values) {
  auto& events = Runtime::current().state<Reported>().events;
  if (events.size() == 100) events.erase(events.begin());
  events.push_back({std::string(name), {}});
  for (auto& [key, value] : values) events.back().values.emplace_back(key, value);
}
const std::vector<ReportedEvent>& reportedEvents() { return Runtime::current().state<Reported>().events; }

}  // namespace Game
