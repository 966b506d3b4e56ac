#pragma once
// How screens and entries of lists appear. In real time, so that they also move while the game stands still.
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

class ScaleTransition : public ScreenTransition {
 public:
  PROPS(ScaleTransition, ScreenTransition)
  PROP(bool, isOutAnimation) = false;
  PROP(float, duration) = 0.5f;
  PROP(Ease, ease) = Ease::Linear;
  PROP(bool, doFade) = false;
  void Animate(Node& target, std::function<void()> callWhenFinished);
  void play(bool in, std::function<void()> done) override;
  void stop() override;
};

class ListItemTransition : public Component {
 public:
  PROPS(ListItemTransition, Component)
  PROP(float, duration) = 0.5f;
  PROP(Ease, ease) = Ease::Linear;
  PROP(bool, doFade) = false;
  void Animate(float delay, std::function<void()> callWhenFinished = nullptr);
};

}  // namespace Game
