#pragma once
// The button of all screens: it bounces under the finger and clicks.
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class MyButton : public Button {
 public:
  PROPS(MyButton, Button)
  PROP(bool, isScale) = true;
  PROP(bool, repeats) = false;                 // while it is held, it clicks again and again
  PROP(bool, whilePaid) = false;               // but ends when a click costs no gold
  void OnSetButtonColor(bool isInteractable);  // and whether it can be used

  void created() override;
  void entered() override;
  void left() override;
  void pressed(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  void disabled() override;

 private:
  void scaleBy(float share, float seconds);
  void clickAgain();
  Vec2 vec3Default{1, 1};
  Ref<Picture> hover;  // the child of that name, if there is one
  TweenHandle scaling_;
  JobHandle repeating_;
  bool isSmall_ = false;      // under a finger
  bool hasRepeated_ = false;  // then the end of the touch is no click
};

// Bounces by itself, in game time; for parts of screens that are no buttons.
class ButtonScale : public TouchTarget {
 public:
  PROPS(ButtonScale, TouchTarget)
  PROP(bool, _interactable) = true;
  PROP(float, zoomScale) = 1;
  PROP(float, duration) = 0.1f;
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool on) { _interactable = on; }
  void Down();
  void Up();
  void created() override { _originalScale = node().scale.x; }
  void pressed(const TouchEvent&) override {
    if (_interactable) Down();
  }
  void released(const TouchEvent&, bool) override {
    if (_interactable) Up();
  }

 private:
  void zoom(TweenHandle& running, float to, Ease ease);
  bool isDown = false;
  float _originalScale = 1;
  TweenHandle _tweenUp, _tweenBack;
};

}  // namespace Game
