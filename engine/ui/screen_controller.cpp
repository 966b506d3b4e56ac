/*
 * Opens and closes a screen, calling its hooks and playing its transition in between. appear() and
 * hide() each take a new number from `step_`, and both ways end in finish(), which ignores a call
 * whose number is out of date. `visible_` tells what is wanted, while `inTransition_` tells that
 * the way there is not over.
 */
#include "engine/globals/time.h"
#include "engine/ui/screens.h"

namespace engine {

// Any hook may close, reopen or destroy the screen: `step_` tells whether what follows is still wanted.
void ScreenController::appear() {
  // No new step is taken here, so the end of a transition that is still running counts as before.
  if (visible_) {  // a new record; how it came goes on
    node().setActive(true);
    contained(id_.empty() ? node().name : id_, [this] { propertiesSet(); });
    return;
  }
  Ref<ScreenController> self = this;
  bool leaves = inTransition_;
  auto step = ++step_;
  if (auto* transition = leaves ? get<ScreenTransition>() : nullptr) transition->stop();
  if (leaves) {  // reopened before it was gone
    setInTransition(false);
    node().setActive(false);
    if (!self || step != step_) return;
  }
  visible_ = true;
  heardFrom_ = clock().unscaledNow + deafFor;
  node().setActive(true);
  if (!self || step != step_) return;
  contained(id_.empty() ? node().name : id_, [this] { propertiesSet(); });
  if (!self || step != step_) return;
  contained(node().name, [this] { shown(); });
  if (!self || step != step_) return;
  setInTransition(true);
  if (auto* transition = get<ScreenTransition>())
    transition->play(true, [self, step] {
      if (self) self->finish(true, step);
    });
  else finishLater(true);
}

void ScreenController::show(std::shared_ptr<ScreenProperties> record) {
  if (record) record_ = std::move(record);
  appear();
}

void ScreenController::hide(bool animated) {
  // A screen that is already closing can still be hidden without animation, which cuts its
  // transition short.
  if (!visible_ && !(inTransition_ && !animated)) return;
  Ref<ScreenController> self = this;
  auto step = ++step_;
  // Cleared before the hook runs, so hiding() is called once for each opening.
  if (std::exchange(visible_, false)) {
    contained(node().name, [this] { hiding(); });
    if (!self || step != step_) return;
  }
  auto* transition = get<ScreenTransition>();
  if (transition && animated && node().active()) {
    setInTransition(true);
    transition->play(false, [self, step] {
      if (self) self->finish(false, step);
    });
    return;
  }
  if (transition) transition->stop();
  finish(false, step);
}

void ScreenController::hasNews() {
  // Marks each box on the way up, stopping before the canvas.
  for (Node* n = &node(); n && n->box() && !n->box()->canvas; n = n->parent()) n->box()->news = clock().unscaledNow;
}
void ScreenController::setInTransition(bool on) {
  inTransition_ = on;
  if (!node().box()) return;
  node().box()->blocked = on;
  if (on) node().box()->news = clock().unscaledNow;
}
void ScreenController::finish(bool in, std::uint32_t step) {
  if (step != step_ || isDying()) return;
  // A transition may end before the screen is to listen. The end is then put off frame by frame,
  // and the box stays blocked until that time.
  if (in && clock().unscaledNow < heardFrom_) return finishLater(in);
  setInTransition(false);
  if (in) contained(node().name, [this] { transitionFinished(); });
  else node().setActive(false);
}
// Never inside the opening call: the first frame comes before it.
void ScreenController::finishLater(bool in) { startRoutine(finishNextFrame(this, in, step_)); }
// The Ref and the step are kept across the wait, since the screen may be destroyed or closed
// before the next frame.
Routine ScreenController::finishNextFrame(Ref<ScreenController> screen, bool in, std::uint32_t step) {
  co_await NextFrame();
  if (screen) screen->finish(in, step);
}

void ScreenController::requestClose() {
  if (frame_) frame_->close(*this);
  else hide();
}

}  // namespace engine
