#pragma once
// Timed routines: what takes several frames, written from top to bottom.
//
//   Routine Blinker::blink(int times) {              // parameters by value; a member function, never a capturing lambda
//     for (int i = 0; i < times; i++) {
//       node().setActive(false);
//       co_await Seconds(0.5f);                      // game time; RealSeconds, NextFrame, EndOfFrame, Until too
//       co_await fadeIn();                           // another routine
//     }
//   }
//   start(blink(3));                                 // runs at once up to its first wait
//
// A routine belongs to the component that started it, and ends silently when that is destroyed or its node switched off.
#include "engine/tree/node.h"
#include <coroutine>

namespace engine {

class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;
  enum class Wait : std::uint8_t { Frame, EndOfFrame, Scaled, Unscaled, Until };
  struct promise_type {
    Wait wait = Wait::Frame;
    float left = 0;
    std::uint64_t since = 0;  // the frame in which it began: it never ends in the same one
    std::function<bool()> until;
    Handle inner;  // a routine that this one waits for
    std::exception_ptr error;
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    static void* operator new(std::size_t size);  // frames come from free lists: starting one costs no allocation
    static void operator delete(void* frame, std::size_t size);
  };
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }
  bool isDone() const { return !handle_ || handle_.done(); }

  // For `co_await routine`.
  bool await_ready();
  void await_suspend(Handle outer) { outer.promise().inner = handle_; }
  void await_resume() {
    if (handle_ && handle_.promise().error) std::rethrow_exception(handle_.promise().error);
  }

 private:
  friend class Routines;
  explicit Routine(Handle handle) : handle_(handle) {}
  static bool step(Handle handle, bool endOfFrame);  // false when it has ended; throws what it threw
  Handle handle_;
};

struct WaitFor {
  Routine::Wait kind;
  float seconds;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle h) const noexcept;
  void await_resume() const noexcept {}
};
inline WaitFor Seconds(float seconds) { return {Routine::Wait::Scaled, seconds}; }
inline WaitFor RealSeconds(float seconds) { return {Routine::Wait::Unscaled, seconds}; }
inline WaitFor NextFrame() { return {Routine::Wait::Frame, 0}; }
inline WaitFor EndOfFrame() { return {Routine::Wait::EndOfFrame, 0}; }

struct Until {  // asked once a frame
  std::function<bool()> ready;
  explicit Until(std::function<bool()> condition) : ready(std::move(condition)) {}
  bool await_ready() const { return ready(); }
  void await_suspend(Routine::Handle h) {
    h.promise().wait = Routine::Wait::Until;
    h.promise().until = std::move(ready);
  }
  void await_resume() const noexcept {}
};

class RoutineHandle {
 public:
  RoutineHandle() = default;
  void stop();  // also from inside the routine: it ends at its next wait
  bool isRunning() const;

 private:
  friend class Routines;
  std::uint64_t id_ = 0;
};

// Without an owner: goes on through scene changes, until it is done.
RoutineHandle startRoutine(Routine routine, Component* owner = nullptr);

void runRoutines();  // those that wait for time or the next frame; the loop calls it, and this one:
void runEndOfFrameRoutines();

}  // namespace engine
