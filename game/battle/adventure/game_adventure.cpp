#include "game/battle/adventure/game_adventure.h"
#include "engine/services.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/map_controller.h"

namespace Game {
REGISTER(GameAdventure)
HANDLES(GameAdventureSignal, inAdventure, [](ScreenFrame& screens, const std::string& id) { screens.showScreen(id); })

void GameAdventure::created() {
  GameModeController::created();
  Gameplay->CreateMap();
  sound().music("bgm_gameplay", 0.5f);
}
void GameAdventure::firstFrame() {
  GameModeController::firstFrame();
  signal<MapSignal>().add(this, [this] {
    _pathfinder2D->setActive(true);
    Gameplay->CreateHeroes();
  });
}
void GameAdventure::frame() {
  if (!allMonstersDied()) return;
  sound().stopMusic();
  GameState->Finish(GameStateEnum::Win);
}
void GameAdventure::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) beginFight();
  if (state == GameStateEnum::Win) UIFrame().showScreen(ScreenIds::ADVENTURE_VICTORY_WINDOW);
  if (state == GameStateEnum::Lose) UIFrame().showScreen(ScreenIds::ADVENTURE_LOSE_WINDOW);
}

}  // namespace Game
