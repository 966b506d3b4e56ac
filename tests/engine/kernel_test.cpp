// The kernel's promises: order of hooks, deferred destruction, contained failures, clocks, routines, jobs, tweens, signals.
#include "engine/globals/signal.h"
#include "engine/globals/time.h"
#include "engine/motion/tween.h"
#include "engine/tree/node.h"
#include "engine/tree/routine.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace {
using namespace engine;

// Shared by every Teller and Grower, in the order the hooks ran. It outlives a single test, so
// SetUp clears it.
std::vector<std::string> told;
void tell(const std::string& what) { told.push_back(what); }
// Reading also empties the record, so each expectation sees just what happened since the one
// before.
std::string all() {
  std::string text;
  for (auto& t : told) text += (text.empty() ? "" : " ") + t;
  told.clear();
  return text;
}

struct Teller : Component {
  void created() override { tell("created-" + node().name); }
  void enabled() override { tell("enabled-" + node().name); }
  void firstFrame() override { tell("first-" + node().name); }
  // Told on request only, else every frame would bury the hooks that come once.
  void frame() override {
    if (frames) tell("frame-" + node().name);
  }
  void lateFrame() override {
    if (frames) tell("late-" + node().name);
  }
  void disabled() override { tell("disabled-" + node().name); }
  void destroyed() override { tell("destroyed-" + node().name); }
  int startPriority() const override { return priority; }
  int priority = 0;
  bool frames = false;
};

// With the fixed step a frame is 0.02 s of game time, whatever the machine needs for it. The
// counts of frames and ticks below rest on that.
struct Kernel : testing::Test {
  Runtime run{{.step = 0.02f, .seed = 1}};
  Node& make(const char* name) {
    Node& node = run.scene().addChild(name);
    node.add<Teller>();
    return node;
  }
  void SetUp() override { told.clear(); }
};

TEST_F(Kernel, HooksComeInTheirOrder) {
  Node& a = make("a");
  Node& b = make("b");
  // The lower priority goes first, but for firstFrame alone: created, enabled, frame and lateFrame
  // keep the order in which the nodes were added.
  b.need<Teller>().priority = -1;
  EXPECT_EQ(all(), "created-a enabled-a created-b enabled-b");
  run.frame();
  EXPECT_EQ(all(), "first-b first-a");
  a.need<Teller>().frames = b.need<Teller>().frames = true;
  run.frame();
  EXPECT_EQ(all(), "frame-a frame-b late-a late-b");
  // Switching off is told at once, ahead of the next frame's hooks.
  b.setActive(false);
  run.frame();
  EXPECT_EQ(all(), "disabled-b frame-a late-a");
  Ref<Node> seen = a;
  // Destruction is deferred. find misses the node immediately, yet the Ref holds and the node
  // still gets its frame and lateFrame before disabled and destroyed. After that frame the Ref is
  // empty, and using it throws.
  a.destroy();
  EXPECT_TRUE(seen);
  EXPECT_EQ(run.scene().find("a"), nullptr) << "nothing finds what is destroyed";
  run.frame();
  EXPECT_EQ(all(), "frame-a late-a disabled-a destroyed-a");
  EXPECT_FALSE(seen);
  EXPECT_THROW(seen->setActive(true), Error);
}

TEST_F(Kernel, AnInactiveObjectIsCreatedAtItsFirstActivation) {
  auto node = std::make_unique<Node>("late");
  // Inactive before it joins the scene, so adding the Teller calls no hook, not even created.
  node->setActive(false);
  Node& added = run.scene().addChild(std::move(node));
  added.add<Teller>();
  run.frame();
  EXPECT_EQ(all(), "");
  added.setActive(true);
  run.frame();
  // Off and on again repeats disabled and enabled, while created and firstFrame stay single.
  added.setActive(false);
  added.setActive(true);
  run.frame();
  EXPECT_EQ(all(), "created-late enabled-late first-late disabled-late enabled-late");
}

struct Grower : Component {
  void appPaused(bool) override { grow(); }
  void appQuit() override { grow(); }
  void grow() {
    // Twenty additions make the node's component list grow while the Runtime is walking it to tell
    // the others. A walk that held on to old places in the list would break here.
    for (int i = 0; i < 20; i++) node().add<Component>();
    tell("grown");
  }
};
TEST_F(Kernel, WhoHearsThatTheProgramPausesOrEndsMayAddComponents) {
  Runtime inner({.step = 0.02f, .seed = 1});
  auto& node = inner.scene().addChild("grower");
  for (int i = 0; i < 3; i++) node.add<Grower>();
  inner.setPaused(true);
  EXPECT_EQ(all(), "grown grown grown");
  // 3 Growers, and 3 times 20 components added by them. The added ones are plain and do not grow
  // further.
  EXPECT_EQ(node.components().size(), 63u);
}

