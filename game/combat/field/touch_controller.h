#pragma once
// Tells the battle what the first finger does: the bow listens. Places are pixels of the 720-line screen.
#include "game/combat/field/base_behaviour.h"
#include "game/combat/field/handlers.h"

namespace Game {

class TouchController : public BaseBehaviour {
 public:
  PROPS(TouchController, BaseBehaviour)
  enum TouchType { TouchDown, TouchUp, Touching };  // Touching: each frame while any is held, before TouchDown

  bool IsTouching() const { return isTouching_; }
  template <class T> void AddTouchListener(TouchType type, T* owner, void (T::*handler)(Vec2)) {
    handlers_[type].add(owner, handler);
  }
  template <class T> void RemoveTouchListener(TouchType type, T* owner, void (T::*handler)(Vec2)) {
    handlers_[type].remove(owner, handler);
  }
  void InvokeEvent(TouchType type);

  void created() override;
  void frame() override;

 private:
  Handlers<Vec2> handlers_[3];
  bool isTouching_ = false;
};

// Is the pointer over something of a screen, so that the field must not take the touch?
namespace PointerUtils {
bool IsPointerOverGameObject();  // also when it began there and has been dragged away
bool IsPointerOverGameObject(Vec2 screenPosition);
bool IsPointerOverGameObject(const Node& canvas, Vec2 screenPosition);  // of this screen alone
}  // namespace PointerUtils

}  // namespace Game
