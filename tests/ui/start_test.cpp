// The first picture, what may keep it, and the testers' way back.
#include "engine/input.h"
#include "engine/runtime.h"
#include "engine/services.h"
#include "engine/texts.h"
#include "game/save/game_data.h"
#include "game/services/api_mgr.h"
#include "game/services/app_update.h"
#include "game/services/notifications.h"
#include "game/start/menu.h"
#include "game/ui/notice_popup.h"
#include "game/ui/tester.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {
using namespace Game;

// Each test runs a whole game of its own; time passes only when the test asks for frames.
struct Start : testing::Test {
  Runtime run;
  // Seconds become whole frames at 60 a second: 3 are 180 frames, 0.1 are 6. Rounding keeps a
  // product just below a whole number from losing a frame.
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
  // By now 300 frames have run since the scene was loaded, and the offered update still holds the
  // splash.
  wait(2);
  EXPECT_EQ(run.sceneName(), "splash");
  updates.OnUpdateDownloaded.dispatch();
  EXPECT_EQ(started, 1);
  EXPECT_EQ(completed, 1);
  updates.OnUpdateLeft.dispatch();
  // Six frames must do: once the update is left, the menu comes without another long wait.
  wait(0.1f);
  EXPECT_EQ(run.sceneName(), "menu");
}

TEST_F(Start, F10TakesTestersToTheCopyOfAUser) {
  run.loadScene("menu");
  wait(0.1f);
  auto gold = [] { return player().GetCurrencyValue(EnumCurrency::Gold); };
  preferences().set("UserId", "player");
  player().SetCurrency(EnumCurrency::Gold, 777, true);
  // The order matters: the id must be "player" before the save, and the 5 is set only after it. So
  // 777 can later come only from the saved copy.
  App::Api->SaveGame();
  wait(0.1f);
  player().SetCurrency(EnumCurrency::Gold, 5, true);
  preferences().set("UserId", "tester");
  run.scene().getInChildren<MenuController>()->_userID = "player";
  // Key down and key up both arrive before the next frame, so even so short a press must be
  // noticed.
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
  // Each name is followed by a space, so the expected text ends with one, too.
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
  // The clock is moved only during the pause, and one frame runs before the game goes on. Whatever
  // was planned must be gone after the return.
  auto awayFor = [&](double hours) {
    run.setPaused(true);
    setUtcNow(utcNow().plusSeconds(hours * 3600));
    run.frame();
    run.setPaused(false);
    EXPECT_TRUE(pendingNotices().empty());
  };
  // Six minutes short of 32 hours tells nothing. The next absence is counted afresh, and since
  // `told` is only added to, the equality below also shows that the notice came once.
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

// ---- Progress that could not be read, or not be opened.
std::string notice(Runtime& run) {
  // Gives the text of the notice after 90 frames, or "" when no window or another one is open.
  for (int i = 0; i < 90; i++) run.frame();
  auto* window = ScreenFrame::current()->currentWindow();
  return window && window->screenId() == "Notice_Popup" ? window->need<NoticePopupController>().message->text : "";
}
TEST(Progress, ThePlayerReadsWhatBecameOfIt) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("korvanth-start-" + std::to_string(getpid())),
           file = folder / "preferences";
  // One whole run on the same folder. It saves at the end, so the next run finds a file to read.
  auto play = [&] {
    Runtime run({.profile = folder.string()});
    run.loadScene("menu");
    std::string text = notice(run);
    player().SetCurrency(EnumCurrency::Gold, 1);
    player().Save();
    return text;
  };
  fs::remove_all(folder);
  EXPECT_EQ(play(), "") << "a new player";
  EXPECT_EQ(play(), "");
  // A file cut to 100 bytes falls back on its ".old" copy; a removed one is reported as missing;
  // cut and without the copy, the progress is lost.
  for (auto& [damage, term] :
       std::vector<std::pair<std::function<void()>, std::string>>{{[&] { fs::resize_file(file, 100); }, "progress_older"},
                                                                  {[&] { fs::remove(file); }, "progress_missing"},
                                                                  {[&] {
                                                                     fs::resize_file(file, 100);
                                                                     fs::remove(file.string() + ".old");
                                                                   },
                                                                   "progress_lost"}}) {
    damage();
    // The name of the broken file goes on after "broken-" with something the test cannot know, so
    // only the beginning of the notice is compared.
    std::string lies = term == "progress_missing" ? folder.string() : file.string() + ".broken-";
    EXPECT_EQ(play().find(translate("Notification/" + term, {{"0", lies}})), 0u) << term;
    EXPECT_EQ(play(), "") << "once";
  }
  fs::remove_all(folder);
}
TEST(Progress, AGameThatCannotBeginSaysWhyAndEnds) {
  Runtime run;
  run.state<WhyClosed>().message = "It runs already.";
  run.loadScene("closed");
  EXPECT_EQ(notice(run), "It runs already.");
  EXPECT_FALSE(run.isQuitting());
  ScreenFrame::current()->currentWindow()->node().need("Ok").need<Button>().click();
  // Called only for its 90 frames, in which the click takes effect; the text is not looked at.
  notice(run);
  EXPECT_TRUE(run.isQuitting());
  EXPECT_FALSE(GameData::HasInstance()) << "nobody's progress is touched";
}

}  // namespace
