/*
 * Creates the App and the services around it in two separate steps. Begin makes the App, then the
 * tables and the save, and does nothing if an App exists already. Init hands the App's node to ten
 * services and is not called by Begin.
 */
#include "game/services/app.h"
#include "engine/services.h"
#include "game/progression/counters.h"
#include "game/save/game_data.h"
#include "game/services/ads.h"
#include "game/services/api_mgr.h"
#include "game/services/attribution.h"
#include "game/services/firebase_controller.h"
#include "game/services/notifications.h"
#include "game/services/rate.h"
#include "game/services/sign_in.h"
#include "game/shop/iap_controller.h"
#include "game/tables/dataconnector.h"

namespace Game {

REGISTER(App)

void App::created() {
  Singleton::created();
  platform().version = "1.0.0";
  platform().identifier = "com.korvanth.game";
  platform().name = "Korvanth";
}

void App::Begin() {
  if (HasInstance()) return;
  listenForCounters(Instantiate());  // what is given while the save loads counts, too
  Dataconnector::Instance();         // loading the save reads tables
  GameData::Instance();
  FirebaseController::Instance();  // takes events from the first frame on
  LocalNotificationTimer::Instance();
}

void App::Init() {
  // Making a service and calling its Init are different things: Begin makes the
  // FirebaseController, for one, but its node arrives only here.
  IapController::Instance()->Init(node());
  RateController::Instance()->Init(node());
  FirebaseController::Instance()->Init(node());
  NotificationController::Instance()->Init(node());
  AppsFlyerController::Instance()->Init(node());
  FacebookMgr::Instance()->Init(node());
  ApiMgr::Instance()->Init(node());
  GoogleMgr::Instance()->Init(node());
  IronSourceController::Instance()->Init(node());
  AdjustMgr::Instance()->Init(node());
}
// FB may be null, which counts as not logged in.
bool App::IsLoggedIn() { return FB && FB->IsLoggedIn(); }

}  // namespace Game
