#pragma once
// The last question before the game ends.
#include "game/ui/scene_screens.h"

namespace Game {

struct QuitGamePopupSignal : Signal<> {};

class QuitGamePopupController : public Popup<> {
 public:
  PROPS(QuitGamePopupController, ScreenController)
  ACTION(OnBtnYes);
  ACTION(OnBtnNo) { close(); }
};

}  // namespace Game
