// What all scenes share: popups, messages, rewards, and the way to another scene. Driven through the real templates.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/preferences.h"
#include "engine/platform/sound.h"
#include "engine/templates/template.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include "game/services/ads.h"
#include "game/start/begin_game.h"
#include "game/start/setting_popup.h"
#include "game/ui/confirm_popup.h"
#include "game/ui/loading_window.h"
#include "game/ui/quit_game_popup.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_popups.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;

// The least that a scene needs to show screens: no windows of its own, just the start of the
// screen system on its node.
class PlainScene : public Component {
 public:
  void created() override { startScreens(*this, {}); }
};
REGISTER(PlainScene)

struct Popups : testing::Test {
  Runtime run;
  void SetUp() override {
    // The scenes differ only in their folder of screens, which decides what popups they offer. So
    // a test can change scenes without loading a real one.
    for (auto [name, folder] :
         {std::pair{"plain_home", "home"}, {"plain_gold", "gold"}, {"plain_game", "adventure"}, {"levelmap", "home"}})
      defineTemplate(std::string("scenes/") + name,
                     std::string("<Object name=\"") + name + "\" screens=\"" + folder + "\"><PlainScene/></Object>");
    setLanguage("English");
  }
  void go(const char* scene) {
    run.loadScene(scene);
    wait(0.1f);
  }
  void wait(float seconds) {
    // Rounded to whole frames at 60 a second: 0.1 gives 6, also when the float product falls just
    // below it.
    for (int i = int(std::lround(seconds * 60)); i > 0; i--) run.frame();
  }
  ScreenFrame& screens() { return *ScreenFrame::current(); }
  std::string window() { return screens().currentWindow() ? screens().currentWindow()->screenId() : ""; }
  template <class T> T& screen(std::string_view id) { return dynamic_cast<T&>(*screens().screen(id)); }
  std::string toast() {
    // Asked first, so that the text of a toast that has already closed is not taken for a visible
    // one.
    if (!screens().isPanelOpen("Toast_Panel")) return "";
    return screen<ToastPanelController>("Toast_Panel").message->text;
  }
};

TEST_F(Popups, AScreenOpensOnlyWhereItIsOffered) {
  struct Case {
    const char* scene;
    bool confirm, toast, quit;
  };
  for (auto& c : {Case{"menu", true, true, false},
                  {"plain_home", true, true, true},
                  {"plain_game", false, true, false},
                  {"plain_gold", false, true, false}}) {
    SCOPED_TRACE(c.scene);
    go(c.scene);
    signal<ToastPanelSignal>().dispatch({"Hello"});
    EXPECT_EQ(toast(), c.toast ? "Hello" : "");
    signal<ConfirmPopupSignal>().dispatch({"Sure?", {}});
    EXPECT_EQ(window(), c.confirm ? "Confirm_Popup" : "");
    // Clears the confirm popup away, or the next check would still find it where quitting is not
    // offered.
    screens().closeAllWindows(false);
    signal<QuitGamePopupSignal>().dispatch();
    EXPECT_EQ(window(), c.quit ? "Quit_Game_Popup" : "");
  }
  // The menu listened first, and is gone: one scene, one answer.
  go("menu");
  // If the menu's listener had outlived its scene, the same signal would still be answered after
  // the change to plain_home.
  signal<SettingPopupSignal>().dispatch();
  EXPECT_EQ(window(), "Setting_Popup");
  go("plain_home");
  signal<SettingPopupSignal>().dispatch();
  EXPECT_EQ(window(), "");
}

TEST_F(Popups, AConfirmedActionRunsOnceAndAfterThePopupHasClosed) {
  go("menu");
  std::string said;
  signal<ConfirmPopupSignal>().dispatch({"First", "Yes!", "",
                                         [&] {
                                           // window() is empty here only if the popup has closed
                                           // before the action runs. This order lets the action
                                           // open the same popup again without having it closed
                                           // behind its back.
                                           said += "yes:" + window();
                                           signal<ConfirmPopupSignal>().dispatch({"Second", {}, [&] { said += " no"; }});
                                         },
                                         [&] { said += "wrong"; }});
  auto& popup = screen<ConfirmPopupController>("Confirm_Popup");
  EXPECT_EQ(popup.confirmLabel->shown(), "Yes!");
  EXPECT_EQ(popup.cancelLabel->shown(), translate("Button/btn_cancel"));
  popup.confirm();
  EXPECT_EQ(said, "yes:");
  EXPECT_EQ(window(), "Confirm_Popup");  // the one that the action opened
  EXPECT_EQ(popup.message->text, "Second");
  // The second question brings no labels, so the standard ones must return in place of the "Yes!"
  // of the first.
  EXPECT_EQ(popup.confirmLabel->shown(), translate("Button/btn_confirm"));
  popup.cancel();
  EXPECT_EQ(said, "yes: no");
  EXPECT_EQ(window(), "");
}

