/*
 * Brings up the App singleton once, and right after it the tables and the saved game; later calls
 * of Begin do nothing.
 */
#include "game/core/app.h"
#include "engine/services.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"

namespace Game {

REGISTER(App)

void App::created() {
  Singleton::created();
  platform().version = "1.0.0";
  platform().identifier = "com.korvanth.game";
}

void App::Begin() {
  if (HasInstance()) return;
  Instantiate();
  Dataconnector::Instance();  // loading the save reads tables
  GameData::Instance();
}

}  // namespace Game
