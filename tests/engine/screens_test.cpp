// Windows, popups and panels: order of hooks, history, queue, and what happens when hooks open and close others.
#include "engine/ui/screens.h"
#include "engine/motion/tween.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

std::string said;
void say(const std::string& what) { said += (said.empty() ? "" : " ") + what; }
// Hands back what the hooks wrote and empties the text in the same step, so an expectation covers
// just what happened since the last call. A bare heard() throws away what the setup caused.
std::string heard() { return std::exchange(said, {}); }

struct Note : WindowProperties {
  explicit Note(std::string t = {}) : text(std::move(t)) {}
  std::string text;
};
// Writes its hooks into the common text as they are called. onSet and onHide run inside their
// hook, after its own entry, so what they open or close stands behind that entry.
struct Screen : Window<Note> {
  std::string name;
  std::function<void()> onSet, onHide;
  std::string label() const { return name + (hasProperties() && !properties().text.empty() ? ":" + properties().text : ""); }
  void created() override {
    name = node().name;
    say("created-" + name);
  }
  void enabled() override { say("enabled-" + name); }
  void firstFrame() override { say("first-" + name); }
  void propertiesSet() override {
    say("set-" + label());
    if (onSet) onSet();
  }
  void shown() override { say("shown-" + name); }
  void transitionFinished() override { say("finished-" + name); }
  void hiding() override {
    say("hiding-" + name);
    if (onHide) onHide();
  }
  void disabled() override { say("disabled-" + name); }
};
struct Bar : Panel<> {};
// Lasts 0.1 seconds and changes nothing that can be seen, alike for coming and going, as the
// direction is ignored. A new play() first kills the running tween, so that two do not run side by
// side.
struct Fade : ScreenTransition {
  void play(bool, std::function<void()> done) override {
    killTweens(*this);
    tween(*this, {.seconds = 0.1f, .unscaled = true, .done = std::move(done)});
  }
  void stop() override { killTweens(*this); }
};

struct Screens : testing::Test {
  Runtime run;
  ScreenFrame* frame = nullptr;
  Node* shelf = nullptr;
  void SetUp() override {
    frame = &run.scene().addChild("Frame").add<ScreenFrame>();
    shelf = &run.scene().addChild("Shelf");
    // Nodes under an inactive parent are created but not enabled, so a screen's "enabled" has to
    // come from the frame that opens it.
    shelf->setActive(false);
    heard();
  }
  // Sets popup and adds the transition before createNow() and the registration, so both find them
  // in place. The created hook runs inside createNow(), though the shelf is inactive.
  template <class T = Screen> T& make(const char* id, bool popup = false, bool fades = false) {
    Node& node = shelf->addChild(id);
    T& screen = node.add<T>();
    screen.popup = popup;
    if (fades) node.add<Fade>();
    node.createNow();
    frame->registerScreen(id, screen);
    return screen;
  }
  void wait(int frames = 1) {
    while (frames-- > 0) run.frame();
  }
  std::string current() { return frame->currentWindow() ? frame->currentWindow()->screenId() : "none"; }
};

TEST_F(Screens, HooksComeInTheirOrder) {
  make("A");
  EXPECT_EQ(heard(), "created-A");
  // Enabled, set and shown run inside openWindow(); the first frame and the finish need frames of
  // the runtime, even for a screen without a transition.
  frame->openWindow("A", Note("x"));
  EXPECT_EQ(heard(), "enabled-A set-A:x shown-A");
  wait(2);
  EXPECT_EQ(heard(), "first-A finished-A");
  frame->closeWindow("A");
  EXPECT_EQ(heard(), "hiding-A disabled-A");
  frame->openWindow("A");
  wait(2);
  EXPECT_EQ(heard(), "enabled-A set-A shown-A finished-A") << "the first frame comes once; without a record there is none";
  frame->openWindow("unknown");
  EXPECT_EQ(current(), "A");
}