TEST_F(Popups, ToastsAreDroppedOrReplaced) {
  auto say = [](const char* text) { signal<ToastPanelSignal>().dispatch({text}); };
  go("menu");
  say("one");
  float start = screens().screen("Toast_Panel")->node().position.y;
  // In the menu a toast that is still showing wins, and the new one is dropped; further down, in
  // plain_home, the new one takes over.
  say("two");
  EXPECT_EQ(toast(), "one");
  wait(0.6f);
  EXPECT_FLOAT_EQ(screens().screen("Toast_Panel")->node().position.y, start - 100);
  // 2.4 seconds after the start the toast is still there, and 0.2 later it has gone.
  wait(1.8f);
  EXPECT_EQ(toast(), "one");
  wait(0.2f);
  EXPECT_EQ(toast(), "");

  go("plain_home");
  say("one");
  wait(1);
  say("two");
  EXPECT_EQ(toast(), "two");
  EXPECT_FLOAT_EQ(screens().screen("Toast_Panel")->node().position.y, start);  // from its own place again
  // By now 3.4 seconds have passed since "one", which would have closed long ago. So the
  // replacement must have started the time afresh.
  wait(2.4f);
  EXPECT_EQ(toast(), "two");  // the whole time
}

TEST_F(Popups, TheFirstOfTwoWishedScenesLoadsAlsoWhileTheGameStandsStill) {
  go("menu");
  // With the game's time stopped, a loader that counted on it would never finish.
  timeScale().stop(TimeScale::Pause, true);
  signal<ScreenLoader_WindowSignal>().dispatch({"plain_gold"});
  EXPECT_EQ(sound().currentMusic(), "");
  wait(0.05f);
  bool isPaidBack = false;
  // Comes three frames after the first wish, while that load is still under way. Its scene is
  // given up, but its callback must run all the same, since the caller may have something to undo.
  signal<ScreenLoader_WindowSignal>().dispatch({"plain_home", [&] { isPaidBack = true; }});
  for (int i = 0; i < 60 && run.sceneName() == "menu"; i++) run.frame();
  EXPECT_EQ(run.sceneName(), "plain_gold");
  EXPECT_TRUE(isPaidBack);
  // Another second shows that the second wish was not merely put off.
  wait(1);
  EXPECT_EQ(run.sceneName(), "plain_gold");
  EXPECT_EQ(run.lasting().find("sceneLoader"), nullptr);  // the loading picture has gone
}

TEST_F(Popups, AfterAFailedLoadTheGameGoesOn) {
  go("menu");
  // Twice, because a loader that stayed busy after the first failure would ignore the second wish.
  for (int i = 0; i < 2; i++) {
    signal<ScreenLoader_WindowSignal>().dispatch({"nowhere"});
    wait(0.2f);
    EXPECT_EQ(run.sceneName(), "menu");
    EXPECT_FALSE(screens().isPanelOpen("SceneLoader_Panel"));
    EXPECT_EQ(toast(), translate("Notification/error"));
    EXPECT_EQ(sound().currentMusic(), "bgm_menu");
  }
  signal<ScreenLoader_WindowSignal>().dispatch({"nowhere"});
  wait(0.05f);
  // Here the waiting wish is used, unlike behind a load that succeeds: once "nowhere" has failed,
  // plain_home is loaded.
  signal<ScreenLoader_WindowSignal>().dispatch({"plain_home"});  // before the first one has failed
  wait(1);
  EXPECT_EQ(run.sceneName(), "plain_home");
}

TEST_F(Popups, TheLoadingWindowFollowsItsStatusAndLeavesTheHistoryAlone) {
  go("menu");
  signal<SettingPopupSignal>().dispatch();
  // 0 and 2 open the window and 1 closes it. The last 1 shows that it also closes after having
  // been opened again.
  for (int status : {0, 1, 2, 1}) {
    signal<LoadingWindowSignal>().dispatch({status});
    EXPECT_EQ(screens().isPanelOpen("Loading_Window"), status != 1) << status;
    // The loading window lies over the popup without becoming the current window, so the popup is
    // still there when it goes.
    EXPECT_EQ(window(), "Setting_Popup");
  }
}

