// From the first picture to the first battle: what may keep it, the title's settings, and the testers' way back.
#include "engine/platform/input.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include "game/services/api_mgr.h"
#include "game/services/app_update.h"
#include "game/services/notifications.h"
#include "game/services/web_server.h"
#include "game/start/language_popup.h"
#include "game/start/menu.h"
#include "game/start/setting_popup.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/notice_popup.h"
#include "game/ui/quit_game_popup.h"
#include "game/ui/scene_loader.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {
using namespace Game;

// Runs the game from the splash picture to the first scenes in a Runtime of its own, frame by
// frame, and looks at the scene, the top window, the toast and the sounds. What would leave the
// game, such as web pages, notices and updates, is replaced by small functions that record the
// call. The tests of progress below do without the fixture: they start and end whole Runtimes on
// one folder, because what they check is what the next start finds there.
struct Start : testing::Test {
  Runtime run;
  void wait(float seconds) {
    // Sixty frames make a second, so 3.7 seconds are 222 frames. Rounding keeps a small float
    // error from losing one.
    for (int i = int(std::lround(seconds * 60)); i > 0; i--) run.frame();
  }
  void go(const char* scene) {
    run.loadScene(scene);
    wait(0.1f);
  }
  ScreenFrame& screens() { return *ScreenFrame::current(); }
  std::string window() { return screens().currentWindow() ? screens().currentWindow()->screenId() : ""; }
  template <class T> T& screen(std::string_view id) { return dynamic_cast<T&>(*screens().screen(id)); }
  // A closed panel counts as no toast, so a message from earlier is not mistaken for a new one.
  std::string toast() {
    return screens().isPanelOpen("Toast_Panel") ? screen<ToastPanelController>("Toast_Panel").message->text : "";
  }
};

TEST_F(Start, SplashLeadsToTheMenuAndTheFirstTapOn) {
  go("splash");
  EXPECT_TRUE(window().starts_with("Splash"));
  wait(3.7f);
  EXPECT_EQ(run.sceneName(), "splash");
  // With the 0.1 seconds from go(), the splash is still there after 3.8 seconds and must be gone
  // after 4.2.
  wait(0.4f);
  EXPECT_EQ(run.sceneName(), "menu");
  EXPECT_TRUE(screens().isPanelOpen("Menu_Main"));
  EXPECT_EQ(sound().currentMusic(), "bgm_menu");

  go("splash");
  input().press(0, {640, 360});
  wait(0.1f);
  EXPECT_EQ(run.sceneName(), "menu");  // a tap ends it
  // The finger that ended the splash is lifted over the menu. That release must not count as the
  // tap that starts the game.
  input().release(0, {640, 360});
  wait(0.5f);
  EXPECT_EQ(run.sceneName(), "menu");
  for (int i = 0; i < 2; i++) {  // also where the ribbon says so
    input().press(0, {640, 660});
    wait(0.05f);
    input().release(0, {640, 660});
    wait(0.05f);
  }
  wait(0.6f);
  EXPECT_EQ(run.sceneName(), "tutorial");  // where a new player begins
  auto clicks = sound().played();
  EXPECT_EQ(std::count(clicks.begin(), clicks.end(), "button_click"), 1);  // the second tap met the loading picture
}

TEST_F(Start, SettingsKeepTheirWord) {
  go("menu");
  signal<SettingPopupSignal>().dispatch();
  auto& settings = screen<SettingPopupController>("Setting_Popup");
  settings.ButtonMusic();
  EXPECT_TRUE(settings._muteMusic->activeSelf());
  EXPECT_FALSE(settings._muteSound->activeSelf());
  EXPECT_EQ(preferences().integer("SM_MusicMute"), 1);
  settings.ButtonSound();
  EXPECT_TRUE(settings._muteSound->activeSelf());

  // Six presses stay silent and the seventh turns the logger on.
  for (int i = 1; i <= 6; i++) settings.OnClickLogger();
  EXPECT_EQ(toast(), "");
  settings.OnClickLogger();
  EXPECT_EQ(toast(), "Logger On");
  // Long enough for the toast to go, so the empty text after the eighth press means that no new
  // one came.
  wait(3);
  settings.OnClickLogger();
  EXPECT_EQ(toast(), "");

  std::vector<std::string> opened;
  platform().openAddress = [&](const std::string& address) { opened.push_back(address); };
  settings.ButtonFanpage();
  EXPECT_EQ(opened, (std::vector<std::string>{serverSettings().fanPage}));
  // With no address the button must open nothing, so the list keeps its single entry, and the
  // player gets a toast instead.
  serverSettings().groupPage.clear();
  settings.ButtonGroup();
  EXPECT_EQ(opened.size(), 1u);
  EXPECT_EQ(toast(), translate("Notification/coming_soon")) << "a page that is not there is no silence";
}

