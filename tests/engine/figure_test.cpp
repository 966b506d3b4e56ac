// What plays: events once, in order and before the completion, whatever listeners do meanwhile; skins, poses and curves;
// effects and the small components that move an object and take it away.
#include "engine/figures/figure.h"
#include "engine/drawing/batch.h"
#include "engine/figures/effect.h"
#include "engine/figures/figure_data.h"
#include "engine/globals/time.h"
#include "engine/motion/curve.h"
#include "engine/motion/motion.h"
#include "engine/templates/despawn.h"
#include "engine/templates/pool.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

struct FigureTest : testing::Test {
  // A frame is 0.02 seconds, so the tests can count time in frames.
  Runtime run{{.step = 0.02f, .seed = 1}};
  std::string told;
  void SetUp() override { clearRecentLog(); }

  void tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
  // Hands over what was told and empties it, so each check sees only what came since the last one.
  std::string all() { return std::exchange(told, {}); }
  void listen(Figure& figure) {
    figure.onStart.add(nullptr, [this](Figure&, const Figure::Entry& e) { tell("start-" + e.name); });
    figure.onEvent.add(nullptr,
                       [this](Figure&, const Figure::Entry& e, const std::string& event) { tell(e.name + ":" + event); });
    figure.onComplete.add(nullptr, [this](Figure&, const Figure::Entry& e) { tell("end-" + e.name); });
  }
  // The object sleeps until figure, animation and listeners are set. Otherwise the start of the
  // first animation would be told before anybody listens. With an empty animation nothing starts
  // by itself.
  Figure& make(const char* id, const char* animation = "idle") {
    Node& node = run.scene().addChild(id);
    node.setActive(false);
    Figure& figure = node.add<Figure>();
    figure.figure = id;
    figure.animation = animation;
    listen(figure);
    node.setActive(true);
    return figure;
  }
};

TEST_F(FigureTest, EventsComeOnceInOrderAndBeforeTheEnd) {
  struct Case {
    const char *figure, *animation;
    bool loops;
    // The same animation is cut into small steps, into even ones and into a single step longer
    // than all of it, and the events must be the same. Looping, one step of 1.7 seconds passes two
    // ends and the event of the third pass.
    std::vector<float> steps;
    const char* expected;
  };
  const Case cases[] = {
      {"M1", "atk1", false, {0.29f, 0.02f, 0.2f, 0.1f, 1, 1}, "start-atk1 atk1:1 end-atk1"},
      {"M1", "atk1", false, {0.3f, 0.3f, 0.3f}, "start-atk1 atk1:1 end-atk1"},
      {"M1", "atk1", false, {5}, "start-atk1 atk1:1 end-atk1"},
      {"M1", "atk1", true, {1.7f}, "start-atk1 atk1:1 end-atk1 atk1:1 end-atk1 atk1:1"},
      {"B1", "atk1", false, {0.9f, 0.9f}, "start-atk1 atk1:1 atk1:1 atk1:1 end-atk1"},
      {"Rova",
       "skill1",
       false,
       {1.5f, 1},
       "start-skill1 skill1:attack skill1:attack skill1:attack skill1:attack skill1:rung end-skill1"},
      {"Frank", "skill1", true, {0.1f, 0.1f, 0.7f}, "start-skill1 skill1:1 end-skill1 skill1:1"},
      {"M1", "idle", true, {1.61f, 1.6f}, "start-idle end-idle end-idle"},
  };
  for (auto& c : cases) {
    Figure& figure = make(c.figure, "");
    // The start is told here and not in make(), as the figure was made without an animation.
    figure.play(c.animation, c.loops);
    for (float seconds : c.steps) figure.advance(seconds);
    EXPECT_EQ(all(), c.expected) << c.figure << " " << c.animation;
  }
}

TEST_F(FigureTest, PlayingTheSameAgainDoesNothingRestartingDoes) {
  Figure& figure = make("M1");
  EXPECT_EQ(all(), "start-idle");
  figure.play("atk1", false);
  figure.advance(0.4f);
  figure.play("atk1", false);
  // Asking for what already plays leaves its time alone, so game code may call play in every
  // frame.
  EXPECT_FLOAT_EQ(figure.current()->time, 0.4f);
  figure.restart("atk1", false);
  // Restarting goes back to the beginning and tells the start and the events again.
  EXPECT_FLOAT_EQ(figure.current()->time, 0);
  figure.advance(0.7f);
  EXPECT_TRUE(figure.isComplete());
  figure.play("atk1", false);  // also when it has ended
  EXPECT_TRUE(figure.isComplete());
  EXPECT_EQ(all(), "start-atk1 atk1:1 start-atk1 atk1:1 end-atk1");  // the replaced ones never end
}

