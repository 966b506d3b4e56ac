#pragma once
// The steps that lead a new player. Screens ask for theirs at the right moment; it shows when its turn has come.
#include "engine/node.h"
#include "game/prelude.h"

namespace Game {

class TutorialController {
 public:
  static TutorialController& Instance() {
    static TutorialController one;
    return one;
  }
  bool IsComplete(std::string_view /*tag*/) const { return true; }
  bool IsVisible() const { return false; }  // does any step show now?
  void SetComplete(std::string_view /*tag*/) {}
  // False: there is nothing to show.
  bool Show(std::string_view /*tag*/, Node* /*target*/ = nullptr, std::function<void()> /*action*/ = {}) { return false; }
};

}  // namespace Game
