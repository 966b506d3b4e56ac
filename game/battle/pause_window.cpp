/*
 * Stops game time under the Pause key when the window gets its properties and releases the same
 * key when it hides, so closing must pass through hiding or the battle stays frozen.
 */
#include "game/battle/pause_window.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "game/battle/game_mode_controller.h"
#include "game/combat/field/game_state_controller.h"
#include "game/services/firebase_handler.h"
#include "game/ui/scene_loader.h"

namespace Game {

void BattlePauseWindow::created() {  // the last blow may fall in the moment of the tap
  if (auto* battle = runningBattle())
    battle->GameState->OnStateChange.add(this, [this](GameStateEnum state) {
      // Added once at creation, the listener also hears results while the window is hidden, hence
      // the check.
      if (isResult(state) && isVisible()) close();
    });
}
void BattlePauseWindow::propertiesSet() { timeScale().stop(TimeScale::Pause, true); }
void BattlePauseWindow::hiding() { timeScale().stop(TimeScale::Pause, false); }
void BattlePauseWindow::ButtonResume() {
  sound().play("button_click");
  close();
}
void BattlePauseWindow::leave() {
  FirebaseHandler::Instance()->HomeClick();
  sound().play("button_click");
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}

}  // namespace Game