TEST_F(FigureTest, WhatIsReplacedOrClearedNeverEnds) {
  Figure& figure = make("B1", "");
  // B1 has three events in this animation. The first one switches to another animation, so the two
  // others and the end must not be told, although the step of 5 seconds would have reached them.
  figure.onEvent.add(nullptr, [](Figure& f, const Figure::Entry&, const std::string&) { f.play("die", false); });
  figure.play("atk1", false);
  figure.advance(5);
  EXPECT_EQ(all(), "start-atk1 atk1:1 start-die");
  EXPECT_FLOAT_EQ(figure.current()->time, 0);  // begins cleanly, without the rest of the frame
  figure.clear();
  // A figure that plays nothing counts as complete, so nobody waits for it in vain.
  EXPECT_TRUE(figure.isComplete());
  EXPECT_EQ(figure.current(), nullptr);
  figure.advance(5);
  EXPECT_EQ(all(), "");
}

TEST_F(FigureTest, ListenersMayEndTheFigure) {
  using Act = void (*)(Figure&);
  // Each of these ends the playing from within the event that it is telling. The step still has
  // two events and an end ahead of it, and none of them may follow.
  for (Act act : {Act([](Figure& f) { f.node().destroy(); }), Act([](Figure& f) { f.node().setActive(false); }),
                  Act([](Figure& f) { f.clear(); }), Act([](Figure& f) {
                    f.node().setActive(false);
                    f.node().setActive(true);
                  }),
                  Act([](Figure& f) { f.setFigure(""); })}) {
    Figure& figure = make("B1", "");
    figure.onEvent.add(nullptr, [act](Figure& f, const Figure::Entry&, const std::string&) { act(f); });
    figure.play("atk1", false);
    figure.advance(5);
    EXPECT_EQ(all(), "start-atk1 atk1:1");
    // A frame later nothing more may come either, not even from the figure that was put to sleep
    // and woken, because it has no animation of its own to begin.
    run.frame();
    EXPECT_EQ(all(), "");
  }
}

TEST_F(FigureTest, QueuedOnesFollowWithoutAGap) {
  Figure& figure = make("M1", "");
  figure.play("born", false);  // 0.6 s
  figure.queue("atk1", false);
  figure.queue("idle", true);
  figure.advance(0.91f);
  EXPECT_EQ(all(), "start-born end-born start-atk1 atk1:1");
  // 0.91 seconds are 0.6 for the first animation and 0.31 that go on into the next. So nothing is
  // lost at the change, and the event that lies within the 0.31 is told in the same step.
  EXPECT_NEAR(figure.current()->time, 0.31f, 1e-4f);
  figure.advance(0.4f);
  EXPECT_EQ(all(), "end-atk1 start-idle");
  figure.queue("move", true);  // a loop ends with its pass
  // The queue is gone with this call, so after the end of "die" nothing else starts, however long
  // the step.
  figure.play("die", false);   // and who plays anew forgets the queue
  figure.advance(5);
  EXPECT_EQ(all(), "start-die end-die");
  // With nothing running, what is queued starts at once, without waiting for an advance.
  figure.queue("idle", true);  // nothing to wait for
  EXPECT_EQ(all(), "start-idle");
}

TEST_F(FigureTest, UnknownNamesNeverHangTheGame) {
  Figure& figure = make("M1");
  // Takes away the start of the first animation, which is not asked about here.
  all();
  for (int i = 0; i < 2; i++) {
    // An animation that does not exist is told as started and, some frames later, as ended, even
    // when it should loop. Code that waits for the end therefore goes on.
    figure.play("juggle", true);
    figure.advance(0.02f);  // not in the frame in which it was asked for
    EXPECT_EQ(all(), "start-juggle");
    run.frame();
    run.frame();
    EXPECT_EQ(all(), "end-juggle");
    figure.play("idle", true);
    all();
  }
  // The same wrong name is reported once, not each time it is asked for.
  EXPECT_EQ(recentLog(LogLevel::Warning).size(), 1u);
  // Unknown skins and figures are refused, and what was there before stays.
  EXPECT_FALSE(figure.setSkin("set 7"));
  EXPECT_EQ(figure.skin, "default");
  figure.setFigure("Nobody");
  EXPECT_EQ(figure.figure, "M1");
  EXPECT_EQ(figure.length("juggle"), 0);
  EXPECT_TRUE(figure.hasEvent("atk1", "1"));
  EXPECT_FALSE(figure.hasEvent("atk1", "2"));
}

