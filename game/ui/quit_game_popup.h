#pragma once
// The last question before the game ends.
#include "game/ui/scene_screens.h"

namespace Game {

struct QuitGamePopupSignal : Signal<> {};
void askToQuit();  // once everything is saved; else it tells what would be lost

class QuitGamePopupController : public Popup<> {
 public:
  PROPS(QuitGamePopupController, ScreenController)
  ACTION(OnBtnYes);
  ACTION(OnBtnNo) { close(); }
};

}  // namespace Game
