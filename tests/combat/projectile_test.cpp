// Shots fly, hit once, pass what they must, and come back from their pool without anything of their last flight.
#include "game/combat/motion/path_finder.h"
#include "tests/combat/fight.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;
using namespace Game::Combat;

// Counts how often it is applied and leaves both actors as they are, so a test can tell one
// application from two.
struct CountedEffect : DamageEffect {
  PROPS(CountedEffect, DamageEffect)
  int times = 0;
  void apply(Actor&, Actor&) override { ++times; }
};

struct Projectiles : testing::Test, Fight {
  // Makes a bullet template from the given component tags. The static number gives each call a
  // name of its own, TestShot1, TestShot2 and so on, so the pool counts of one case are not mixed
  // with those of another.
  static PrefabOf<Bullet> shot(const std::string& parts) {
    static int number = 0;
    std::string name = "TestShot" + std::to_string(++number);
    defineTemplate("shots/" + name, "<Object name=\"" + name + "\"><BulletCollision/><CircleCollider radius=\"0.15\"/>" +
                                        parts + "</Object>");
    return PrefabOf<Bullet>::load("shots/" + name);
  }
  TestMonster& target(float x, float y = 0) {
    TestMonster& m = spawn(x, y);
    // A million of health outlasts hits of about ten, so no monster dies in the middle of a
    // measurement.
    setHealth(m, 1e6f);
    m.lock(true);
    return m;
  }
  static float lost(const Actor& a) { return a.health->max() - a.health->current(); }
};

TEST_F(Projectiles, EachWayOfFlyingArrivesAndHitsOnce) {
  struct {
    const char* mover;
    int first, second;  // hits on two monsters, one behind the other
  } cases[] = {
      {"<BulletDestroy/><BulletTargetMover _speed=\"12\" _isLookAtTarget=\"true\"/>", 1, 0},
      {"<BulletDestroy/><BulletTargetPositionMover _speed=\"12\" _ease=\"InQuad\"/>", 1, 0},
      {"<BulletDestroy/><BulletCurveMover _speed=\"2\"/>", 1, 0},
      {"<BulletDestroy/><BulletCurvePositionMover _speed=\"2\" _gravity=\"2\"/>", 1, 0},
      {"<BulletDestroy/><BulletDirectionMover _moveSpeed=\"60\"/>", 1, 0},
      {"<BulletThroughObject/><BulletDirectionMover _moveSpeed=\"60\" _allowPassing=\"true\"/><DespawnAfter seconds=\"1\"/>",
       1, 1},
  };
  for (auto& c : cases) {
    TestMonster &a = target(2, -2), &b = target(3, -2);  // on the shooter's height: arcs end there
    auto prefab = shot(std::string("<Bullet/>") + c.mover);
    for (int again = 0; again < 2; again++) {  // the second flight is that of a used one
      // Losses of the first flight stay on the monsters, so the second is measured from here.
      float before[] = {lost(a), lost(b)};
      int told = 0;
      Bullet& bullet = take(prefab, {-1, -1.5f});
      // Refers to told, which ends with this round, so the flight has to be over by then.
      bullet.onHitTarget = [&](Bullet&, Actor&) { ++told; };
      bullet.setTargetPosition(a.centerPoint());
      bullet.fire(*wall, &a);
      // Longer than the 1 second after which DespawnAfter takes the passing shot back, so that
      // inUse can be 0 for it too.
      pass(1.2f);
      // A hit takes 10, give or take 1.01. Where no hit is due the tolerance is 0 as well, so even
      // a scratch fails.
      EXPECT_NEAR(lost(a) - before[0], c.first * 10, c.first * 1.01f) << c.mover;
      EXPECT_NEAR(lost(b) - before[1], c.second * 10, c.second * 1.01f) << c.mover;
      EXPECT_EQ(told, c.first + c.second) << c.mover;
      EXPECT_EQ(poolCount(prefab).inUse, 0u) << c.mover;
    }
    EXPECT_EQ(poolCount(prefab).made, 1u);
    // The next case puts its monsters at the same places, so these have to go first.
    a.onDespawn();
    b.onDespawn();
  }
}