TEST_F(Screens, AWindowComesBackWithItsRecord) {
  make("A"), make("B"), make("P", true);
  frame->openWindow("A", Note("1"));
  heard();
  frame->openWindow("B");
  EXPECT_EQ(heard(), "hiding-A disabled-A enabled-B set-B shown-B");
  frame->openWindow("P");
  EXPECT_EQ(heard(), "enabled-P set-P shown-P") << "a popup leaves the window below in sight";
  frame->closeCurrentWindow();
  EXPECT_EQ(heard(), "hiding-P disabled-P set-B") << "the hook runs again, though the window was never hidden";
  // B is already in front, so it gets no second entry in the history: the single close below leads
  // straight to A.
  frame->openWindow("B", Note("2"));
  EXPECT_EQ(heard(), "set-B:2") << "the same again: only the record changes";
  frame->closeWindow("B");
  EXPECT_EQ(heard(), "hiding-B disabled-B enabled-A set-A:1 shown-A");
  frame->openWindow("P");
  // The history is now A, P, B, with B alone in sight. Taking P out of the middle therefore runs
  // no hook, and the close of B passes on to A, which still has its first record.
  frame->openWindow("B");
  heard();
  frame->closeWindow("P");  // a covered one leaves the history
  EXPECT_EQ(heard(), "");
  frame->closeWindow("B");
  EXPECT_EQ(heard(), "hiding-B disabled-B enabled-A set-A:1 shown-A");
  frame->openWindow("B");
  heard();
  frame->closeAllWindows();
  EXPECT_EQ(heard(), "hiding-B disabled-B");
  EXPECT_EQ(current(), "none");
}

TEST_F(Screens, ThePopupsOfOneMomentComeOneAfterTheOther) {
  // The assignment binds tighter than the comma, so waits is set for the two popups and not for
  // Victory.
  make("Victory"), make("Unlock", true).waits = true, make("Rate", true).waits = true;
  frame->openWindow("Victory");
  frame->openWindow("Unlock", Note("1"));
  // For a screen that waits, a second opening does not change the record, as it did for B above:
  // it queues as an opening of its own, with its own record.
  frame->openWindow("Unlock", Note("2"));
  frame->openWindow("Rate");
  heard();
  frame->closeCurrentWindow();
  EXPECT_EQ(heard(), "hiding-Unlock disabled-Unlock enabled-Unlock set-Unlock:2 shown-Unlock");
  frame->closeCurrentWindow();
  EXPECT_EQ(heard(), "hiding-Unlock disabled-Unlock enabled-Rate set-Rate shown-Rate");
  frame->closeCurrentWindow();
  EXPECT_EQ(heard(), "hiding-Rate disabled-Rate set-Victory");
}

TEST_F(Screens, APanelOfTheWindowInFrontGoesWithItAndFirstAtTheBackKey) {
  make("A"), make("P", true);
  auto& bar = make<Bar>("Bar");
  auto& detail = make<Bar>("Detail");
  detail.ofWindow = true;
  frame->openWindow("A");
  frame->showPanel("Bar");
  frame->showPanel("Detail");
  frame->inFront()->back();
  EXPECT_TRUE(bar.isVisible() && !detail.isVisible());
  frame->showPanel("Detail");
  frame->openWindow("P");
  EXPECT_FALSE(detail.isVisible()) << "something came over its window";
  // This key takes P, the next one Detail, the last one A. With no window left, inFront() is null.
  frame->inFront()->back();
  frame->showPanel("Detail");
  frame->inFront()->back();
  frame->inFront()->back();
  EXPECT_EQ(frame->inFront(), nullptr);
}

