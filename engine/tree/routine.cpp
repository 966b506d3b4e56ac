/*
 * Runs coroutines across frames. A co_await leaves its wait in the promise; Routine::step asks in
 * each pass whether that wait is over and resumes the coroutine if so. One list, reached through
 * the current Runtime, holds the started routines, and runRoutines and runEndOfFrameRoutines walk
 * it with opposite flags. Stopping only marks an entry; run() frees it once its coroutine is not
 * executing.
 */
#include "engine/tree/routine.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include <array>

namespace engine {

// ---- Frames of coroutines, by size, used again.
namespace {
struct FrameStore {
  static constexpr std::size_t grain = 64, sizes = 32;
  std::array<std::vector<void*>, sizes> free;
  ~FrameStore() {
    for (auto& list : free)
      for (void* p : list) ::operator delete(p);
  }
};
FrameStore& frameStore() {
  static FrameStore store;
  return store;
}
}  // namespace
void* Routine::promise_type::operator new(std::size_t size) {
  // Rounds up to blocks of 64 bytes: 100 bytes give kind 2, a block of 128. From 1985 bytes on,
  // kind reaches 32 and the frame bypasses the lists.
  std::size_t kind = (size + FrameStore::grain - 1) / FrameStore::grain;
  if (kind >= FrameStore::sizes) return ::operator new(size);
  auto& list = frameStore().free[kind];
  if (list.empty()) return ::operator new(kind * FrameStore::grain);
  void* frame = list.back();
  list.pop_back();
  return frame;
}
void Routine::promise_type::operator delete(void* frame, std::size_t size) {
  std::size_t kind = (size + FrameStore::grain - 1) / FrameStore::grain;
  if (kind >= FrameStore::sizes) ::operator delete(frame);
  else frameStore().free[kind].push_back(frame);
}

bool Routine::step(Handle handle, bool endOfFrame) {
  auto& promise = handle.promise();
  if (promise.inner) {
    // The innermost routine holds the wait. When it ends, the outer one goes on in the same pass.
    if (step(promise.inner, endOfFrame)) return true;
    promise.inner = {};
  } else {
    if ((promise.wait == Wait::EndOfFrame) != endOfFrame) return true;
    switch (promise.wait) {
      case Wait::Frame:
        if (promise.since == clock().frame) return true;
        break;
      case Wait::EndOfFrame: break;
      case Wait::Scaled:
        // The order of the tests counts: the frame in which the wait began and those with a delta
        // of 0 take nothing off. Seconds(0.5) with deltas of 0.25 ends in the second later frame,
        // as 0 left is enough.
        if (promise.since == clock().frame || clock().delta == 0 || (promise.left -= clock().delta) > 0) return true;
        break;
      case Wait::Unscaled:
        if (promise.since == clock().frame || (promise.left -= clock().unscaledDelta) > 0) return true;
        break;
      case Wait::Until:
        if (!promise.until()) return true;
        promise.until = nullptr;
        break;
    }
  }
  promise.wait = Wait::Frame;
  handle.resume();
  if (handle.done() && promise.error) std::rethrow_exception(promise.error);
  return !handle.done();
}
void WaitFor::await_suspend(Routine::Handle h) const noexcept {
  auto& promise = h.promise();
  promise.wait = kind;
  promise.left = seconds;
  promise.since = clock().frame;
}
bool Routine::await_ready() {  // an inner routine runs at once up to its first wait, too
  if (isDone()) return true;
  handle_.resume();
  return handle_.done();
}

class Routines {
 public:
  RoutineHandle start(Routine routine, Component* owner) {
    RoutineHandle handle;
    // Refused only when both the component and its node are off, so a created hook on an active
    // node may start routines before its component is enabled. The empty handle has id 0, which no
    // started routine gets.
    if (owner && !owner->isEnabled() && !owner->node().active()) return handle;  // nobody home: it never runs
    handle.id_ = ++lastId_;
    // It stands in the list before it runs: its first steps may start others, or stop all of its owner.
    all_.push_back({handle.id_, owner, Ref<Component>::lasting(owner), std::move(routine), true, false});
    std::size_t place = all_.size() - 1;
    // Kept as a copy, since the coroutine may start others and so move the storage of the list.
    Routine::Handle coroutine = all_[place].routine.handle_;
    try {
      coroutine.resume();
      if (coroutine.done() && coroutine.promise().error) std::rethrow_exception(coroutine.promise().error);
    } catch (...) { reportFailure(owner ? owner->node().name : "a routine"); }
    // Looks the entry up again by id, as it may have slid towards the front meanwhile; its running
    // flag keeps it from being erased.
    for (std::size_t i = std::min(place, all_.size() - 1) + 1; i-- > 0;)
      if (all_[i].id == handle.id_) {
        all_[i].running = false;
        if (coroutine.done()) all_[i].stopped = true;
        break;
      }
    return handle;
  }
  void run(bool endOfFrame) {
    for (std::size_t i = 0, n = all_.size(); i < n; i++) {  // those started meanwhile have run already
      if (all_[i].stopped || all_[i].running) continue;
      // An owner without a live ownerRef is gone and must not be touched; a routine started
      // without an owner passes this test.
      if (all_[i].owner && !all_[i].ownerRef) {
        all_[i].stopped = true;
        continue;
      }
      Routine::Handle coroutine = all_[i].routine.handle_;
      all_[i].running = true;
      bool goesOn = false;
      try {
        goesOn = Routine::step(coroutine, endOfFrame);
      } catch (...) { reportFailure(all_[i].owner && all_[i].ownerRef ? all_[i].owner->node().name : "a routine"); }
      all_[i].running = false;
      if (!goesOn) all_[i].stopped = true;
    }
    // Frames of ended routines go now: their locals may run code that stops others.
    for (std::size_t i = 0; i < all_.size();)
      if (all_[i].stopped && !all_[i].running) {
        // Destroyed at the end of this block, after the erase, so that destructors in its frame
        // find the list in order.
        Routine dead = std::move(all_[i].routine);
        all_.erase(all_.begin() + std::ptrdiff_t(i));
      } else ++i;
  }
  void stop(std::uint64_t id) {
    for (auto& r : all_)
      if (r.id == id) r.stopped = true;
  }
  void stopOf(const Component& owner) {
    for (auto& r : all_)
      if (r.owner == &owner) r.stopped = true;
  }
  bool isRunning(std::uint64_t id) const {
    for (auto& r : all_)
      if (r.id == id) return !r.stopped;
    return false;
  }

 private:
  struct Entry {
    std::uint64_t id;
    Component* owner;
    Ref<Component> ownerRef;
    Routine routine;
    bool running, stopped;
  };
  std::vector<Entry> all_;
  std::uint64_t lastId_ = 0;
};

static Routines& routines() { return Runtime::current().state<Routines>(); }

RoutineHandle startRoutine(Routine routine, Component* owner) { return routines().start(std::move(routine), owner); }
void RoutineHandle::stop() { routines().stop(id_); }
bool RoutineHandle::isRunning() const { return id_ && routines().isRunning(id_); }
RoutineHandle Component::start(Routine routine) { return startRoutine(std::move(routine), this); }
void Component::stopRoutines() { routines().stopOf(*this); }
void runRoutines() { routines().run(false); }
void runEndOfFrameRoutines() { routines().run(true); }

}  // namespace engine