TEST_F(Projectiles, FiltersTargetsAndSides) {
  TestMonster &a = target(2), &b = target(3);
  auto prefab = shot("<Bullet _dmgMultiplier=\"1.5\"/><BulletDestroy/><BulletTargetPositionMover _speed=\"12\"/>");
  Bullet& bullet = take(prefab, {0, 0.5f});
  // The filter spares a, though it stands at 2, right on the way from 0 to 3.
  bullet.setFilter(a);
  bullet.setTargetPosition({3, 0.5f});
  bullet.fire(*wall);
  pass(1);
  EXPECT_EQ(lost(a), 0);
  // 1.5 times the 10 of a plain hit.
  EXPECT_GE(lost(b), 15);
  auto homeless = shot("<Bullet/><BulletDestroy/><BulletTargetMover/>");
  take(homeless, {0, 0}).fire(*wall, nullptr);
  EXPECT_EQ(poolCount(homeless).inUse, 0u) << "without a target it goes back at once";
  Bullet& late = take(prefab, {1, 0.5f});
  late.setTargetPosition({2, 0.5f});
  late.fire(a);  // at its own side
  float before = lost(b);
  // The shooter goes while its shot is still under way; b, one of its own side, must lose nothing
  // by it.
  a.onDespawn();
  pass(1);
  EXPECT_EQ(lost(b), before);
}

TEST_F(Projectiles, WhatMissesComesBackAndFliesHeadFirst) {
  struct {
    const char* parts;
    float begins, ends;  // how it is turned; it flies to the right, pictures of "look at target" with their left side first
  } cases[] = {
      {"<BulletTargetPositionMover _speed=\"6\"/>", 0, 0},
      {"<BulletTargetPositionMover _speed=\"6\" _isLookAtTarget=\"true\"/>", 180, 180},
      {"<BulletCurvePositionMover _speed=\"1\" _gravity=\"6\"/>", 45, -45},
      {"<RenderComponent/><BulletDirectionMover _moveSpeed=\"8\"/>", 0, 0},  // until it has left the screen
  };
  // The arc's 45 degrees come from 3 units across in one second: gravity 6 then needs 3 upwards at
  // the start and leaves 3 downwards at the end.
  for (auto& c : cases) {
    auto prefab = shot(std::string("<Bullet/><BulletDestroy/><Image sprite=\"projectile/arrow_lv_2\"/>") + c.parts);
    Bullet& bullet = take(prefab, {-1, 2});
    bullet.setTargetPosition({2, 2});
    bullet.fire(*wall);
    run.frame();
    // remainder() brings the difference into -180 to 180, so a bullet at -180 where 180 is due
    // differs by 0 and not by 360.
    EXPECT_NEAR(std::remainder(bullet.node().rotation - c.begins, 360.f), 0, 3) << c.parts;
    float last = 0;
    // Ends when the bullet is put away, or after 4 seconds of game time, so a shot that never
    // lands fails below and does not hang the run.
    for (float t = 0; t < 4 && bullet.node().active(); t += run.options.step) {
      // Read before the frame, since the frame that ends the flight also puts the bullet away.
      last = bullet.node().rotation;
      run.frame();
    }
    EXPECT_NEAR(std::remainder(last - c.ends, 360.f), 0, 3) << c.parts;
    EXPECT_EQ(poolCount(prefab).inUse, 0u) << c.parts;
  }
}

TEST_F(Projectiles, AZoneStrikesOnceEveryTwoPeriods) {
  TestMonster& a = target(2);
  auto prefab = shot("<BulletDps _period=\"0.5\"/><BulletThroughObject/>");
  int hits = 0;
  Bullet& zone = take(prefab, {2, 0.5f});
  zone.onHitTarget = [&](Bullet&, Actor&) { ++hits; };
  zone.fire(*wall);
  // Two periods of 0.5 make one second between strikes, so 2.9 seconds hold three.
  pass(2.9f);
  EXPECT_EQ(hits, 3);
  EXPECT_GT(lost(a), 0);
}

