#pragma once
// The battle stands still while this window is open; the back key goes on with it.
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

class BattlePauseWindow : public Window<> {
 public:
  PROPS(BattlePauseWindow, ScreenController)
  void created() override;
  void propertiesSet() override;
  void hiding() override;
  void back() override { ButtonResume(); }
  ACTION(ButtonResume);

 protected:
  void leave();  // for the home scene
};

}  // namespace Game
