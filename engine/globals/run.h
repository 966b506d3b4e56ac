#pragma once
// One run of the program: how it was started, and every state that would otherwise be global. Runtime (tree/runtime.h) adds
// the tree and its frames.
#include "engine/basics/base.h"

namespace engine {

struct RuntimeOptions {
  bool headless = true;  // no window, no sound card, no real time: each frame lasts `step`
  float step = 1 / 60.f;
  int width = 1280, height = 720;  // of the window
  std::string profile;             // the folder of preferences and saves; empty: nothing is kept
  std::uint64_t seed = 0;          // 0: a different one each time
};

class Run {
 public:
  static Run& current();  // the one made last
  static bool exists();
  const RuntimeOptions options;

  // Made when first asked for and gone with the run: `Runtime::current().state<Purse>()`.
  template <class T> T& state() {
    static const std::size_t place = nextPlace();
    if (place >= states_.size() || !states_[place]) addState(place, std::make_shared<T>());
    return *static_cast<T*>(states_[place].get());
  }

 protected:
  explicit Run(RuntimeOptions options);
  ~Run() = default;
  void end();  // all states go, and the run before this one is the current one again

 private:
  static std::size_t nextPlace();
  void addState(std::size_t place, std::shared_ptr<void> state);
  std::vector<std::shared_ptr<void>> states_;
  std::vector<std::size_t> order_;
  Run* before_ = nullptr;
};

}  // namespace engine
