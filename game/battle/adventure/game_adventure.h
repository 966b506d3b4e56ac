#pragma once
// A stage of the adventure: won when every monster is dead, lost when the wall falls.
#include "game/battle/game_mode_controller.h"

namespace Game {

struct GameAdventureSignal : Signal<std::string> {};  // shows the screen of that id

class GameAdventure : public GameModeController {
 public:
  PROPS(GameAdventure, GameModeController)
  PROP(Ref<Node>, _pathfinder2D);
  void created() override;
  void firstFrame() override;
  void frame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;
};

}  // namespace Game
