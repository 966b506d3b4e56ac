#pragma once
// What lives from the menu to the end of the program: this object, what `Begin` makes with it, and the services below it.
// It is written in start/app.cpp, above all that it brings up.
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
  // Set from App's first frame on.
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

  // Makes everything that outlives scenes, in the order in which it needs each other. Later calls do nothing.
  static void Begin();
  static bool IsLoggedIn();  // to the social network
  void created() override;
  void firstFrame() override { Init(); }
  void Init();  // brings the services up
};

}  // namespace Game
