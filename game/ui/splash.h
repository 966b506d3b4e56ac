#pragma once
// The first picture of every start. It leads to the menu after four seconds or at a tap.
#include "game/ui/scene_screens.h"

namespace Game {

class SplashController : public Component {
 public:
  PROPS(SplashController, Component)
  using Ids = std::vector<std::string>;
  PROP(Ids, defaultUISettings);
  void firstFrame() override;
  void frame() override;

 private:
  void leave();
};

class Splash_MainWindowController : public Window<> {
 public:
  PROPS(Splash_MainWindowController, ScreenController)
};

}  // namespace Game
