#pragma once
// Plays the animations of the first figure on its object or below, and tells when one has ended.
//   controller.Play("open", false, [this] { showGift(); });
#include "engine/figures/figure.h"
#include "game/combat/field/base_behaviour.h"

namespace Game {

class AnimationController : public BaseBehaviour {
 public:
  PROPS(AnimationController, BaseBehaviour)
  // Nothing at all happens, not even to speed and callback, while that animation is the current one.
  void Play(std::string_view name, bool loop, std::function<void()> onAnimationComplete = nullptr, float timeScale = 1);
  void ForcePlay(std::string_view name, bool loop, std::function<void()> onAnimationComplete = nullptr, float timeScale = 1);
  bool IsCurrentAnimationComplete() const { return !figure_ || figure_->isComplete(); }  // a loop: after its first round
  float TimeScale() const { return figure_ ? figure_->speed : 1; }
  void SetTimeScale(float speed) {
    if (figure_) figure_->speed = speed;
  }
  void SetFlipX(float scaleX) {
    if (figure_) figure_->flip = scaleX < 0;
  }
  void SetFlipY(float scaleY);
  float GetAnimationDuration(std::string_view name) const { return figure_ ? figure_->length(name) : 0; }
  Figure* figure() const { return figure_; }  // for its signals, skins and bones
  bool Initialized() const { return bool(figure_); }
  bool Lock = false;  // for its users

  void created() override;

 private:
  Routine watch(std::function<void()> onComplete);
  Ref<Figure> figure_;
};

class GUIAnimationController : public AnimationController {  // the same on a screen
 public:
  PROPS(GUIAnimationController, AnimationController)
};

}  // namespace Game
