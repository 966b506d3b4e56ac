/*
 * Gives the program its name and version and starts its services. created sets the identity; on
 * the first frame Init brings the services up one after another, after the shop if beginShop was
 * given.
 */
#include "game/services/app.h"
#include "engine/platform/platform.h"
#include "game/services/ads.h"
#include "game/services/api_mgr.h"
#include "game/services/attribution.h"
#include "game/services/firebase_controller.h"
#include "game/services/notifications.h"
#include "game/services/rate.h"
#include "game/services/sign_in.h"

namespace Game {

REGISTER(App)

void App::introduce() {
  platform().version = "1.0.0";
  platform().identifier = "com.korvanth.game";
  platform().name = "Korvanth";
}
void App::created() {
  Singleton::created();
  introduce();
}

void App::Init() {
  if (beginShop) beginShop();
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
// While `FB` refers to nothing, the answer is false.
bool App::IsLoggedIn() { return FB && FB->IsLoggedIn(); }

}  // namespace Game
