#include "engine/globals/time.h"
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

// What only the screen in front has: its ribbon and the way out. It fades while a window lies above; on a panel, while there
// is any window.
class FrontOnly : public Component {
 public:
  PROPS(FrontOnly, Component)
  void enabled() override {
    screen_ = node().getInParents<ScreenController>();
    while (screen_ && !screen_->screenFrame() && screen_->node().parent())  // a page of a screen
      screen_ = screen_->node().parent()->getInParents<ScreenController>();
    node().alpha = 1;
  }
  void frame() override {
    if (!screen_ || !screen_->isVisible()) return;  // a window that leaves does so as it was
    auto* front = screen_->screenFrame()->currentWindow();
    bool isInFront = front == (screen_->isWindow() ? screen_.get() : nullptr);
    node().alpha = std::clamp(node().alpha + clock().unscaledDelta * (isInFront ? 6.f : -6.f), 0.f, 1.f);
  }

 private:
  Ref<ScreenController> screen_;
};
REGISTER(FrontOnly)

}  // namespace Game
