#include "game/battle/adventure/game_adventure.h"
#include "engine/services.h"
#include "game/battle/gameplay_controller.h"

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
  heroesComeTo(_pathfinder2D);
}
void GameAdventure::frame() {
  if (allMonstersDied()) win();
}
void GameAdventure::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) beginFight();
  if (state == GameStateEnum::Win) UIFrame().showScreen(ScreenIds::ADVENTURE_VICTORY_WINDOW);
  if (state != GameStateEnum::Lose) return;
  landCoins();  // or a first coin that is still in the air would be missing from the loot
  UIFrame().showScreen(ScreenIds::ADVENTURE_LOSE_WINDOW);
}

}  // namespace Game
