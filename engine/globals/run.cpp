/*
 * Keeps the current run and its states. Runs stack: a new one remembers the one before it, and end
 * brings that back.
 */
#include "engine/globals/run.h"
#include "engine/globals/random.h"
#include <chrono>

namespace engine {

static Run* currentRun = nullptr;

Run& Run::current() {
  if (!currentRun) fail("no run has begun");
  return *currentRun;
}
bool Run::exists() { return currentRun != nullptr; }

Run::Run(RuntimeOptions wanted) : options(std::move(wanted)), before_(currentRun) {
  // Must come before the seeding, since random() looks for its state in the current run.
  currentRun = this;
  random().seed(options.seed ? options.seed : std::uint64_t(std::chrono::system_clock::now().time_since_epoch().count()));
}
void Run::end() {
  while (!order_.empty()) {  // the last made goes first: it may use the earlier ones
    auto place = order_.back();
    order_.pop_back();
    states_[place].reset();
  }
  currentRun = before_;
}

std::size_t Run::nextPlace() {
  // Counted for the whole process, so a type has the same place in each run.
  static std::size_t places = 0;
  return places++;
}
void Run::addState(std::size_t place, std::shared_ptr<void> state) {
  if (place >= states_.size()) states_.resize(place + 1);
  states_[place] = std::move(state);
  order_.push_back(place);
}

}  // namespace engine
