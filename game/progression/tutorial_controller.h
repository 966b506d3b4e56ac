#pragma once
// The steps that lead a new player. Screens ask for theirs at the right moment; it shows when its turn has come.
#include "engine/node.h"
#include "engine/signal.h"
#include "game/prelude.h"

namespace Game {

struct TutorialSignal : Signal<> {};  // a screen has finished its part: the next one may go on

class TutorialController {
 public:
  static TutorialController& Instance() {
    static TutorialController one;
    return one;
  }
  bool IsComplete(std::string_view /*tag*/) const { return true; }
  bool IsCompleteAll() const { return true; }
  bool IsVisible() const { return false; }  // a step is on the screen
  void SetComplete(std::string_view /*tag*/) {}
  // False: there is nothing to show.
  bool Show(std::string_view /*tag*/, Node* /*target*/ = nullptr, std::function<void()> /*action*/ = {}) { return false; }
};

}  // namespace Game
