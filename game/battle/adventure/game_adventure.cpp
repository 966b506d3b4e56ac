/*
 * Runs an adventure stage from its map to its result. The map is built on creation, the heroes
 * come on the first frame, and frame() watches for the last death. State changes then begin the
 * fight or open the window of the result.
 */
#include "game/battle/adventure/game_adventure.h"
#include "engine/platform/sound.h"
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
  if (!isResult(state)) return;
  landCoins();  // the loot holds them all
  UIFrame().showScreen(state == GameStateEnum::Win ? ScreenIds::ADVENTURE_VICTORY_WINDOW : ScreenIds::ADVENTURE_LOSE_WINDOW);
}

}  // namespace Game
