#include "game/start/begin_game.h"
#include "game/progression/counters.h"
#include "game/save/game_data.h"
#include "game/services/firebase_controller.h"
#include "game/services/notifications.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"

namespace Game {

void beginGame() {
  if (App::HasInstance()) return;
  App& app = App::Instantiate();
  app.beginShop = [&app] { IapController::Instance()->Init(app.node()); };
  listenForCounters(app);     // what is given while the save loads counts, too
  Dataconnector::Instance();  // loading the save reads tables
  GameData::Instance();
  FirebaseController::Instance();  // takes events from the first frame on
  LocalNotificationTimer::Instance();
}

}  // namespace Game
