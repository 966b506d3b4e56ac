// Signing in, and the copy of the progress: against the development server with all its troubles, and on a machine without
// any.
#include "engine/globals/time.h"
#include "engine/platform/http.h"
#include "engine/platform/input.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include "game/save/records/save_version_prefs.h"
#include "game/services/api_mgr.h"
#include "game/services/sign_in.h"
#include "game/services/web_server.h"
#include "game/start/profile_popup.h"
#include "game/start/setting_popup.h"
#include "game/tools/test_requests.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/notice_popup.h"
#include "devserver.h"
#include <chrono>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

namespace {
using namespace Game;
using enum eApiStatus;
using Statuses = std::vector<eApiStatus>;

// Plays the game against a DevServer, or with an empty address against the copy kept on this
// machine. start() begins a new game on the same profile, so calling it again within a test shows
// what outlasts a restart. statuses() turns a call with a callback into the list of its answers,
// and alerts gathers the text of the notices meanwhile. Most tests set the gold to 777 for the
// copy and to something else for the running castle, so that the number tells which of the two is
// in play.
struct Cloud : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("korvanth-cloud-" + std::to_string(getpid()));
  std::optional<Runtime> run;
  std::string alerts;

  Cloud() {
    std::filesystem::remove_all(folder);
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // not asked for what runs on this machine
  }
  ~Cloud() override {
    // The game ends first, for its profile lies in the folder that is removed next.
    run.reset();
    std::filesystem::remove_all(folder);
  }
  void start(const std::string& address = {}) {
    run.reset();
    run.emplace(RuntimeOptions{.profile = (folder / "profile").string(), .seed = 1});
    setLanguage("English");
    // The address is set anew at each start; an empty one means that there is no server.
    serverSettings().address = address;
    alerts.clear();
    run->loadScene("menu");
    wait(0.1f);
    // Listens only after the menu has settled, so that alerts holds what the test itself causes.
    // Several notices are joined into one text.
    signal<NoticePopupSignal>().add(&App::Instance()->node(),
                                    [this](const NoticePopupProperties& p) { alerts += p.Message; });
  }
  void wait(float seconds) {
    // One frame counts as a sixtieth of a second, so wait(0.4f) runs 24 frames. Rounding keeps a
    // float just below 24 from losing one.
    for (int i = int(std::lround(seconds * 60)); i > 0; i--) run->frame();
  }
  // What a call answers until its end, and whatever comes soon after it.
  Statuses statuses(const std::function<void(ApiCallback)>& call) {
    // Collects answers until one is not Waiting, or for 1000 frames if none comes, as when nobody
    // is signed in. The short wait afterwards catches a second final answer, which would then make
    // the comparison with {Waiting, end} fail.
    Statuses all;
    call([&](eApiStatus status) { all.push_back(status); });
    auto isDone = [&] { return !all.empty() && all.back() != Waiting; };
    for (int i = 0; i < 1000 && !isDone(); i++) {
      run->frame();
      // The server is another process and needs real time; without one, frames alone are enough.
      if (!serverSettings().address.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    wait(0.1f);
    return all;
  }
  Statuses fetch() {
    return statuses([](ApiCallback callback) { App::Api->FetchUserData(callback); });
  }
  Statuses save() {
    return statuses([](ApiCallback callback) { App::Api->SaveGame(callback); });
  }
  std::string window() {
    // With no window open the answer is an empty text, which tests compare with directly.
    auto* current = ScreenFrame::current()->currentWindow();
    return current ? current->screenId() : "";
  }
  // The cast is to a reference, so a screen of another type throws instead of giving a null
  // pointer.
  template <class T> T& screen(std::string_view id) { return dynamic_cast<T&>(*ScreenFrame::current()->screen(id)); }
  int gold() { return player().GetCurrencyValue(EnumCurrency::Gold); }
  void setGold(int value) { player().SetCurrency(EnumCurrency::Gold, value, true); }
  void signInAs(const std::string& id) {
    // Signs in by writing the preferences, without any popup. The name has an ampersand and an
    // umlaut, so it only comes back whole if the form is encoded properly.
    preferences().set("UserId", id);
    preferences().set("UserName", "Wren & Söhne");
  }
};

// Each user meets a different trouble, and each fetch must give one Waiting and one end. Before
// and after them a healthy user shows that a fetch alone changes neither the castle nor its saved
// text.
TEST_F(Cloud, EveryAnswerOfTheServerEndsAFetchOnce) {
  struct Case {
    std::string user, answer;
    eApiStatus end;
    std::string told;
  };
  // An empty `told` means that no notice may appear. The last two answers are well-formed, but
  // hold a castle without content and one of version 7; both must be refused like garbage.
  const Case cases[] = {{"nobody", "0", Register, ""},
                        {"refused", "-1", Failed, "Contact our support team. Email: support@korvanth.example"},
                        {"busy", "503", Failed, "That did not work"},
                        {"cut", "drop", Failed, "No connection"},
                        {"lost", "garbage", Failed, "That did not work"},
                        {"empty", R"({"userData":"{}"})", Failed, "That did not work"},
                        {"future", R"({"userData":"{\"SaveVersionPrefs\":{\"Version\":7}}"})", Failed, "That did not work"}};
  std::vector<std::string> options;
  // The trouble is tied to the user, as in "--fail=userID=busy:503", so one server serves all
  // cases and still answers "me & you" normally.
  for (auto& c : cases) options.push_back("--fail=userID=" + c.user + ":" + c.answer);
  DevServer server(folder / "server", options);
  start(server.address);
  signInAs("me & you");
  // Nothing is stored for this id yet, so the fetch ends with Register; after the save below the
  // same fetch ends with Successfully.
  EXPECT_EQ(fetch(), (Statuses{Waiting, Register}));
  setGold(777);
  EXPECT_EQ(save(), (Statuses{Waiting, Successfully}));
  // From here the copy holds 777 and the running castle 5. The castle is saved too, so that its
  // text can be compared after all the fetches.
  setGold(5);
  player().Save();
  std::string before = preferences().text("Save-1");
  for (auto& c : cases) {
    SCOPED_TRACE(c.user);
    signInAs(c.user);
    EXPECT_EQ(fetch(), (Statuses{Waiting, c.end}));
    // An empty text is found in any text, so for a silent case this line proves nothing; the next
    // one does, by asking that alerts be empty exactly then. The exchange also empties it for the
    // next case.
    EXPECT_NE(alerts.find(c.told), alerts.npos) << alerts;
    EXPECT_EQ(std::exchange(alerts, "").empty(), c.told.empty());
    // After a failure nothing may be left here that LoadUser could take for a castle.
    EXPECT_EQ(App::Api->User.userData, "");
  }
  signInAs("me & you");
  EXPECT_EQ(fetch(), (Statuses{Waiting, Successfully}));
  EXPECT_EQ(App::Api->User.userName, "Wren & Söhne");
  EXPECT_EQ(gold(), 5);
  EXPECT_EQ(preferences().text("Save-1"), before) << "looking at a copy changes nothing";
  // Switched on only to see that LoadUser switches it off.
  player().IsAutoEnable = true;
  EXPECT_TRUE(App::Api->LoadUser());
  EXPECT_EQ(gold(), 777);
  EXPECT_FALSE(player().IsAutoEnable) << "that castle may not know it yet";
  // The id is right but the secret is not, so the server must not hand out the copy.
  preferences().set("UserSecret", "somebody else's");
  EXPECT_EQ(fetch(), (Statuses{Waiting, Failed}));
}

// Each case has a server of its own with one option, and saves twice: once with a callback, where
// the player is told of a failure, and once without, where nothing may be shown.
TEST_F(Cloud, EveryAnswerOfTheServerEndsAnUploadOnce) {
  struct Case {
    std::string option;
    eApiStatus end;
    std::string told;
  };
  start();
  // Chosen for the case of 1.0.10: compared as text, "1.0.9" would be the greater and pass, while
  // by its numbers it is too old.
  platform().version = "1.0.9";
  for (auto& c : {Case{"--min-version=1.0.0", Successfully, ""},
                  {"--min-version=1.0.10", Failed, ""},
                  {"--min-version=soon", Failed, "That did not work"},
                  {"--fail=GetVersionData:500", Successfully, ""},
                  {"--fail=GetVersionData:null", Successfully, ""},
                  {"--fail=GetVersionData:garbage", Failed, "That did not work"},
                  {"--fail=RegisterNewUser:OK", Failed, "Contact our support team"},
                  {"--fail=SaveUserData:drop", Failed, "No connection"}}) {
    SCOPED_TRACE(c.option);
    // A folder for each option keeps the servers' states apart, and the id changes with it, so
    // each case is the first upload of a new user.
    DevServer server(folder / c.option, {c.option});
    serverSettings().address = server.address;
    signInAs(c.option);
    EXPECT_EQ(save(), (Statuses{Waiting, c.end}));
    EXPECT_NE(alerts.find(c.told), alerts.npos) << alerts;
    EXPECT_EQ(std::exchange(alerts, "").empty(), c.told.empty());
    // Three outcomes: a version that is too old asks with Confirm_Popup, a success opens nothing,
    // and any other failure gives a notice.
    EXPECT_EQ(window(), c.option == "--min-version=1.0.10" ? "Confirm_Popup" : c.told.empty() ? "" : "Notice_Popup");
    ScreenFrame::current()->closeAllWindows(false);
    App::Api->SaveGame();  // unasked: whatever comes of it, the player goes on undisturbed
    // There is no callback to wait for, so the save gets 100 frames with a little real time for
    // each.
    for (int i = 0; i < 100; i++) {
      run->frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_EQ(alerts + window(), "");
    // Only a successful upload makes later saves follow by themselves, and only then does the
    // server's file hold a castle. The player's secret must not stand in that file as it is.
    EXPECT_EQ(App::Api->IsFollowed(), c.end == Successfully);
    std::string state;
    readFile(folder / c.option / "state.json", state);
    EXPECT_EQ(state.find("SaveVersionPrefs") != state.npos, c.end == Successfully);
    EXPECT_EQ(state.find(userSecret()), state.npos);
  }
}

TEST_F(Cloud, WithoutAnIdNobodyIsAskedAndWithoutAServerOnlyTheKeeper) {
  start();
  // Without an id the callback is not called at all, so the list stays empty; the player gets a
  // notice instead.
  EXPECT_TRUE(statuses([](ApiCallback callback) { App::Api->FetchUserData(callback); }).empty());
  EXPECT_EQ(alerts, "User ID is null");
  // None of these may be asked: no address, another host, a host whose name merely begins like
  // this machine's address, and another protocol.
  for (auto address : {"", "http://korvanth.example", "http://127.0.0.1.example", "ftp://127.0.0.1"}) {
    serverSettings().address = address;
    std::string error;
    askServer({.path = "Korvanth/GiftCode.php", .form = {{"Code", "WELCOME"}}},
              [&](const HttpReply& reply) { error = reply.error; });
    // The refusal comes in a later frame and not from within askServer, so a caller has finished
    // its own work before the reply arrives. The wait stays inside the loop because the reply
    // writes to this `error`.
    EXPECT_EQ(error, "");
    wait(0.1f);
    EXPECT_NE(error, "") << address;
  }
}

// ---- As players meet it.
TEST_F(Cloud, ABackupIsMadeLookedAtAndTakenBackWithoutAServer) {
  start();
  setGold(777);
  signal<SettingPopupSignal>().dispatch();
  auto& settings = screen<SettingPopupController>("Setting_Popup");
  settings.ButtonBackup();
  // Each step of a popup gets time to finish before the next window is looked at.
  wait(0.4f);
  // Nobody is signed in yet, so the backup button leads to the login first; openProfile below
  // expects to get past it.
  ASSERT_EQ(window(), "Login_Popup");
  auto& connect = ScreenFrame::current()->currentWindow()->node().need("_google").need<Button>();
  // Calls the handler directly with the button itself, in place of a click on the screen.
  connect.onClick(connect);
  wait(0.4f);
  ASSERT_EQ(window(), "Profile_Name_Popup");
  EXPECT_FALSE(ScreenFrame::current()->isPanelOpen("Loading_Window"));
  input().type("Wren");
  wait(0.1f);
  input().key(Key::Enter, true);
  wait(1);
  ASSERT_EQ(window(), "Reward_Popup") << "nothing lies over the gift for signing in";
  ScreenFrame::current()->closeCurrentWindow();
  wait(0.4f);
  ASSERT_EQ(window(), "Profile_Popup");
  EXPECT_FALSE(ScreenFrame::current()->isPanelOpen("Loading_Window"));
  EXPECT_FALSE(ScreenFrame::current()->screen("Login_Popup")->isVisible()) << "it has its answer";
  auto* profile = &screen<ProfilePopupController>("Profile_Popup");
  EXPECT_EQ(profile->_tmpUserId->text, "ID: " + userId());
  // Both sides must show the same number of rows, and more than 3, so that two empty lists do not
  // pass as equal.
  EXPECT_GT(profile->_serverProfile->parent->childCount(), 3u);
  EXPECT_EQ(profile->_serverProfile->parent->childCount(), profile->_localProfile->parent->childCount());

  // The copy now gets 5, and after the restart the castle goes to 8 without an upload. The profile
  // must therefore show 5 for the copy.
  setGold(5);
  player().SaveOnline();  // follows the game now
  wait(0.2f);
  start();
  setGold(8);
  // Opens the profile again and renews the pointer, since the old one belonged to the game that
  // start() ended. A failed ASSERT leaves only this lambda, not the test.
  auto openProfile = [&] {
    signal<SettingPopupSignal>().dispatch();
    screen<SettingPopupController>("Setting_Popup").ButtonBackup();
    wait(0.5f);
    ASSERT_EQ(window(), "Profile_Popup");
    profile = &screen<ProfilePopupController>("Profile_Popup");
  };
  auto confirm = [&] {
    ASSERT_EQ(window(), "Confirm_Popup");
    screen<ConfirmPopupController>("Confirm_Popup").confirm();
    wait(0.2f);
  };
  openProfile();
  EXPECT_TRUE(App::Api->User.userData.find("\"Tag\":0,\"Value\":5}") != std::string::npos);
  // Saving puts 8 into the copy. The castle then goes to 9, and loading must bring the 8 back.
  profile->save();
  confirm();
  EXPECT_EQ(window(), "Setting_Popup");
  EXPECT_FALSE(player().VersionPrefs->SyncGameDateTime.empty());
  setGold(9);
  openProfile();
  profile->load();
  confirm();
  EXPECT_EQ(gold(), 8);
  wait(1);
  EXPECT_EQ(run->sceneName(), "tutorial") << "where this player stands";
}

// Goes through two kinds of loss, each with a server and without: the whole file of preferences,
// or only the castle in it. Afterwards the copy must still be found and taken over.
TEST_F(Cloud, TheCopyIsFoundAgainByWhoHasLostTheProgress) {
  DevServer server(folder / "server", {});
  auto file = folder / "profile/preferences", before = folder / "profile/preferences.old";
  const std::pair<std::string, std::function<void()>> losses[] = {{"all", [&] { std::filesystem::remove(file); }},
                                                                  {"castle", [&] {
                                                                     // A second Runtime on the same profile, there only
                                                                     // to put a broken text in place of the castle; the
                                                                     // other preferences stay. It ends with the lambda,
                                                                     // before the game starts again.
                                                                     Runtime damage({.profile = file.parent_path()});
                                                                     preferences().set("Save-1", "[");
                                                                   }}};
  for (std::string address : {server.address, std::string()})
    for (auto& [what, lose] : losses) {
      SCOPED_TRACE(what + " " + address);
      std::filesystem::remove_all(folder / "profile");
      start(address);
      signInAs("who loses " + what);
      setGold(777);
      EXPECT_EQ(save().back(), Successfully);
      start(address);
      // The game has to be over before its files are damaged, or it could still write them.
      run.reset();
      lose();
      // The earlier file goes too, since it could stand in for the lost one.
      std::filesystem::remove(before);
      start(address);
      // Makes sure that the loss is real; otherwise the 777 at the end would prove nothing.
      EXPECT_NE(gold(), 777);
      player().SaveOnline();  // a new castle must not replace the copy unasked
      wait(0.2f);
      EXPECT_EQ(fetch().back(), Successfully);
      EXPECT_TRUE(App::Api->LoadUser());
      EXPECT_EQ(gold(), 777);
    }
}

TEST_F(Cloud, OnAFullDiskTheCopyIsTakenAllTheSame) {
  start();
  signInAs("me");
  setGold(777);
  EXPECT_EQ(save().back(), Successfully);
  setGold(5);
  EXPECT_EQ(fetch().back(), Successfully);
  // No file may grow beyond 4096 bytes from here on, which acts like a full disk. The signal has
  // to be ignored, because by default it ends the process; ignored, it lets the write fail with an
  // error. Only the soft limit is lowered, so that it can be raised again.
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  auto ignored = std::signal(SIGXFSZ, SIG_IGN);
  rlimit full{4096, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_TRUE(App::Api->LoadUser()) << "else he is told that it did not work, and stands in the other castle";
  EXPECT_EQ(gold(), 777);
  wait(1);
  EXPECT_EQ(window(), "Confirm_Popup") << "which tells of the disk";
  // Limit and signal hold for the whole process, so both are put back for the tests that follow.
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, ignored);
}

TEST_F(Cloud, TheFirstCopyIsRenewedAlsoWhenNobodyHeardThatItHasArrived) {
  // The first registration goes wrong in its answer, so the game cannot know that its copy was
  // stored. Saving unasked must still bring the server up to date, first to 776 and then to 777.
  DevServer server(folder / "server", {"--fail=RegisterNewUser:lost"});
  start(server.address);
  signInAs("me");
  for (int gold : {776, 777}) {
    setGold(gold);
    player().SaveOnline();
    // The closing brace belongs to the search, so that 776 does not also match 7760.
    std::string kept = "\"Tag\":0,\"Value\":" + std::to_string(gold) + "}";
    bool isKept = false;
    // SaveOnline gives no answer to wait for, so the copy is fetched up to 50 times until the new
    // amount is in it.
    for (int i = 0; i < 50 && !isKept; i++)
      isKept = fetch().back() == Successfully && App::Api->User.userData.find(kept) != std::string::npos;
    EXPECT_TRUE(isKept) << gold;
  }
}

TEST_F(Cloud, ADamagedCopyGivesWayToTheOneBefore) {
  start();
  signInAs("me");
  setGold(777);
  // Saved twice, so that there is an earlier copy to fall back on.
  for (int i = 0; i < 2; i++) EXPECT_EQ(save().back(), Successfully);
  run.reset();
  // Cut to 100 bytes while no game is running, so the newest copy is no longer whole.
  std::filesystem::resize_file(folder / "profile/backup.json", 100);
  start();
  EXPECT_EQ(fetch().back(), Successfully);
}

TEST_F(Cloud, TheCopyOfAnEarlierVersionIsTakenOver) {
  start();
  signInAs("me");
  setGold(777);
  player().Save();
  // An earlier version kept its copy under this key. The next start must move it and remove the
  // key, and treat the player as one whose saves follow. The castle goes to 5 first, so the 777 at
  // the end can only come from the copy.
  preferences().set("Backup", preferences().text("Save-1"));
  setGold(5);
  start();
  EXPECT_FALSE(preferences().has("Backup"));
  EXPECT_TRUE(App::Api->IsFollowed());
  EXPECT_EQ(fetch(), (Statuses{Waiting, Successfully}));
  EXPECT_TRUE(App::Api->LoadUser());
  EXPECT_EQ(gold(), 777);
}

TEST_F(Cloud, NothingIsReplacedUnaskedAfterSigningInElsewhere) {
  start();
  signInAs("me");
  EXPECT_EQ(save().back(), Successfully);
  // The copy belongs to "me". For "other" there is none, hence Register, and SaveOnline may make
  // the first one unasked because it overwrites nothing.
  signInAs("other");
  EXPECT_EQ(fetch(), (Statuses{Waiting, Register}));
  player().SaveOnline();
  wait(0.2f);
  EXPECT_EQ(fetch(), (Statuses{Waiting, Successfully})) << "the first one replaces none";
}

// Writes down in one text what is heard and in which order: the first letter of each announced
// status, the name after a success, and plus or minus when the caller's own callback is called.
TEST_F(Cloud, SignInsAreAnnouncedInTheirOrder) {
  start();
  std::string said;
  signal<LoginResultSignal>().add(&App::Instance()->node(), [&](LoginResultProperties result) {
    said += wordOf(result.Status)[0];
    if (result.Status == LoginStatus::SUCCESSFULLY) said += userName();
  });
  Account account;
  // Answers at once with the account of the current case, so a whole login is over when Login
  // returns.
  AccountProvider::Instance().SignIn = [&](AccountProvider::Answer answer) { answer(account); };
  auto told = [&](LoginStatus status) { said += status == LoginStatus::SUCCESSFULLY ? "+" : "-"; };
  struct Case {
    Account account;
    std::string network, games;
  };
  // "W+SAnn" reads: W is announced, the caller is told of success, then S is announced with the
  // name already stored. An id without a name counts as a failure, just like no account at all.
  for (auto& c : {Case{{}, "-F", "W-F"}, {{"1", "Ann"}, "W+SAnn", "W+SAnn"}, {{"2", ""}, "W-F", "W-F"}}) {
    account = c.account;
    App::FB->Login(told);
    EXPECT_EQ(std::exchange(said, ""), c.network);
    App::Google->Login(told);
    EXPECT_EQ(std::exchange(said, ""), c.games);
  }
  // The failed login with id 2 came last and must have left both values alone.
  EXPECT_EQ(userId(), "1") << "id and name change together";
  EXPECT_EQ(userName(), "Ann");

  // The game is already paused when the provider hides and shows it again. Showing must not lift
  // that pause, and once it is lifted nothing else may hold the time.
  timeScale().stop(TimeScale::Pause, true);
  for (bool hidden : {true, false}) {
    AccountProvider::Instance().OnGameHidden.dispatch(hidden);
    EXPECT_TRUE(timeScale().isStopped());
  }
  timeScale().stop(TimeScale::Pause, false);
  EXPECT_FALSE(timeScale().isStopped());
}

TEST_F(Cloud, MadeUpRecordsReachADevelopmentServer) {
  DevServer server(folder / "server", {});
  start();
  auto& ranks = run->scene().addChild("ranks").add<TestServerRequest>();
  auto& players = run->scene().addChild("players").add<NewBehaviourScript>();
  ranks.address = server.address + "/Korvanth/V2/";
  players.address = server.address + "/";
  // Looks for exactly this line in the log for up to 300 frames with 10 ms each, about three
  // seconds, since the server answers in its own time.
  auto isLogged = [&](const std::string& what) {
    for (int i = 0; i < 300; i++) {
      run->frame();
      auto log = recentLog();
      if (std::find(log.begin(), log.end(), what) != log.end()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return false;
  };
  wait(0.1f);
  // The space key is held for one frame, which makes the ranks send their record.
  input().key(Key::Space, true);
  run->frame();
  input().key(Key::Space, false);
  EXPECT_TRUE(isLogged("Send Success"));
  players.send({.userID = "7", .userName = "Wren"});
  EXPECT_TRUE(isLogged("1"));
  ranks.fetch(ranks.address + "GetRankTournamentV2.php");
  EXPECT_TRUE(isLogged("{\"lstUserTournament\":[]}"));
}

}  // namespace
