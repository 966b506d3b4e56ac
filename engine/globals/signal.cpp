/*
 * Keeps the listeners of a signal and finds the one signal of a type in the current run. Ended
 * listeners are only marked or noticed at first; tidy erases them once no dispatch is under way.
 */
#include "engine/globals/signal.h"
#include "engine/globals/run.h"
#include <algorithm>
#include <unordered_map>

namespace engine {

std::uint64_t SignalBase::add(Object* owner, std::unique_ptr<Entry> listener) {
  listener->id = ++lastId_;
  listener->owner = Ref<Object>::lasting(owner);
  listener->owned = owner != nullptr;
  if (listeners_.size() == listeners_.capacity()) tidy();  // few signals of a scene are ever dispatched
  listeners_.push_back(std::move(listener));
  return lastId_;
}
void SignalBase::remove(std::uint64_t id) {
  // An id of 0 silences the listener at once, while its entry stays in place for a dispatch that
  // is walking the list by index.
  for (auto& l : listeners_)
    if (l->id == id) l->id = 0;
  tidy();
}
bool SignalBase::hasListeners() const {
  return std::any_of(listeners_.begin(), listeners_.end(), [](auto& l) { return l->isAlive(); });
}
void SignalBase::tidy() {
  if (depth_ == 0) std::erase_if(listeners_, [](auto& l) { return !l->isAlive(); });
}

namespace {
struct SignalHub {
  std::unordered_map<std::type_index, std::unique_ptr<SignalBase>> all;
};
}  // namespace
SignalBase& signalOf(std::type_index type, std::unique_ptr<SignalBase> (*make)()) {
  auto& found = Run::current().state<SignalHub>().all[type];
  if (!found) found = make();
  return *found;
}

}  // namespace engine
