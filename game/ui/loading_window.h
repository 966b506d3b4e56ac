#pragma once
// What keeps the player waiting: the spinner while a server is asked, and the shield while somebody signs in.
//   signal<LoadingWindowSignal>().dispatch({0});    opens it      signal<LoadingWindowSignal>().dispatch({1});    closes it
#include "game/ui/scene_screens.h"

namespace Game {

struct LoadingWindowProperties {
  int Status;  // 1 closes the window, all others open it
};
struct LoadingWindowSignal : Signal<LoadingWindowProperties> {};

class LoadingWindowController : public Window<LoadingWindowProperties> {
 public:
  PROPS(LoadingWindowController, ScreenController)
  PROP(Ref<Node>, rectProgress);
  PROP(float, rotateSpeed) = 200;
  LoadingWindowController() {
    overlay = true;
    priority = PanelPriority::Blocker;
  }
  void shown() override { node().alpha = 0; }  // comes softly: most waits are too short to be seen
  void frame() override;
};

struct PopupAcceptClick_Param {
  bool show = false;
};
struct PopupAcceptClick_Signal : Signal<PopupAcceptClick_Param> {};

class PopupAcceptClick : public Window<> {
 public:
  PROPS(PopupAcceptClick, ScreenController)
  PopupAcceptClick() {
    overlay = true;
    priority = PanelPriority::Blocker;
  }
};

}  // namespace Game