struct Rewards : Popups {
  void SetUp() override {
    Popups::SetUp();
    beginGame();
  }
  static RewardLine line(const char* text) {
    RewardLine read;
    // A text that cannot be read is reported here and not later as a missing reward.
    EXPECT_TRUE(RewardLine::read(text, read));
    return read;
  }
  int gold() { return player().GetCurrencyValue(EnumCurrency::Gold); }
  std::size_t heroes() { return std::size_t(player().HeroBagPrefs->Count()); }
  int savedGold() {  // what a player finds who starts the game anew
    // Copied by value, because Load() replaces the live numbers with the saved ones. Only the
    // currencies are put back afterwards; the rest of the player stays as it was loaded.
    PrefsV1::CurrenciesPrefs live = *player().CurrenciesPrefs;
    player().Load();
    int saved = gold();
    *player().CurrenciesPrefs = live;
    return saved;
  }
};

TEST_F(Rewards, AreCreditedOnceHoweverOftenThePopupComesToTheFront) {
  go("plain_home");
  int before = gold();
  auto owned = heroes();
  // Two lines of gold add up to 150. The last line names equipment that does not exist, so four
  // lines make three cells.
  signal<RewardPopupSignal>().dispatch(
      {{line("[Gold;100]"), line("[Gold;50]"), line("[Hero;3;Fara;Epic]"), line("[Equipment;1;nothing]")}});
  auto& popup = screen<RewardPopupController>("Reward_Popup");
  EXPECT_EQ(gold(), before + 150);
  EXPECT_EQ(heroes(), owned + 1);
  EXPECT_EQ(popup.cellParent->childCount(), 3u);
  // Closing the quit popup brings the reward popup to the front a second time, which must neither
  // credit nor draw the rewards again.
  signal<QuitGamePopupSignal>().dispatch();  // and back
  screens().closeCurrentWindow();
  wait(1);
  EXPECT_EQ(popup.cellParent->childCount(), 3u);
  EXPECT_GT(popup.cellParent->child(2)->scale.x, 0) << "what nobody knows hides the prize before it";

  signal<RewardPopupSignal>().dispatch({{line("[Gold;7]")}});  // waits behind the first one, but is the player's already
  EXPECT_EQ(gold(), before + 157);
  EXPECT_EQ(popup.cellParent->childCount(), 3u);
  popup.close();
  wait(0.5f);
  // The waiting reward now has its turn, with a single cell. Its 7 was credited when it was sent,
  // so showing it leaves the gold alone.
  EXPECT_EQ(window(), "Reward_Popup");
  EXPECT_EQ(popup.cellParent->childCount(), 1u);
  EXPECT_EQ(gold(), before + 157);
  EXPECT_EQ(savedGold(), before + 157);
}

TEST_F(Rewards, OnlyMoneyIsDoubledAndOnlyForABreakThatWasTaken) {
  go("plain_home");
  int before = gold();
  auto owned = heroes();
  auto offer = [&] {
    signal<RewardPopupSignal>().dispatch({{line("[Hero;1;Fara;Epic]"), line("[Gold;100]")}, true, "here"});
  };
  offer();
  auto& popup = screen<RewardPopupController>("Reward_Popup");
  // With no break to be had, doubling fails with a toast. The way to close appears only later: not
  // yet after 0.9 seconds, but after 2.1.
  preferences().set("RewardedBreaks", 0);
  popup.takeDouble();
  wait(0.9f);
  EXPECT_EQ(toast(), translate("Notification/show_reward_ad_failed"));
  EXPECT_FALSE(popup.tapToClose->activeSelf());  // not at once
  wait(1.2f);
  EXPECT_TRUE(popup.tapToClose->activeSelf());

  preferences().set("RewardedBreaks", 1);
  popup.takeDouble();
  // Must not start a second break or pay again: 100 and its double make 200, where another payment
  // would make 300.
  popup.takeDouble();  // an impatient finger
  EXPECT_EQ(window(), "Ad_Break_Popup");
  wait(5.5f);
  EXPECT_EQ(window(), "");
  EXPECT_EQ(gold(), before + 200);
  // The hero came with the same offer, but doubling leaves him single.
  EXPECT_EQ(heroes(), owned + 1);
  EXPECT_EQ(savedGold(), before + 200);
}

}  // namespace
