#pragma once
// The title picture. The first tap leads into the game.
#include "game/ui/scene_screens.h"

namespace Game {

std::string_view firstScene();  // where this player goes on

class MenuController : public Component {
 public:
  PROPS(MenuController, Component)
  using Ids = std::vector<std::string>;
  PROP(bool, _isEnableLogger) = true;
  PROP(Ids, defaultUISettings);
  PROP(std::string, _userID);  // whose copy on the server testers take with F10; empty: their own
  void firstFrame() override;
  void frame() override;

 private:
  void fetchCopy();
  Ref<ScreenFrame> _uiFrame;
};

class Menu_MainPanelController : public Panel<> {
 public:
  PROPS(Menu_MainPanelController, ScreenController)
  PROP(Ref<Text>, _tmpVersion);
  ACTION(ButtonSetting);
  ACTION(ButtonTapToContinue);
  void firstFrame() override;

 private:
  bool isTapToStart = false;
};

}  // namespace Game
