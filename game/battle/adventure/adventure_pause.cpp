/*
 * Extends the battle's pause window with two buttons: retry pays the energy for the current
 * difficulty and starts its stage anew, quit calls the inherited leave().
 */
#include "engine/platform/sound.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/pause_window.h"
#include "game/save/game_data.h"

namespace Game {

class Adventure_PauseWindowController : public BattlePauseWindow {
 public:
  PROPS(Adventure_PauseWindowController, BattlePauseWindow)
  ACTION(ButtonRetry) {
    sound().play("button_click");
    payAndFight(player().AdventurePrefs->CurrentDifficulty);
  }
  ACTION(ButtonQuit) { leave(); }
};
REGISTER(Adventure_PauseWindowController)

}  // namespace Game
