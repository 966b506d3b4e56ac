#pragma once
// What the player does, as events with named values. Nothing leaves the machine: the last ones are kept for tests and
// testers.
//   reportEvent("x2_click", {{"status_id", "1"}});
#include "game/prelude.h"

namespace Game {

using EventValues = std::vector<std::pair<std::string_view, std::string>>;
struct ReportedEvent {
  std::string name;
  std::vector<std::pair<std::string, std::string>> values;
};
void reportEvent(std::string_view name, const EventValues& values = {});
// What came in or was paid: "gold_source", "gem_consume"; where, what for, how much.
void reportAmount(std::string_view name, std::string_view place, std::string_view product, int quantity);
void reportPlayerSnapshot();                         // how far the player is and what there is to spend
const std::vector<ReportedEvent>& reportedEvents();  // the last 100, oldest first

}  // namespace Game
