/*
 * Polls the input each frame for the keys in events_ and calls the handlers of what happened.
 */
#include "game/combat/field/keyboard_controller.h"

namespace Game {
REGISTER(KeyboardController)

void KeyboardController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Keyboard = this;
}
void KeyboardController::frame() {
  for (auto& [key, handlers] : events_) {
    if (input().keyHeld(key)) handlers[KeyPressed].call();
    if (input().keyDown(key)) handlers[KeyOn].call();
    if (input().keyUp(key)) handlers[KeyReleased].call();
  }
}
void KeyboardController::InvokeEvent(Key key, KeyType type) {
  // Uses find rather than [], which would add an entry for frame() to poll.
  if (auto it = events_.find(key); it != events_.end()) it->second[type].call();
}

}  // namespace Game
