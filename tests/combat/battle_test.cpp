// Whole battles with used monsters: everybody who came dies once, stands in no list twice, and the same seed repeats it all.
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "tests/combat/fight.h"
#include <gtest/gtest.h>
#include <set>

namespace Game::Combat {
namespace {
// The defaulted comparison takes in the clock and the wall's health too, so a repeated seed has to
// give the very same floats, not merely the same counts.
struct Outcome {
  int spawned = 0, died = 0, twice = 0;
  double seconds = 0;
  float wall = 0;
  std::size_t made = 0, left = 0;
  bool operator==(const Outcome&) const = default;
};

Outcome fightOut(std::uint64_t seed) {
  Fight fight(seed);
  defineTemplate("shots/BattleShot", R"xml(<Object name="BattleShot"><Bullet/><BulletCollision/><BulletDestroy/>
      <CircleCollider radius="0.15"/><BulletTargetMover _speed="14"/>
      <StatusDamageEffect _chance="0.3" _statusPrefab="statuses/Stun"/><StatusDamageEffect _chance="0.2" _statusPrefab="statuses/Knockback"/>
      <StatusDamageEffect _chance="0.2" _statusPrefab="statuses/Bleeding"/><StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Trance"/>
      <StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Falldown"/><StatusDamageEffect _chance="0.1" _statusPrefab="statuses/Lock"/>
      </Object>)xml");
  auto shot = PrefabOf<Bullet>::load("shots/BattleShot");
  fight.wall->stats->setBase(StatKey::DMG, 60);
  Outcome out;
  std::set<std::uint32_t> dead;
  // Deaths are told apart by serial, since pooled monsters use the same object for later lives. A
  // serial already in the set makes insert report false, which counts as a second death.
  signal<OnHitSignal>().add(nullptr, [&](const HitEvent& e) {
    if (e.result->lastHit && e.defender.actorType == EActorType::Enemy) out.twice += !dead.insert(e.defender.serial).second;
  });
  auto& enemies = battlefield().castle.enemies;
  // The frame limit only ends a battle that hangs: 60000 steps of a thirtieth are 2000 seconds.
  for (int frame = 0; frame < 60000 && (out.spawned < 200 || enemies.size() > 0); frame++) {
    if (out.spawned < 200 && enemies.size() < 20 && random().value() < 0.2f) {
      fight.spawn(random().range(2.f, 8.f), random().range(-3.f, 3.f));
      ++out.spawned;
    }
    if (frame % 5 == 0)
      if (Actor* target = enemies.first([](Actor& a) { return !a.isDie; }))
        take(shot, fight.wall->centerPoint()).fire(*fight.wall, target);
    fight.run.frame();
    // The set is new each frame, so an address seen twice means that one monster stands in the
    // list twice at the same moment. An inactive node in the list counts as well.
    std::set<Actor*> seen;
    enemies.each([&](Actor& a) { out.twice += !seen.insert(&a).second || !a.node().active(); });
  }
  out.died = int(dead.size());
  out.seconds = clock().now;
  out.wall = fight.wall->health->current();
  out.made = poolCount(fight.monsterPrefab).made;
  out.left = enemies.size();
  return out;
}

TEST(WholeBattles, TwoHundredMonstersThroughAPoolOfTwenty) {
  clearRecentLog();
  for (std::uint64_t seed = 1; seed <= 20; seed++) {
    Outcome one = fightOut(seed);
    EXPECT_EQ(one.spawned, 200) << seed;
    EXPECT_EQ(one.died, 200) << seed;
    EXPECT_EQ(one.twice, 0) << seed;
    EXPECT_EQ(one.left, 0u) << seed;
    EXPECT_LE(one.made, 21u) << seed;
    // Seeds 7 and 14 are fought again.
    if (seed % 7 == 0) EXPECT_TRUE(one == fightOut(seed)) << seed;
  }
  // The streamed front() is evaluated only when the expectation fails, so an empty log is not
  // touched.
  EXPECT_TRUE(recentLog(LogLevel::Error).empty()) << recentLog(LogLevel::Error).front();
}
}  // namespace
}  // namespace Game::Combat
