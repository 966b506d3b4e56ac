// Contacts and queries: who is told what, and in which step.
#include "engine/physics/physics.h"
#include "engine/tree/runtime.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

// A mark for begin, stay or end, then who was told, then whom it met: "+ab" means that a heard of
// b.
std::string told;
struct Listener : Component {
  // Called after the contact is written down, so whatever it switches off shows up behind that
  // entry.
  std::function<void()> onHit;
  void contactBegan(Collider&, Collider& other) override {
    told += "+" + node().name + other.node().name + " ";
    if (onHit) onHit();
  }
  void contactStays(Collider&, Collider& other) override { told += "=" + node().name + other.node().name + " "; }
  void contactEnded(Collider&, Collider& other) override { told += "-" + node().name + other.node().name + " "; }
};
struct Contacts : testing::Test {
  Runtime run{{.seed = 1}};
  Collider& circle(const char* name, Vec2 at, float radius = 0.5f, Layer layer = Layer::Default) {
    Node& node = run.scene().addChild(name);
    node.position = at;
    node.layer = layer;
    node.add<Listener>();
    auto& c = node.add<CircleCollider>();
    c.radius = radius;
    return c;
  }
  Collider& box(const char* name, Vec2 at, Vec2 size, float turn = 0, Layer layer = Layer::Enemy) {
    Node& node = run.scene().addChild(name);
    node.position = at;
    node.rotation = turn;
    node.layer = layer;
    node.add<Listener>();
    auto& b = node.add<BoxCollider>();
    b.size = size;
    return b;
  }
  // Clears first, so the result holds what this one frame told and nothing from calls made before
  // it.
  std::string step() {
    told.clear();
    run.frame();
    return told;
  }
};