TEST_F(Projectiles, RangedAttackersGiveTheirDamageAndTakeItBack) {
  defineTemplate("shots/Thrown",
                 R"xml(<Object name="Thrown"><Bullet/><BulletCollision/><BulletDestroy/><CircleCollider radius="0.15"/>
      <BulletCurveMover _speed="2"/></Object>)xml");
  defineTemplate("enemies/Thrower", R"xml(<Object name="Thrower" extends="enemies/TestMonster" without="MeleeAttacker">
      <RangeAttacker _bulletPrefab="shots/Thrown"><_damageDealer><_source _method="RANGE" _cannotEvade="true"/></_damageDealer></RangeAttacker>
      <Object name="_firePoint" at="-0.3,0.5"/></Object>)xml");
  monsterPrefab = Prefab::load("enemies/Thrower");
  TestMonster& thrower = spawn(-1.5f, -1);
  pass(0.3f);
  int told = 0;
  float before = lost(*wall);
  // Adds 1 only if the wall was hit and the bullet carried the thrower's RANGE method, so one sum
  // checks both.
  thrower.attacker->attack(
      [&](Bullet& b, Actor& who) { told += &who == wall && b._damageDealer._source._method == MethodType::RANGE; });
  thrower.lock(true);
  pass(1);
  EXPECT_EQ(told, 1);
  EXPECT_GT(lost(*wall), before);
  // No callback this time. If the pooled bullet still held the earlier one, told would rise to 2.
  thrower.attacker->attack(1);
  pass(1);
  EXPECT_EQ(told, 1) << "nobody hears of the later ones";

  auto& effect = run.scene().addChild("effect").add<CountedEffect>();
  // The cast to a reference throws if the template did not yield a RangeAttacker. The effect is
  // added once, outside the loop: if it piled up on the used bullet with each shot, times would
  // run 1, 3, 6 and not 1, 2, 3.
  dynamic_cast<RangeAttacker&>(*thrower.attacker).shotEffects.push_back(effect);
  for (int shots = 1; shots <= 3; shots++) {
    thrower.attacker->attack(1);
    pass(1);
    EXPECT_EQ(effect.times, shots) << "once for each, though the shot is a used one";
  }
}

TEST_F(Projectiles, WaysOverTheField) {
  // Blocked cells are given as columns, then rows. Column 5 is closed from row 0 to 8, which
  // leaves row 9 as the gap, and columns 12 to 14 with rows 3 to 5 make the rock.
  defineTemplate("scenes/TestGrid", R"xml(<Object name="TestGrid"><Pathfinder2D _startTransform="from" _endTransform="to"
      blocked="5,0-8 12-14,3-5 0-1,9"/><Object name="from"/><Object name="to" at="20,10"/></Object>)xml");
  Prefab::load("scenes/TestGrid").make(run.scene());
  auto& grid = *pathfinder();
  EXPECT_EQ(grid.width() * 100 + grid.height(), 2010);
  // A cell is answered by its centre, hence the halves.
  EXPECT_EQ(grid.findNode(15, 4), Vec2(15.5f, 4.5f));
  EXPECT_FALSE(grid.findNode(5, 4) || grid.findNode(20, 4) || grid.findNodeRandom(18, 0));
  EXPECT_TRUE(grid.inBounds({0.1f, 0.1f}) && !grid.inBounds({5.5f, 1}) && !grid.inBounds({-0.1f, 1}));
  std::vector<Vec2> way;
  struct {
    Vec2 from, to;
    bool isThere, endsExactly;
  } cases[] = {
      {{1, 1}, {9.2f, 1.3f}, true, true},       // around a wall with one gap
      {{7.5f, 1}, {13.5f, 4.5f}, true, false},  // into the middle of a rock
      {{7.5f, 1}, {7.6f, 1.1f}, true, true},
      {{-3, 1}, {7, 1}, false, false},
  };
  for (auto& c : cases) {
    // The vector is used again for each case, and the last case expects it empty after a full one,
    // so findPath() must drop what it finds there.
    grid.findPath(c.from, c.to, way);
    ASSERT_EQ(!way.empty(), c.isThere);
    if (way.empty()) continue;
    EXPECT_EQ(way.front(), c.from);
    EXPECT_EQ(way.back() == c.to, c.endsExactly);
    for (std::size_t i = 1; i < way.size(); i++) {
      EXPECT_LE(distance(way[i - 1], way[i]), 2.2f);
      EXPECT_TRUE(grid.inBounds(way[i]));
    }
  }
}
}  // namespace
