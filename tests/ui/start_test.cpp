// The first picture, what may keep it, and the testers' way back.
#include "engine/input.h"
#include "engine/runtime.h"
#include "engine/services.h"
#include "game/save/game_data.h"
#include "game/services/api_mgr.h"
#include "game/services/app_update.h"
#include "game/services/notifications.h"
#include "game/core/tester.h"
#include "game/ui/menu.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;

struct Start : testing::Test {
  Runtime run;
  void wait(float seconds) {
    for (int i = int(std::lround(seconds * 60)); i > 0; i--) run.frame();
  }
};

TEST_F(Start, AnUpdateKeepsThePictureUntilItIsDeclined) {
  auto& updates = AndroidUpdateManager::Instance();
  int started = 0, completed = 0;
  updates.StartUpdate = [&] { ++started; };
  updates.CompleteUpdate = [&] { ++completed; };
  run.loadScene("splash");
  wait(3);
  updates.OnUpdateAvailable.dispatch();
  wait(2);
  EXPECT_EQ(run.sceneName(), "splash");
  updates.OnUpdateDownloaded.dispatch();
  EXPECT_EQ(started, 1);
  EXPECT_EQ(completed, 1);
  updates.OnUpdateLeft.dispatch();
  wait(0.1f);
  EXPECT_EQ(run.sceneName(), "menu");
}

TEST_F(Start, F10TakesTestersToTheCopyOfAUser) {
  run.loadScene("menu");
  wait(0.1f);
  auto gold = [] { return GameData::Instance()->GetCurrencyValue(EnumCurrency::Gold); };
  preferences().set("UserId", "player");
  GameData::Instance()->SetCurrency(EnumCurrency::Gold, 777, true);
  App::Api->SaveGame();
  wait(0.1f);
  GameData::Instance()->SetCurrency(EnumCurrency::Gold, 5, true);
  preferences().set("UserId", "tester");
  run.scene().getInChildren<MenuController>()->_userID = "player";
  auto press = [&] {
    input().key(Key::F10, true);
    input().key(Key::F10, false);
    wait(0.1f);
  };
  press();
  EXPECT_EQ(gold(), 5) << "players have no such key";
  Tester::Instantiate();
  press();
  EXPECT_EQ(gold(), 777);
  EXPECT_EQ(preferences().text("UserId"), "player");
}

TEST_F(Start, TheServicesLiveBelowTheAppInTheirOrder) {
  run.loadScene("menu");
  wait(0.1f);
  std::string order;
  App::Instance()->node().eachChild([&](Node& child) { order += child.name + " "; });
  EXPECT_EQ(order,
            "IapController RateController FirebaseController NotificationController AppsFlyerController FacebookMgr ApiMgr "
            "GoogleMgr IronSourceController AdjustMgr ");
  run.loadScene("levelmap");
  wait(0.2f);
  EXPECT_EQ(&App::Api->node(), &ApiMgr::Instance()->node());
  EXPECT_FALSE(App::IsLoggedIn());
}

TEST_F(Start, WhoStaysAwayIsRemindedOnce) {
  run.loadScene("menu");
  wait(0.1f);
  std::string told;
  platform().notify = [&](const std::string& title, const std::string& message) { told += title + ": " + message; };
  auto awayFor = [&](double hours) {
    run.setPaused(true);
    setUtcNow(utcNow().plusSeconds(hours * 3600));
    run.frame();
    run.setPaused(false);
    EXPECT_TRUE(pendingNotices().empty());
  };
  awayFor(31.9);
  EXPECT_EQ(told, "");
  awayFor(32);
  EXPECT_EQ(told, "Korvanth: Collect your daily login reward.");
  App::Notification->ScheduleLocalNotificationRepeat(3600);
  for (int days = 0; days < 3; days++) {
    told.clear();
    setUtcNow(utcNow().plusSeconds(86'400));
    wait(0.1f);
    EXPECT_NE(told, "");
  }
}

}  // namespace