TEST_F(Screens, WhatAHookOpensIsNotLost) {
  make("A");
  auto& reward = make("Reward", true);
  make("Vip", true).waits = true;
  make("Next");
  frame->openWindow("A");
  // The hook runs before Reward's node is switched off, so Vip opens in the middle of the close. A
  // gets no set hook, since Vip already lies over it when the close goes on.
  reward.onHide = [this] { frame->openWindow("Vip"); };
  frame->openWindow("Reward");
  heard();
  reward.requestClose();
  EXPECT_EQ(current(), "Vip");
  EXPECT_EQ(heard(), "hiding-Reward enabled-Vip set-Vip shown-Vip disabled-Reward");
  frame->closeAllWindows();
  heard();
  reward.onHide = nullptr;
  // Both calls run inside openWindow("Reward"). The opening is given up after the set hook, which
  // is why no shown-Reward follows, and Reward keeps no entry in the history.
  reward.onSet = [&] {
    reward.requestClose();
    frame->openWindow("Next");
  };  // closes itself while it opens
  frame->openWindow("Reward");
  EXPECT_EQ(heard(), "enabled-Reward set-Reward hiding-Reward disabled-Reward enabled-Next set-Next shown-Next");
  EXPECT_EQ(frame->dump(), "windows: Next\nwaiting:\npanels:");
}

TEST_F(Screens, TransitionsTakeTimeButStatesDoNot) {
  make("A");
  auto& p = make("P", true, true);
  make("Q", true, true);
  frame->openWindow("A");
  frame->openWindow("P");
  EXPECT_TRUE(p.isInTransition());
  wait(10);
  EXPECT_FALSE(p.isInTransition());
  heard();
  // The states change at once: A hears its set hook as the window in front, while P's node stays
  // enabled until its fade is over.
  frame->closeWindow("P");
  EXPECT_EQ(heard(), "hiding-P set-A");
  frame->openWindow("Q");  // while the other one still fades
  EXPECT_EQ(current(), "Q");
  // The leave that was still going on is ended first, hence disabled-P before enabled-P. P has had
  // its first frame already, so only its finish comes later.
  frame->openWindow("P", Note("new"));  // back before it was gone
  EXPECT_EQ(heard(), "enabled-Q set-Q shown-Q disabled-P enabled-P set-P:new shown-P");
  wait(10);
  EXPECT_EQ(heard(), "first-Q finished-Q finished-P");
  EXPECT_TRUE(p.node().active());
  frame->closeWindow("P");
  frame->closeAllWindows(false);
  EXPECT_FALSE(p.node().active()) << "without animation also those that were leaving are gone";
}

TEST_F(Screens, ANewRecordDoesNotHoldUpAScreenThatIsComing) {
  // Runs once without and once with a transition. The second opening comes before any frame, so
  // the record changes while the screen is still coming, and the finish must still be told.
  for (bool fades : {false, true}) {
    auto& screen = make(fades ? "F" : "A", false, fades);
    frame->openWindow(screen.name, Note("1"));
    frame->openWindow(screen.name, Note("2"));
    wait(10);
    EXPECT_FALSE(screen.isInTransition());
    EXPECT_TRUE(heard().ends_with("finished-" + screen.name));
  }
}

TEST_F(Screens, AHastyTapIsNotForWhatHasJustCome) {
  int below = 0, bought = 0;
  auto add = [](Screen& screen, int& count, Screen* closes) {
    auto made = std::make_unique<Node>("Buy");
    made->setBox(std::make_unique<Box>());
    auto& button = screen.node().addChild(std::move(made)).add<Button>();
    button.clicked.add(nullptr, [&count, closes] {
      ++count;
      if (closes) closes->requestClose();
    });
  };
  auto& a = make("A");
  auto& p = make("P", true, true);
  add(a, below, nullptr);
  add(p, bought, &p);
  // Press and release arrive before the same frame, but the hub shows them in two, one after the
  // other; hence the two frames.
  auto tap = [&] {
    input().press(0, {640, 360});
    input().release(0, {640, 360});
    wait(2);
  };
  frame->openWindow("A");
  frame->openWindow("P");
  wait(1);
  tap();
  EXPECT_EQ(bought, 0) << "still coming";
  wait(10);
  tap();
  EXPECT_EQ(bought, 0) << "it has just come";
  wait(20);
  tap();
  tap();
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(below, 0) << "the screen that leaves is still in the way";
  wait(10);
  tap();
  EXPECT_EQ(below, 0) << "it is gone, but the finger still meant it";
  wait(30);
  tap();
  tap();
  EXPECT_EQ(below, 2);
  frame->openWindow("A", Note("new"));
  tap();
  EXPECT_EQ(below, 2) << "nobody has read the new record";

  p.deafFor = 1;  // and who taps all over the field means nothing for a while
  frame->openWindow("P");
  // P still ignores the tap after these 50 frames and takes the one after 72: 50 here, 2 in the
  // tap, 20 more.
  wait(50);
  tap();
  EXPECT_EQ(bought, 1);
  wait(20);
  tap();
  EXPECT_EQ(bought, 2);
}