TEST_F(Start, ALanguageIsChosenWithWindowsOpen) {
  go("menu");
  signal<SettingPopupSignal>().dispatch();
  // The label is looked up once and kept through both changes: it has to follow the language
  // without its window being opened again.
  auto& tile = screens().screen("Setting_Popup")->node().need("Music").need("Label").need<LocalizedText>();
  EXPECT_EQ(tile.shown(), "Music");
  for (auto* name : {"Arabic", "English"}) {
    signal<LanguagePopupSignal>().dispatch();
    signal<LanguagePopupSignal>().dispatch();  // again: no button twice
    wait(0.5f);
    Node& list = *screen<LanguagePopupController>("Language_Popup")._transContent;
    ASSERT_EQ(list.childCount(), languages().size());
    // The buttons stand in the order of languages(), so the place of the name there is also the
    // place of its button.
    auto place = std::find(languages().begin(), languages().end(), name) - languages().begin();
    list.child(std::size_t(place))->need<UIButtonLanguage>().OnClicked();
    EXPECT_EQ(language(), name);
    EXPECT_EQ(window(), "Setting_Popup");
    // Equal on both sides: the label reads "Music" in English and something else in Arabic.
    // English comes last, which also checks the way back.
    EXPECT_EQ(tile.shown() == "Music", std::string_view(name) == "English");
    wait(0.5f);
  }
}

TEST_F(Start, AnUpdateKeepsThePictureUntilItIsDeclined) {
  auto& updates = AndroidUpdateManager::Instance();
  int started = 0, completed = 0;
  updates.StartUpdate = [&] { ++started; };
  updates.CompleteUpdate = [&] { ++completed; };
  run.loadScene("splash");
  wait(3);
  // Reported after 3 seconds, before the splash would end. Two more seconds go past its usual end,
  // and the picture must still be there.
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
  auto gold = [] { return player().GetCurrencyValue(EnumCurrency::Gold); };
  preferences().set("UserId", "player");
  player().SetCurrency(EnumCurrency::Gold, 777, true);
  // The copy is saved under "player" with 777 gold. Only then do the gold and the id change, so
  // 777 can come back from that copy alone.
  App::Api->SaveGame();
  wait(0.1f);
  player().SetCurrency(EnumCurrency::Gold, 5, true);
  preferences().set("UserId", "tester");
  run.scene().getInChildren<MenuController>()->_userID = "player";
  auto press = [&] {
    input().key(Key::F10, true);
    input().key(Key::F10, false);
    wait(0.1f);
  };
  press();
  // The same key is pressed before and after the tester exists, so the tester is the one
  // difference between 5 and 777.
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
  // The addresses are compared: after a change of scene there must still be the one service, not a
  // second one made by the new scene.
  EXPECT_EQ(&App::Api->node(), &ApiMgr::Instance()->node());
  EXPECT_FALSE(App::IsLoggedIn());
}