TEST_F(FigureTest, TimeFollowsTheClockAndTheSpeed) {
  Figure& figure = make("M1", "atk1");
  figure.speed = 2;
  run.frame();
  // One frame of 0.02 seconds at double speed. Neither the pause nor a speed of 0 may add to it
  // afterwards.
  EXPECT_NEAR(figure.current()->time, 0.04f, 1e-5f);
  timeScale().stop(TimeScale::Pause, true);
  run.frame();
  timeScale().stop(TimeScale::Pause, false);
  figure.speed = 0;
  run.frame();
  EXPECT_NEAR(figure.current()->time, 0.04f, 1e-5f);
}

TEST_F(FigureTest, BeginsAnewEachTimeUnlessSomethingElseWasAskedFor) {
  Figure& figure = make("M1", "move");
  figure.advance(0.3f);
  figure.node().setActive(false);
  // Sleeping ends what plays, so there is no current animation until something is asked for or the
  // object wakes.
  EXPECT_EQ(figure.current(), nullptr);
  // What is asked for during sleep is kept for the next waking only. After another sleep the
  // figure begins with its own animation again.
  figure.play("born", false);
  figure.node().setActive(true);
  EXPECT_EQ(figure.current()->name, "born");
  figure.node().setActive(false);
  figure.node().setActive(true);
  EXPECT_EQ(figure.current()->name, "move");
  EXPECT_EQ(figure.current()->time, 0);
  // The field is changed without a call to setFigure, so the change can only be noticed in the
  // next advance.
  figure.figure = "chest";  // by hand; without that animation it takes its first
  figure.advance(0.1f);
  EXPECT_EQ(figure.current()->name, "idle_Close");
}

TEST_F(FigureTest, EveryFigureIsWhole) {
  auto ids = FigureData::ids();
  EXPECT_GE(ids.size(), 84u);
  for (auto& id : ids) {
    auto* data = FigureData::load(id);
    ASSERT_TRUE(data) << id;
    for (auto& skin : data->skins) {
      for (auto& part : skin.parts) {
        std::string name = skin.atlas + "/" + part.name;
        // A part without width for its ink or its paint has no such picture and needs none. Every
        // other one must be found in the atlas of its skin.
        EXPECT_TRUE((part.ink.w <= 0 || Sprite::exists(name + ".ink")) &&
                    (part.paint.w <= 0 || Sprite::exists(name + ".paint")))
            << name;
      }
      // Begins at -1, which stands for no animation, so the bounds without one are checked as
      // well.
      for (int a = -1; a < int(data->animations.size()); a++) {
        Rect box = data->bounds(skin, a);
        // The limits are wide. They catch bounds that are empty or that ran off because of a wrong
        // value in the art.
        EXPECT_TRUE(box.w > 10 && box.h > 10 && box.w < 2100 && box.h < 1300)
            << id << " " << skin.name << " " << a << ": " << box.w << "x" << box.h;
      }
    }
  }
  EXPECT_TRUE(recentLog(LogLevel::Warning).empty());
}

TEST_F(FigureTest, FadesAsOnePictureAndCostsNothingOutOfView) {
  using Batch = Painter::Batch;
  Batch& batch = screenBatch();
  // The way of painting is set by the test, as it decides what is painted aside, and put back at
  // the end because all tests share the batch.
  bool before = std::exchange(batch.isSoftware, false);
  // Draws one figure into a fresh batch and gives a letter for each stretch of it, in order.
  // Without quads the answer is "nothing", even if there are stretches.
  auto kinds = [&](Figure& figure, float alpha, float x) {
    batch.begin(1280);
    Painter painter(batch);
    painter.matrix = Mat::translate(x, 400);
    painter.alpha = alpha;
    figure.draw(painter);
    std::string found;
    for (auto& stretch : batch.frame().stretches) found += "PAMK"[stretch.kind];
    return batch.frame().quads ? found : "nothing";
  };
  Figure& figure = make("M1");
  EXPECT_EQ(kinds(figure, 1, 300), "P");
  EXPECT_EQ(kinds(figure, 0.5f, 300), "PAMP");  // the shadow; the figure aside; merged
  // 3000 lies far beyond the 1280 of the screen, so the figure must not leave a single quad.
  EXPECT_EQ(kinds(figure, 1, 3000), "nothing");
  figure.ink = Ink::ghost;
  // This ink needs the whole figure as one picture even at full opacity, so the stretches are
  // those of the faded one.
  EXPECT_EQ(kinds(figure, 1, 300), "PAMP");

  batch.isSoftware = true;  // where the processor paints: once below, and from then on one quad
  EXPECT_EQ(kinds(figure, 1, 300), "KP");
  auto quads = batch.frame().quads;
  // The batch is not begun again, so its count of quads goes on. The same pose at another place
  // may add just one, which shows that the kept picture is used again.
  Painter again(batch);
  again.matrix = Mat::translate(400, 400);
  figure.draw(again);
  EXPECT_EQ(batch.frame().quads, quads + 1);
  batch.isSoftware = before;
}

