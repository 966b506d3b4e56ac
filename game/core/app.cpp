#include "game/core/app.h"
#include "engine/services.h"
#include "game/tables/dataconnector.h"

namespace Game {

REGISTER(App)

void App::Begin() {
  if (HasInstance()) return;
  Instantiate();
  Dataconnector::Instance();
}

void App::Save() { preferences().flush(); }

}  // namespace Game