TEST_F(Start, WhoStaysAwayIsRemindedOnce) {
  run.loadScene("menu");
  wait(0.1f);
  std::string told;
  platform().notify = [&](const std::string& title, const std::string& message) { told += title + ": " + message; };
  // An absence is a pause, a jump of the clock and one frame before the return. Coming back must
  // leave no notice pending.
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
  // Notices are added to the text one after another, so this exact match also proves that there
  // was just one.
  EXPECT_EQ(told, "Korvanth: Collect your daily login reward.");
  App::Notification->ScheduleLocalNotificationRepeat(3600);
  for (int days = 0; days < 3; days++) {
    // Emptied before each day, so that the notice of the day before cannot stand in for a missing
    // one.
    told.clear();
    setUtcNow(utcNow().plusSeconds(86'400));
    wait(0.1f);
    EXPECT_NE(told, "");
  }
}

// ---- Progress that could not be read, or not be opened.
std::string notice(Runtime& run) {
  // A second and a half for the popup to come up. Some callers drop the result and use this as a
  // wait.
  for (int i = 0; i < 90; i++) run.frame();
  auto* window = ScreenFrame::current()->currentWindow();
  return window && window->screenId() == "Notice_Popup" ? window->need<NoticePopupController>().message->text : "";
}
TEST(Progress, ThePlayerReadsWhatBecameOfIt) {
  namespace fs = std::filesystem;
  // The process number keeps test runs at the same time out of each other's folder.
  fs::path folder = fs::temp_directory_path() / ("korvanth-start-" + std::to_string(getpid())),
           file = folder / "preferences";
  auto play = [&] {
    // The Runtime ends with the call, so each play is a complete start and end of the game on the
    // same folder.
    Runtime run({.profile = folder.string()});
    run.loadScene("menu");
    std::string text = notice(run);
    player().SetCurrency(EnumCurrency::Gold, 1);
    // Saving at the end gives the next damage a whole file to work on.
    player().Save();
    return text;
  };
  fs::remove_all(folder);
  EXPECT_EQ(play(), "") << "a new player";
  EXPECT_EQ(play(), "");
  for (auto& [damage, term] :
       std::vector<std::pair<std::function<void()>, std::string>>{{[&] { fs::resize_file(file, 100); }, "progress_older"},
                                                                  {[&] { fs::remove(file); }, "progress_missing"},
                                                                  {[&] {
                                                                     // The file is cut short and the older copy beside it
                                                                     // is taken away, so nothing is left to fall back on.
                                                                     fs::resize_file(file, 100);
                                                                     fs::remove(file.string() + ".old");
                                                                   },
                                                                   "progress_lost"}}) {
    damage();
    // The name of the file set aside goes on after ".broken-", so the comparison below asks only
    // that the notice begins this way.
    std::string lies = term == "progress_missing" ? folder.string() : file.string() + ".broken-";
    EXPECT_EQ(play().find(translate("Notification/" + term, {{"0", lies}})), 0u) << term;
    EXPECT_EQ(play(), "") << "once";
  }
  fs::remove_all(folder);
}
TEST(Progress, AFullDiskIsToldInTheNextScene) {
  auto folder = std::filesystem::temp_directory_path() / ("korvanth-full-" + std::to_string(getpid()));
  // A folder of this name cannot be written as a file, which makes saving fail without filling a
  // disk.
  std::filesystem::create_directories(folder / "preferences.new");  // in the way, also of root
  {
    // The inner block ends the Runtime before its folder is removed.
    Runtime run({.profile = folder.string()});
    run.loadScene("menu");
    notice(run);
    player().passTutorial();
    signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
    for (int i = 0; i < 2 * 60; i++) run.frame();
    auto* window = ScreenFrame::current()->currentWindow();
    ASSERT_TRUE(run.sceneName() == "levelmap" && window);
    EXPECT_EQ(window->need<ConfirmPopupController>().message->text, saveFailedText());
    ScreenFrame::current()->closeAllWindows(false);
    askToQuit();  // which says otherwise that everything is saved
    run.frame();
    // Asked for again, since the window held before was closed.
    window = ScreenFrame::current()->currentWindow();
    EXPECT_TRUE(window && window->screenId() == ScreenIds::CONFIRM_POPUP);
  }
  std::filesystem::remove_all(folder);
}
TEST(Progress, AGameThatCannotBeginSaysWhyAndEnds) {
  Runtime run;
  // The reason has to be in place before the scene that shows it is loaded.
  run.state<WhyClosed>().message = "It runs already.";
  run.loadScene("closed");
  EXPECT_EQ(notice(run), "It runs already.");
  // The game waits for the player to read: it ends after Ok, not by itself.
  EXPECT_FALSE(run.isQuitting());
  ScreenFrame::current()->currentWindow()->node().need("Ok").need<Button>().click();
  notice(run);
  EXPECT_TRUE(run.isQuitting());
  EXPECT_FALSE(GameData::HasInstance()) << "nobody's progress is touched";
}

}  // namespace