// Values of the art's own reader.
TEST_F(FigureTest, PosesAreThoseOfTheArt) {
  auto* data = FigureData::load("M1");
  auto& pose = data->pose(data->skins[0], data->animation("atk1"), 0.25f);
  struct {
    const char* bone;
    Mat at;
  } cases[] = {{"torso", {-0.9922f, -0.1243f, -0.1243f, 0.9922f, 3.2222f, -18}},
               {"head", {-0.9713f, -0.1305f, -0.1305f, 0.9713f, 4.9621f, -31.8915f}},
               {"hand_b", {-0.841f, 0.541f, 0.541f, 0.841f, -38.0024f, -57.5227f}}};
  for (auto& c : cases) {
    // The bones of a pose have the same order as those of the skin, so the index found by name
    // serves both. The search has no end of its own: the name must exist.
    std::size_t i = 0;
    while (data->skins[0].bones[i].name != c.bone) ++i;
    auto& m = pose.bones[i];
    EXPECT_NEAR(m.a, c.at.a, 1e-3f) << c.bone;
    EXPECT_NEAR(m.b, c.at.b, 1e-3f) << c.bone;
    EXPECT_NEAR(m.c, c.at.c, 1e-3f) << c.bone;
    EXPECT_NEAR(m.d, c.at.d, 1e-3f) << c.bone;
    // Places are compared more loosely than directions, because they are in pixels and much larger
    // numbers.
    EXPECT_NEAR(m.tx, c.at.tx, 0.02f) << c.bone;
    EXPECT_NEAR(m.ty, c.at.ty, 0.02f) << c.bone;
  }
}

// A number before ~ is the middle of a wave, and after it come height, waves per second and start.
// "1~2,2" at 0.125 is a quarter of a wave: 1 + 2 = 3. "3~1,1,.25" begins a quarter in, at 4. With
// | the wave stays on one side, so "~|-8,.5,0" gives -8.
TEST_F(FigureTest, Curves) {
  // Pairs are time and value. Before the first and after the last the value stays. Between two the
  // way is smooth unless a letter says otherwise: at 0.25 it is 3/16 - 2/64 = 0.15625. With l it
  // is straight, with i it is the square, 0.25 at half the way, with o the reverse, 0.75, with s
  // it jumps at the end, and with b it goes beyond the goal.
  struct {
    const char* text;
    float at, value;
  } cases[] = {
      {"5", 3, 5},
      {"-.5", 0, -0.5f},
      {"~2", 0.25f, 2},
      {"1~2,2", 0.125f, 3},
      {"~|-8,.5,0", 0.5f, -8},
      {"3~1,1,.25", 0, 4},
      {"0:1 .5:3l", 0.25f, 2},
      {"0:1 .5:3l", 9, 3},
      {".2:7 1:9", 0, 7},
      {"0:0 1:1", 0.25f, 0.15625f},
      {"0:0 1:1i", 0.5f, 0.25f},
      {"0:0 1:1o", 0.5f, 0.75f},
      {"0:0 1:1s", 0.99f, 0},
      {"0:0 1:1s", 1, 1},
      {"0:0 1:1b", 0.5f, 1.1125f},
  };
  for (auto& c : cases) {
    Curve curve, again;
    ASSERT_TRUE(Curve::read(c.text, curve)) << c.text;
    EXPECT_NEAR(curve.at(c.at, 1), c.value, 1e-5f) << c.text;
    // What a curve writes must read back as the same curve, however the original text was spelled.
    ASSERT_TRUE(Curve::read(curve.write(), again)) << curve.write();
    EXPECT_EQ(curve, again) << c.text;
  }
  // Every text below is refused, among them times that run backwards and a wave with too many
  // numbers, and the curve keeps its value of 4.
  Curve untouched = 4;
  for (auto* bad : {"", "x", "0:1 b", "1:0 0:1", "0:1q", "~", "~1,2,3,4", "1:"})
    EXPECT_FALSE(Curve::read(bad, untouched)) << bad;
  EXPECT_EQ(untouched.at(0, 1), 4);
}

