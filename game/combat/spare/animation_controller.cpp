/*
 * Finds its figure once, when created, and passes commands on to it. Play() leaves a running
 * animation alone and hands the rest to ForcePlay(), which starts a routine when a callback is to
 * hear of the end.
 */
#include "game/combat/spare/animation_controller.h"
#include "engine/tree/routine.h"

namespace Game {
REGISTER(AnimationController)
REGISTER(GUIAnimationController)

void AnimationController::created() {
  BaseBehaviour::created();
  figure_ = Ref<Figure>::lasting(node().getInChildren<Figure>());
}
void AnimationController::SetFlipY(float scaleY) {
  // Only the sign is taken: a scale of 2 with scaleY -0.5 becomes -2.
  if (figure_) figure_->node().scale.y = std::copysign(figure_->node().scale.y, scaleY);
}
void AnimationController::Play(std::string_view name, bool loop, std::function<void()> onAnimationComplete,
                               float timeScale) {
  if (!figure_ || (figure_->current() && figure_->current()->name == name)) return;
  ForcePlay(name, loop, std::move(onAnimationComplete), timeScale);
}
void AnimationController::ForcePlay(std::string_view name, bool loop, std::function<void()> onAnimationComplete,
                                    float timeScale) {
  if (!figure_) return;
  figure_->restart(name, loop);
  figure_->speed = timeScale;
  // On an inactive object no routine starts, and the callback is dropped.
  if (onAnimationComplete && node().active()) start(watch(std::move(onAnimationComplete)));
}
Routine AnimationController::watch(std::function<void()> onComplete) {
  co_await Seconds(0.01f);
  while (!IsCurrentAnimationComplete()) co_await NextFrame();
  // Also reached when the figure is gone, since that counts as complete.
  onComplete();
}

}  // namespace Game