TEST_F(Screens, TheDarkBelowThemHoldsWhileOneFollowsAnother) {
  make("Shop");
  make("Gift", true);
  // Multiplies what each image lets through: two dimmers with alpha 0.5 give 0.25. So a handover
  // in which two overlap is measured as a whole.
  auto light = [&] {  // what passes through
    float share = 1;
    run.scene().eachInChildren<Image>([&](Image& dimmer) { share *= 1 - dimmer.colour.a; });
    return share;
  };
  frame->openWindow("Shop");
  wait(30);
  float usual = light();
  EXPECT_LT(usual, 0.8f);
  frame->openWindow("Gift");
  EXPECT_TRUE(isPointerOverUi({100, 100})) << "nobody taps through it, not even in this frame";
  // Gift comes during the first 20 frames and goes during the other 20. Each frame is compared, so
  // a flicker of a single one is found.
  for (int i = 0; i < 40; i++) {
    if (i == 20) frame->closeWindow("Gift");
    wait();
    EXPECT_NEAR(light(), usual, 0.01f) << i;
  }
  frame->clearDimmer();
  wait(30);
  frame->closeWindow("Shop");
  wait();
  EXPECT_EQ(light(), 1) << "it does not come back";
}

TEST_F(Screens, MayOpenWhileTheirSceneIsStillBeingMade) {
  struct Mode : Component {
    Screen* screen = nullptr;
    void created() override {
      auto& frame = node().add<ScreenFrame>();
      frame.registerScreen("Main", *screen);
      frame.openWindow("Main");
      say("created-mode");
    }
    void enabled() override { say("enabled-mode"); }
  };
  Screen& screen = shelf->addChild("Main").add<Screen>();
  screen.node().createNow();
  Node& scene = run.scene().addChild("New");
  scene.setActive(false);
  // The scene is still inactive, so Mode's created hook waits for setActive(true) and finds the
  // pointer set.
  scene.add<Mode>().screen = &screen;
  heard();
  scene.setActive(true);
  EXPECT_EQ(heard(), "enabled-Main set-Main shown-Main created-mode enabled-mode");
  // destroy() does not act at once: the next frame still runs Main's first-frame and finished
  // hooks, and then disables it.
  scene.destroy();
  wait(1);
  EXPECT_EQ(heard(), "first-Main finished-Main disabled-Main") << "the screens go with their frame";
}

TEST_F(Screens, PanelsAndOverlaysStandOutsideTheHistory) {
  make("A");
  auto& bar = make<Bar>("Bar");
  auto& first = make<Bar>("First");
  auto& loading = make("Loading");
  loading.overlay = true;
  loading.priority = PanelPriority::Blocker;
  loading.node().add<Image>().touch = true;
  bar.node().box()->order = 1;
  frame->openWindow("A");
  frame->showScreen("Bar");
  frame->showPanel("First");
  EXPECT_LT(first.node().siblingIndex(), bar.node().siblingIndex());
  heard();
  // openWindow() takes an overlay too, but leaves it out of the history, so A remains the current
  // window.
  frame->openWindow("Loading");
  EXPECT_TRUE(isPointerOverUi({100, 100})) << "nobody taps through it, not even in this frame";
  EXPECT_EQ(current(), "A");
  frame->closeWindow("Loading");
  EXPECT_EQ(heard(), "enabled-Loading set-Loading shown-Loading hiding-Loading disabled-Loading")
      << "A's hook does not run again";
  EXPECT_TRUE(frame->isPanelOpen("Bar"));
  frame->closeAllWindows();
  EXPECT_TRUE(bar.isVisible());
  bar.requestClose();
  EXPECT_FALSE(frame->isPanelOpen("Bar"));
}

}  // namespace
