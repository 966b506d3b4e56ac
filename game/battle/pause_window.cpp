#include "game/battle/pause_window.h"
#include "engine/services.h"
#include "engine/time.h"
#include "game/services/firebase_handler.h"
#include "game/ui/scene_loader.h"

namespace Game {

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
