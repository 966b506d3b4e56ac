// The battle stands still while this window is open.
#include "engine/input.h"
#include "engine/services.h"
#include "engine/time.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/ui/scene_loader.h"

namespace Game {

class Adventure_PauseWindowController : public Window<> {
 public:
  PROPS(Adventure_PauseWindowController, ScreenController)
  void propertiesSet() override {
    timeScale().stop(TimeScale::Pause, true);
    openedIn_ = clock().frame;
  }
  void frame() override {
    if (input().keyDown(Key::Back) && clock().frame != openedIn_) ButtonResume();
  }
  void hiding() override { timeScale().stop(TimeScale::Pause, false); }
  ACTION(ButtonResume) {
    sound().play("button_click");
    close();
  }
  ACTION(ButtonRetry) {
    sound().play("button_click");
    payAndFight(player().AdventurePrefs->CurrentDifficulty);
  }
  ACTION(ButtonQuit) {
    FirebaseHandler::Instance()->HomeClick();
    sound().play("button_click");
    signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
  }

 private:
  std::uint64_t openedIn_ = 0;
};
REGISTER(Adventure_PauseWindowController)

}  // namespace Game