// Fails in the one hook whose name it was given and does nothing in the others.
struct Failing : Component {
  std::string where;
  explicit Failing(std::string w = {}) : where(std::move(w)) {}
  void hook(const char* name) {
    if (where == name) fail(where + " fails");
  }
  void enabled() override { hook("enabled"); }
  void firstFrame() override { hook("firstFrame"); }
  void frame() override { hook("frame"); }
  void lateFrame() override { hook("lateFrame"); }
  void disabled() override { hook("disabled"); }
  void destroyed() override { hook("destroyed"); }
};
TEST_F(Kernel, AFailureEndsItsCallbackOnlyAndIsToldOnce) {
  for (std::string hook : {"enabled", "firstFrame", "frame", "lateFrame", "disabled", "destroyed"}) {
    clearRecentLog();
    // The node bears the hook's name too, which is why the expected message repeats it, as in
    // "frame: frame fails".
    Node& node = run.scene().addChild(hook);
    node.adopt(std::make_unique<Failing>(hook));
    Node& witness = make("witness");
    run.frame();
    // Switched on after the first frame, so the words looked for come from the second one, after a
    // failing enabled or firstFrame.
    witness.need<Teller>().frames = true;
    run.frame();
    EXPECT_NE(all().find("frame-witness late-witness"), std::string::npos) << hook;
    node.destroy();
    witness.destroy();
    run.frame();
    // By now a failing frame or lateFrame has had several chances, yet the log may hold a single
    // error.
    run.frame();
    ASSERT_EQ(recentLog(LogLevel::Error).size(), 1u) << hook;
    EXPECT_EQ(recentLog(LogLevel::Error)[0], hook + ": " + hook + " fails");
  }
}

// The size of steps tells how far the routine came: 1 and 2 inside inner, 12 after the first long
// wait, 112 after the second.
struct Worker : Component {
  int steps = 0;
  Routine inner() {
    ++steps;
    co_await Seconds(0.01f);
    ++steps;
  }
  Routine work() {
    co_await inner();
    co_await Seconds(0.05f);
    steps += 10;
    co_await Seconds(0.05f);
    steps += 100;
  }
  Routine fails() {
    co_await NextFrame();
    fail("no good");
  }
};
TEST_F(Kernel, RoutinesRunAtOnceAndDieWithTheirOwner) {
  Worker& w = run.scene().addChild("worker").add<Worker>();
  // start runs the body up to its first wait, here the one within inner, so steps is 1 before any
  // frame.
  RoutineHandle handle = w.start(w.work());
  EXPECT_EQ(w.steps, 1);
  run.frame();
  EXPECT_EQ(w.steps, 2) << "the next frame, never the same one";
  // Waiting in Seconds follows game time: ten stopped frames bring the 0.05 s no nearer. Three
  // running ones, 0.06 s, then do.
  timeScale().stop(TimeScale::Pause, true);
  for (int i = 0; i < 10; i++) run.frame();
  EXPECT_EQ(w.steps, 2);
  timeScale().stop(TimeScale::Pause, false);
  for (int i = 0; i < 3; i++) run.frame();
  EXPECT_EQ(w.steps, 12);
  EXPECT_TRUE(handle.isRunning());
  // Switching the node off ends the routine for good; switching it on does not take it up again.
  // Otherwise the ten frames, 0.2 s, would add the last 100.
  w.node().setActive(false);
  w.node().setActive(true);
  for (int i = 0; i < 10; i++) run.frame();
  EXPECT_EQ(w.steps, 12) << "switched off, it ended";
  EXPECT_FALSE(handle.isRunning());
  clearRecentLog();
  w.start(w.fails());
  run.frame();
  run.frame();
  EXPECT_EQ(recentLog(LogLevel::Error).size(), 1u);
}

TEST_F(Kernel, JobsAndTweensKeepTheirTimesAndOwners) {
  Worker& w = run.scene().addChild("worker").add<Worker>();
  int ticks = 0, once = 0, real = 0;
  float glide = 0;
  // Ten frames are 0.2 s, five periods of 0.04 s. The sixth tick shows that the first one does not
  // wait for a whole period.
  JobHandle tick = every(0.04f, [&] { ++ticks; }, &w);
  after(0.05f, [&] { ++once; }, &w);
  // It has no owner and runs on real time, so it goes on ticking while the pause holds the others.
  schedule({.seconds = 0.02f, .period = 0.02f, .realTime = true}, [&] { ++real; });
  tween(w, {.seconds = 0.1f, .ease = Ease::Linear, .step = [&](float t) { glide = t; }});
  for (int i = 0; i < 10; i++) run.frame();
  EXPECT_EQ(ticks, 6);
  EXPECT_EQ(once, 1);
  EXPECT_FLOAT_EQ(glide, 1);
  timeScale().stop(TimeScale::Pause, true);
  int before = real;
  run.frame();
  EXPECT_EQ(real, before + 1);
  EXPECT_EQ(ticks, 6);
  timeScale().stop(TimeScale::Pause, false);
  tick.pause();
  for (int i = 0; i < 5; i++) run.frame();
  EXPECT_EQ(ticks, 6);
  tick.resume();
  // The node lives on through the next frame, so one more tick is allowed, 7 at most. The five
  // frames would bring more if the job outlived its owner.
  w.node().destroy();
  for (int i = 0; i < 5; i++) run.frame();
  EXPECT_LE(ticks, 7);
  EXPECT_FALSE(tick.isAlive());
}

