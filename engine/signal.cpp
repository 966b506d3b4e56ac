/*
 * Keeps the listeners of a signal: removing one sets its id to 0, and tidy erases dead entries
 * only while depth_ is 0, so that the list does not shrink at any other depth.
 */
#include "engine/signal.h"
#include <algorithm>

namespace engine {

std::uint64_t SignalBase::add(Object* owner, std::unique_ptr<Entry> listener) {
  listener->id = ++lastId_;
  listener->owner = Ref<Object>::lasting(owner);
  // Tells a listener added without an owner from one whose owner has gone.
  listener->owned = owner != nullptr;
  listeners_.push_back(std::move(listener));
  return lastId_;
}
void SignalBase::remove(std::uint64_t id) {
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

}  // namespace engine
