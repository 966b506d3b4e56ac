// The first picture, what may keep it, and the testers' way back.
#include "engine/input.h"
#include "engine/runtime.h"
#include "engine/services.h"
#include "game/save/game_data.h"
#include "game/services/app_update.h"
#include "game/tools/tester.h"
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

TEST_F(Start, F10TakesTestersBackToTheKeptProfile) {
  run.loadScene("menu");
  wait(0.1f);
  auto gold = [] { return GameData::Instance()->GetCurrencyValue(EnumCurrency::Gold); };
  GameData::Instance()->SetCurrency(EnumCurrency::Gold, 777, true);
  GameData::Instance()->Save();
  preferences().set("Backup", preferences().text("Save-1"));
  GameData::Instance()->SetCurrency(EnumCurrency::Gold, 5, true);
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
}

}  // namespace
