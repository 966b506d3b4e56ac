#pragma once
// The first picture of every start. It leads to the menu after four seconds or at a tap; an update keeps it until that has
// ended.
#include "game/ui/scene_screens.h"

namespace Game {

class SplashController : public Component {
 public:
  PROPS(SplashController, Component)
  using Ids = std::vector<std::string>;
  PROP(Ids, defaultUISettings);
  void created() override;
  void firstFrame() override;
  void frame() override;

 private:
  void leave();
  bool _isUpdateAvailable = false, isTimeUp_ = false;
};

class Splash_MainWindowController : public Window<> {
 public:
  PROPS(Splash_MainWindowController, ScreenController)
};

}  // namespace Game
