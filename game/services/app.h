#pragma once
// The services of the program, from the menu to its end: children of this object, which start/begin_game.h makes.
//   App::IronSource->ShowRewardedAd(...)     include the service's own header, too
#include "game/core/singleton.h"

namespace Game {

class IapController;
class RateController;
class FirebaseController;
class NotificationController;
class AppsFlyerController;
class FacebookMgr;
class ApiMgr;
class GoogleMgr;
class IronSourceController;
class AdjustMgr;

class App : public Singleton<App> {
 public:
  PROPS(App, Singleton)
  static inline Ref<IapController> Iap;
  static inline Ref<RateController> Rate;
  static inline Ref<FirebaseController> Firebase;
  static inline Ref<NotificationController> Notification;
  static inline Ref<AppsFlyerController> AppsFlyer;
  static inline Ref<FacebookMgr> FB;
  static inline Ref<ApiMgr> Api;
  static inline Ref<GoogleMgr> Google;
  static inline Ref<IronSourceController> IronSource;
  static inline Ref<AdjustMgr> Adjust;

  static void introduce();   // tells the engine who we are: before the window opens, which bears the name
  static bool IsLoggedIn();  // to the social network
  void created() override;
  void firstFrame() override { Init(); }
  void Init();                      // brings the services up, the shop first
  std::function<void()> beginShop;  // given by beginGame: the shop stands above this folder
};

}  // namespace Game
