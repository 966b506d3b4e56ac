#pragma once
// Dims the battlefield while a great skill plays; the heroes stand before it.
//   signal<ScreenDarkenSignal>().dispatch({.isShow = 1});      and {} when it is over
#include "engine/ui/screens.h"
#include "game/combat/field/game_state_controller.h"

namespace Game {

struct ScreenDarkenProperties {
  int isShow = 0;       // not 0: darken
  bool isRova = false;  // her own picture shows, too
};
struct ScreenDarkenSignal : Signal<ScreenDarkenProperties> {};

// The picture that belongs to Rova's skill, on the same screen.
class UIRovaSkillEffect : public Component {
 public:
  PROPS(UIRovaSkillEffect, Component)
  PROP(Ref<Node>, bg);
  PROP(Ref<Node>, animLeft);
  PROP(Ref<Node>, animRight);
  void Show(bool isRova) { set(isRova); }
  void Hide(bool isRova) {
    if (isRova) set(false);
  }

 private:
  void set(bool on) {
    for (auto& part : {bg, animLeft, animRight}) part->setActive(on);
  }
};

class Screen_Darken_Window : public Window<> {
 public:
  PROPS(Screen_Darken_Window, ScreenController)
  PROP(Ref<Image>, _imgDark);
  PROP(Ref<UIRovaSkillEffect>, uIRovaSkillEffect);
  PROP(Color, _fromColor) = { 0, 0, 0, 0 };
  PROP(Color, _toColor) = { 0, 0, 0, 0.6f };
  Screen_Darken_Window() { overlay = true; }
  static bool isOver(Vec2 at);  // a touch there is for the dark field, and for no button
  void firstFrame() override;

 private:
  void OnScreenDarken(ScreenDarkenProperties p);
  void fade(float from, float to, float seconds);
  TweenHandle _tweener;
};

}  // namespace Game