struct Number : Signal<int> {};
TEST_F(Kernel, SignalsAllowEverythingInsideADispatch) {
  std::string heard;
  auto& s = signal<Number>();
  Worker& owner = run.scene().addChild("owner").add<Worker>();
  // Declared ahead of the first listener, which removes this connection from inside a dispatch.
  Connection second;
  s.add(nullptr, [&](int n) {
    heard += 'a';
    // Without this condition the inner dispatch would start another one without end.
    if (n == 1) {
      second.remove();
      s.add(nullptr, [&](int) { heard += 'c'; });
      s.dispatch(2);
    }
  });
  second = s.add(nullptr, [&](int) { heard += 'b'; });
  s.add(&owner, [&](int) { heard += 'o'; });
  s.add(nullptr, [&](int n) {
    if (n == 3) fail("a listener");
  });
  s.add(nullptr, [&](int) { heard += 'e'; });
  // The outer dispatch gives a, the inner one aoec, then the outer goes on with o and e. The
  // listener added on the way hears the inner dispatch but not the outer one that was already
  // under way.
  s.dispatch(1);
  EXPECT_EQ(heard, "aaoecoe") << "removed ones are silent, new ones hear the next dispatch";
  heard.clear();
  // A listener ends with its owner, once a frame has carried out the destruction. In the dispatch
  // of 3, the one that fails does not keep e and c from hearing.
  owner.node().destroy();
  run.frame();
  s.dispatch(3);
  EXPECT_EQ(heard, "aec");
}

TEST_F(Kernel, OneOwnerOfTheTimeScale) {
  auto& t = timeScale();
  t.setSpeed(2);
  t.aim(true);
  EXPECT_EQ(t.value(), 0.5f);
  // Each reason to stop is held apart: ending the pause leaves the tutorial's stop in force, so
  // the value stays 0. The speed of 2 is kept meanwhile and returns at the end.
  t.stop(TimeScale::Tutorial, true);
  t.stop(TimeScale::Pause, true);
  t.stop(TimeScale::Pause, false);
  EXPECT_EQ(t.value(), 0);
  t.stop(TimeScale::Tutorial, false);
  t.aim(false);
  EXPECT_EQ(t.value(), 2);
}

TEST(FewPictures, AreNoSlowMotion) {
  // Not headless, so frames follow the real clock here and the sleeps count.
  Runtime run{{.headless = false}};
  double begin = realNow(), last = begin;
  run.frame();
  // Sleeps, runs one frame and returns the real seconds since the last measurement minus the game
  // seconds gained, that is, the time the game dropped.
  auto secondsLost = [&](int milliseconds) {
    double before = engine::clock().now;
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    double now = realNow();
    run.frame();
    EXPECT_LT(dt(), 0.026f) << "shots and monsters meet as they do elsewhere";
    EXPECT_EQ(engine::clock().shown, before) << "the player answers the picture before";
    return now - std::exchange(last, now) - (engine::clock().now - before);
  };
  double lost = 0;
  while (realNow() < begin + 1) lost += secondsLost(10);
  lost += secondsLost(90);
  EXPECT_GT(lost, 0.02) << "one that hangs, as a window comes, must not skip how it comes";
  // With the second of short frames, the six long ones make about 1.54 s, so the bound is near 0.1
  // s. Dropping time in every long frame would go well past it.
  for (int i = 0; i < 5; i++) lost += secondsLost(90);
  EXPECT_LT(lost, (last - begin) / 20 + 0.02) << "but many cost little time";
  defineTemplate("scenes/next", "<Object name=\"next\"/>");
  run.loadScene("next");
  for (int i = 0; i < 2; i++) run.frame();
  // Measured anew, so the time spent loading does not count as lost.
  last = realNow();
  EXPECT_GT(secondsLost(90), 0.02) << "the first ones of a scene always take long";
  // What matters is the check of dt inside the call: 17 ms at double speed are 34 ms of game time,
  // more than one step may cover.
  timeScale().setSpeed(2);
  secondsLost(17);  // in more frames, not in longer ones
}

TEST_F(Kernel, TheCalendarCountsDays) {
  DateTime d = DateTime::of(2026, 12, 25, 23, 59, 58);
  EXPECT_EQ(d.write(), "12/25/2026 23:59:58");
  EXPECT_EQ(d.weekday(), 5);
  // Three seconds after 23:59:58 it is 00:00:01 of the next day.
  EXPECT_EQ(d.plusSeconds(3).dayNumber(), d.dayNumber() + 1);
  EXPECT_EQ(DateTime::fromBinary(d.binary()), d);
  // Ticks are counted from long before 1970; this value pins both their origin and their unit.
  EXPECT_EQ(DateTime::of(1970, 1, 1).ticks, 621355968000000000);
  setUtcNow(d);
  // 150 frames of 0.02 s are 3 s, enough to carry the clock past midnight.
  for (int i = 0; i < 150; i++) run.frame();
  EXPECT_EQ(utcNow().dayNumber(), d.dayNumber() + 1);
}
}  // namespace
