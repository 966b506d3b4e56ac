#include "game/ui/quit_game_popup.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"

namespace Game {

REGISTER(QuitGamePopupController)
OPENS(QuitGamePopupSignal, ScreenIds::QUIT_GAME_POPUP, inHome)

void QuitGamePopupController::OnBtnYes() {
  player().Save();
  Runtime::current().quit();
}

}  // namespace Game
