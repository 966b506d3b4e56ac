/*
 * Saves before asking: a successful save leads to the plain question, a failed one to a confirm
 * popup whose first button still quits.
 */
#include "game/ui/quit_game_popup.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include "game/ui/confirm_popup.h"

namespace Game {

REGISTER(QuitGamePopupController)
OPENS(QuitGamePopupSignal, ScreenIds::QUIT_GAME_POPUP, inHome)

void askToQuit() {
  if (player().Save()) return signal<QuitGamePopupSignal>().dispatch();
  signal<ConfirmPopupSignal>().dispatch(
      {saveFailedText(), translate("Button/btn_quit"), translate("Button/btn_resume"), [] { Runtime::current().quit(); }});
}
void QuitGamePopupController::OnBtnYes() {
  // The save in askToQuit() came before this popup opened, so the game is saved once more.
  player().Save();
  Runtime::current().quit();
}

}  // namespace Game
