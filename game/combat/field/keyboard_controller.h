#pragma once
// Tells listeners of the battle about the keys that they asked for. The back key is read by the screens themselves.
#include "engine/platform/input.h"
#include "game/combat/field/base_behaviour.h"
#include "game/combat/field/handlers.h"
#include <map>

namespace Game {

class KeyboardController : public BaseBehaviour {
 public:
  PROPS(KeyboardController, BaseBehaviour)
  enum KeyType { KeyOn, KeyPressed, KeyReleased };  // went down, each frame while it is held, went up

  template <class T> void AddInputListener(Key key, KeyType type, T* owner, void (T::*handler)()) {
    events_[key][type].add(owner, handler);
  }
  template <class T> void RemoveTouchListener(Key key, KeyType type, T* owner, void (T::*handler)()) {
    if (auto it = events_.find(key); it != events_.end()) it->second[type].remove(owner, handler);
  }
  void InvokeEvent(Key key, KeyType type);

  void created() override;
  void frame() override;

 private:
  std::map<Key, std::array<Handlers<>, 3>> events_;
};

}  // namespace Game
