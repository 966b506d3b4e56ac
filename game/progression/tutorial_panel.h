#pragma once
// Shows a step of the tutorial: a hand and a light on what is meant, a bubble, or somebody who talks. All else is dark and
// takes no touches. The controller decides what is shown and when.
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

struct TutorialPanelProperties {
  std::string type;     // one of ScriptTutorial::Type
  Ref<Node> position;   // where a bubble points
  Ref<Node> target;     // what is lit, and touched; may be none
  std::string message;  // a term
};
struct TutorialPanelSignal : Signal<TutorialPanelProperties> {};

// Hears the touches of the control that a step points at, after the control itself.
class TutorialTouch : public TouchTarget {
 public:
  PROPS(TutorialTouch, TouchTarget)
  std::function<void()> tapped;
  void released(const TouchEvent&, bool inside) override {
    if (auto tell = tapped; tell && inside) tell();
  }
};

// ---- The parts of the panel, one for each way to show a step.
struct TutorialPart {
  Ref<Node> target;
  std::string message;  // translated
};
class TutorialClickerPanelController : public Panel<> {  // a tap anywhere
 public:
  PROPS(TutorialClickerPanelController, ScreenController)
};
// The hand stays on its target, wherever that moves. Who asked for the step says when it is done.
class TutorialPointerPanel : public Panel<TutorialPart> {
 public:
  PROPS(TutorialPointerPanel, ScreenController)
  PROP(Ref<Node>, _hand);
  void propertiesSet() override;
  void lateFrame() override;
  void hiding() override;

 protected:
  virtual Vec2 lead() const { return {}; }  // where the hand is on its way, from the target
};
class TutorialHandPanelController : public TutorialPointerPanel {  // a tap on the target is enough
 public:
  PROPS(TutorialHandPanelController, TutorialPointerPanel)
  void propertiesSet() override;
  void hiding() override;

 private:
  Ref<TutorialTouch> touch_;
};
class TutorialPointerDownPanelController : public TutorialPointerPanel {
 public:
  PROPS(TutorialPointerDownPanelController, TutorialPointerPanel)
};
class TutorialPointerUpPanelController : public TutorialPointerPanel {
 public:
  PROPS(TutorialPointerUpPanelController, TutorialPointerPanel)
};
class TutorialPointerDragPanelController : public TutorialPointerPanel {
 public:
  PROPS(TutorialPointerDragPanelController, TutorialPointerPanel)
  PROP(Ref<Text>, _tmp);
  void propertiesSet() override;
  void lateFrame() override;

 protected:
  Vec2 lead() const override;
};
class TutorialBubblePanelController : public Panel<TutorialPart> {
 public:
  PROPS(TutorialBubblePanelController, ScreenController)
  PROP(Ref<Text>, _tmp);
  PROP(Ref<Node>, _bubble);
  void propertiesSet() override;
  void lateFrame() override;
};
class TutorialNoticePanelController : public Panel<TutorialPart> {  // she comes in, then speaks
 public:
  PROPS(TutorialNoticePanelController, ScreenController)
  PROP(Ref<Text>, _tmp);
  PROP(Ref<Node>, _kana);
  void propertiesSet() override;
  void hiding() override { Kill(true); }
  bool IsPlaying() const { return speech_.isPlaying(); }
  void Kill(bool complete) { speech_.kill(complete); }

 private:
  TweenHandle speech_;
};

class TutorialPanelController : public Panel<TutorialPanelProperties> {
 public:
  PROPS(TutorialPanelController, ScreenController)
  PROP(Ref<TutorialClickerPanelController>, _clickPanel);
  PROP(Ref<TutorialBubblePanelController>, _panelBubble);
  PROP(Ref<TutorialNoticePanelController>, _panelNotice);
  PROP(Ref<TutorialHandPanelController>, _panelHand);
  PROP(Ref<TutorialPointerDownPanelController>, _panelPointerDown);
  PROP(Ref<TutorialPointerUpPanelController>, _panelPointerUp);
  PROP(Ref<TutorialPointerDragPanelController>, _panelPointerDrag);
  ACTION(OnClick);  // anywhere: what is still being said stands at once, else the step is done
  TutorialPanelController() {
    priority = PanelPriority::Tutorial;
    deafFor = 0.5f;  // it comes while somebody shoots or taps on
  }
  void propertiesSet() override;
  void hiding() override;

 private:
  void light(const Ref<Node>& target);
  Ref<Node> lit_;
};

}  // namespace Game