TEST_F(Contacts, BeginStayAndEnd) {
  Collider& a = circle("a", {0, 0});
  // The box reaches from 0.4 to 1.4 and so overlaps the circle, which ends at 0.5.
  Collider& b = box("b", {0.9f, 0}, {1, 1});
  EXPECT_EQ(step(), "+ab +ba ");
  EXPECT_EQ(step(), "=ab =ba ");
  b.node().position.x = 5;
  EXPECT_EQ(step(), "-ab -ba ");
  EXPECT_EQ(step(), "");
  b.node().position.x = 0.9f;
  step();
  told.clear();
  // Ends are told inside setOn, without waiting for a step, and the next step does not repeat
  // them.
  a.setOn(false);
  EXPECT_EQ(told, "-ab -ba ") << "at once";
  EXPECT_EQ(step(), "");
  // Now b hears first, because a was switched on again after it.
  a.setOn(true);
  EXPECT_EQ(step(), "+ba +ab ");
  a.node().destroy();
  // Cleared after destroy, so both ends must come from the frame that carries out the destruction.
  told.clear();
  run.frame();
  EXPECT_EQ(told, "-ba -ab ") << "told once, also to the one that goes";
}
TEST_F(Contacts, AShotThatEndsAtItsFirstHitHasNoSecond) {
  box("m", {0, 0}, {1, 1});
  box("n", {0.1f, 0}, {1, 1});
  Collider& shot = circle("s", {0, 0}, 0.1f);
  // m is told first, then the shot, which switches itself off. m still hears the end, the shot
  // does not, and n hears nothing although it overlapped as well.
  shot.get<Listener>()->onHit = [&] { shot.node().setActive(false); };
  EXPECT_EQ(step(), "+ms +sm -ms ");
  EXPECT_EQ(step(), "");
}
TEST_F(Contacts, SwitchedOnAndOffWithinAFrameHitsWhatWasInside) {
  Collider& blow = circle("s", {0, 0}, 2);
  blow.setOn(false);
  Collider& near = box("m", {1, 0}, {1, 1});
  box("n", {5, 0}, {1, 1});
  step();
  // The blow is already off when the step comes, yet m is hit once and let go in the same step. n
  // begins at 4.5, outside the radius of 2.
  blow.setOn(true);
  blow.setOn(false);
  EXPECT_EQ(step(), "+sm +ms -sm -ms ");
  EXPECT_EQ(step(), "");
  blow.setOn(true);
  // Switching the node off drops the pending hit, unlike switching off the collider alone.
  blow.node().setActive(false);  // back to its pool: nothing more
  EXPECT_EQ(step(), "");
  blow.node().setActive(true);
  EXPECT_EQ(step(), "+ms +sm ") << "the collider itself was still on";
  (void)near;
}
TEST_F(Contacts, AFastShotMissesNothingAndAJumpHitsNothing) {
  box("m", {2, 0}, {0.5f, 1});
  box("n", {6, 0}, {0.5f, 1});
  Collider& shot = circle("s", {1, 0}, 0.15f);
  step();
  // From 1 to 3 the shot ends up beyond m, which reaches from 1.75 to 2.25, so the hit is found
  // along the way. The next move, 6 units in one frame, counts as a jump: n at 6 is not hit and
  // only the contact with m ends.
  shot.node().position.x = 3;
  EXPECT_EQ(step(), "+ms +sm ");
  shot.node().position.x = 9;
  EXPECT_EQ(step(), "-ms -sm ");
}
TEST_F(Contacts, LayersDecideWhoMeets) {
  struct Case {
    Layer a, b;
    float sizeA, sizeB;
    bool meet;
  };
  // Both circles lie at the same place, so layers and sizes alone decide. Two small ones on
  // Default pass each other, but a small and a big one there meet.
  for (Case c : {Case{Layer::Default, Layer::Default, 0.1f, 0.1f, false},
                 Case{Layer::Default, Layer::Default, 0.1f, 1, true}, Case{Layer::Default, Layer::Enemy, 0.1f, 0.1f, true},
                 Case{Layer::Enemy, Layer::Enemy, 1, 1, false}, Case{Layer::Enemy, Layer::Player, 1, 1, true}}) {
    Collider &a = circle("a", {}, c.sizeA, c.a), &b = circle("b", {}, c.sizeB, c.b);
    EXPECT_EQ(!step().empty(), c.meet) << int(c.a) << int(c.b) << c.sizeB;
    a.node().destroy();
    b.node().destroy();
    // Carries out the destruction, so the next pair at the same spot does not meet this one.
    run.frame();
  }
}
struct Sized : Component, HasExtent {
  Vec2 extent() const override { return {1, 2}; }
};
TEST_F(Contacts, Queries) {
  // An empty size takes the extent of the node's Sized, 1 by 2, standing on the position: x from
  // 2.5 to 3.5, y from 0 to 2.
  Collider& stands = box("stands", {3, 0}, {});  // as tall as its entity, on its feet
  stands.node().add<Sized>();
  Collider& turned = box("turned", {6, 0}, {2, 0.2f}, 45);
  Collider& friendly = circle("friend", {4, 0}, 0.5f, Layer::Player);
  EXPECT_EQ(stands.box(), (Rect{2.5f, 0, 1, 2}));
  EXPECT_EQ(stands.closestPoint({0, 1}), (Vec2{2.5f, 1}));
  auto enemies = mask(Layer::Enemy);
  auto& p = physics();
  EXPECT_TRUE(p.at({3, -0.1f}, enemies).empty());
  EXPECT_EQ(p.at({3, 1.9f}, enemies).size(), 1u);
  // Turned by 45 degrees, the long side runs towards positive x and y: 0.6, 0.6 from the centre is
  // 0.85 along it, within its half length of 1. The mirrored point below misses.
  EXPECT_EQ(p.at({6.6f, 0.6f}, enemies).size(), 1u);
  EXPECT_TRUE(p.at({6.6f, -0.6f}, enemies).empty());
  EXPECT_EQ(p.overlapCircle({4, 1}, 5, enemies).size(), 2u);
  EXPECT_EQ(p.overlapCircle({4, 1}, 5, enemies, 1).size(), 1u);
  EXPECT_EQ(p.overlapBox({4, 0}, {10, 1}, mask(Layer::Enemy, Layer::Player)).size(), 3u);
  // The direction has length 2, but distances are in world units: the circle touches the edge at
  // 2.5 after 2.5 - 0.25 = 2.25. hits is a reference, not a copy, and is read before the next
  // query.
  auto& hits = p.circleCast({0, 0.5f}, 0.25f, {2, 0}, 10, mask(Layer::Enemy, Layer::Player));
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_EQ(hits[0].collider, &stands);
  EXPECT_NEAR(hits[0].distance, 2.25f, 0.01f);
  EXPECT_NEAR(hits[0].point.x, 2.5f, 0.01f);
  EXPECT_EQ(hits[1].collider, &friendly);
  EXPECT_EQ(p.circleCast({3, 1}, 0.1f, {1, 0}, 0.1f, enemies).at(0).distance, 0) << "begins inside";
  // No frame runs between the move and the query, so the query has to look at the node's current
  // position.
  turned.node().position.x = 20;
  EXPECT_TRUE(p.at({6, 0}, enemies).empty()) << "the places of this moment";
}
}  // namespace
