#pragma once
// The phase of the battle. The banner sets Start, the mode's rule Win, the wall or a timer Lose, the result windows Null.
//   GameComponent().GameState->OnStateChange.add(this, &Bow::OnGameStateChanged);
#include "engine/globals/signal.h"
#include "game/combat/field/base_behaviour.h"

namespace Game {

enum class GameStateEnum : std::int32_t { Null, Tutorial, Start, Win, Lose };
inline bool isResult(GameStateEnum state) { return state == GameStateEnum::Win || state == GameStateEnum::Lose; }

class GameStateController : public BaseBehaviour {
 public:
  PROPS(GameStateController, BaseBehaviour)
  GameStateEnum CurrentState() const { return _state; }
  Signal<GameStateEnum> OnStateChange;
  // Tells every listener, also when it is the state already.
  void SetGameState(GameStateEnum state);
  // The first result of a battle is final: false, and nothing happens, when it does not run any more.
  bool Finish(GameStateEnum result);
  void created() override;

 private:
  GameStateEnum _state = GameStateEnum::Null;
};

}  // namespace Game