TEST_F(FigureTest, EffectsTellTheirEventsAndGoBack) {
  Node& node = run.scene().addChild("effect");
  node.setActive(false);
  Effect& effect = node.add<Effect>();
  node.add<DespawnOnComplete>();
  effect.effect = "hit";  // 0.28 s
  // The events are given out of order and must be told by their time. The last lies far behind the
  // end of the effect and is told just before the completion, so that it is not lost.
  effect.events = "0.2:b 0.1:a 9:late";
  effect.onEvent.add(nullptr, [this](Effect&, const std::string& event) { tell(event); });
  // Listeners must still find the effect alive, although the component that takes the object away
  // waits for the same completion.
  effect.onComplete.add(nullptr, [this](Effect& e) { tell(e.isDying() ? "too late" : "end"); });
  node.setActive(true);
  Ref<Node> seen = node;
  // 13 frames are 0.26 seconds, just short of the end, and two more make 0.30.
  for (int i = 0; i < 13; i++) run.frame();
  EXPECT_EQ(all(), "a b");
  EXPECT_TRUE(effect.bounds());
  for (int i = 0; i < 2; i++) run.frame();
  EXPECT_EQ(all(), "late end");
  // The reference turns empty when the object is gone, so it can be asked after the effect itself
  // may no longer be used.
  EXPECT_FALSE(seen);
}

TEST_F(FigureTest, PooledEffectsPlayAnew) {
  defineTemplate("effects/f_hit", R"x(<Object name="f_hit"><Effect effect="hit"/><DespawnOnComplete/></Object>)x");
  Prefab hit = Prefab::load("effects/f_hit");  // 0.28 s
  for (int round = 0; round < 3; round++) {
    Ref<Node> node = take(hit, {1, 1});
    node->need<Effect>().onComplete.add(nullptr, [this](Effect&) { tell("end"); });
    // After 0.26 of its 0.28 seconds the object must still be there, in every round. So a reused
    // effect begins at 0 again.
    for (int i = 0; i < 13; i++) run.frame();
    EXPECT_TRUE(node);
    for (int i = 0; i < 3; i++) run.frame();
    EXPECT_FALSE(node);
  }
  EXPECT_EQ(all(), "end end end end end end");  // 1 + 2 + 3: listeners stay with the object
  // Three rounds, but only one object was made: each take after the first got the one that had
  // gone back.
  EXPECT_EQ(poolCount(hit).made, 1u);
}

TEST_F(FigureTest, DespawnAfterCountsGameTime) {
  Node& node = run.scene().addChild("brief");
  // The component is switched off while its seconds are set, so that its count begins with the
  // right number.
  node.add<DespawnAfter>().setEnabled(false);
  node.need<DespawnAfter>().seconds = 0.05f;
  node.need<DespawnAfter>().setEnabled(true);
  timeScale().stop(TimeScale::Pause, true);
  Ref<Node> seen = node;
  // Nine frames of pause would be 0.18 seconds, more than three times the limit, but they do not
  // count.
  for (int i = 0; i < 9; i++) run.frame();
  timeScale().stop(TimeScale::Pause, false);
  // Two frames are 0.04 seconds and leave the object alive. The third makes 0.06 and passes the
  // 0.05.
  for (int i = 0; i < 2; i++) run.frame();
  EXPECT_TRUE(seen);
  run.frame();
  EXPECT_FALSE(seen);
}

TEST_F(FigureTest, MotionsLetOthersMoveTheObject) {
  Node& node = run.scene().addChild("moved");
  node.setActive(false);
  Motion& motion = node.add<Motion>();
  // The curve is an offset to where the object stands, not a place: halfway it adds 1 to the 5.
  Curve::read("0:0 1:2l", motion.x);
  Curve::read("0:1 1:0l", motion.alpha);
  node.position = {5, 1};
  node.setActive(true);
  motion.advance(0.5f);
  EXPECT_EQ(node.position, (Vec2{6, 1}));
  EXPECT_FLOAT_EQ(node.alpha, 0.5f);
  // Someone else moves the object meanwhile. The motion may only add the difference to its last
  // offset, from 1 to 1.5, which gives 16.5. Setting the place from the remembered start would
  // undo the 10.
  node.position.x += 10;
  motion.advance(0.25f);
  EXPECT_FLOAT_EQ(node.position.x, 16.5f);
  motion.advance(1);
  EXPECT_TRUE(motion.isComplete());
  EXPECT_FLOAT_EQ(node.position.x, 17);
  node.setActive(false);
  // Falling asleep takes the offset of 2 back and leaves what others did: 5 + 10 = 15. The opacity
  // returns to 1 as well, so an object that is used again does not begin shifted or invisible.
  EXPECT_FLOAT_EQ(node.position.x, 15);
  EXPECT_FLOAT_EQ(node.alpha, 1);
}

}  // namespace
