/*
 * Holds the phase of the battle and announces it when it is set.
 */
#include "game/combat/field/game_state_controller.h"

namespace Game {
REGISTER(GameStateController)

void GameStateController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->GameState = this;
}
void GameStateController::SetGameState(GameStateEnum state) {
  // Stored before the dispatch, so listeners that ask CurrentState() get the new phase.
  _state = state;
  OnStateChange.dispatch(state);
}
bool GameStateController::Finish(GameStateEnum result) {
  // After a Win, a later Lose ends here.
  if (_state != GameStateEnum::Start) return false;
  SetGameState(result);
  return true;
}

}  // namespace Game
