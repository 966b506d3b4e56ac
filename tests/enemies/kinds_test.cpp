// What single kinds do that others do not.
#include "engine/globals/random.h"
#include "game/heroes/passive.h"
#include "game/progression/counters.h"
#include "game/tables/dataconnector.h"
#include "tests/enemies/siege.h"
#include <map>
#include <set>

namespace Game::Combat {
namespace {

TEST_F(Siege, TheFlowerWalksToItsPlaceAndHealsTheWeakest) {
  Enemy &flower = spawn("M19", {7, 0}), &hurt = spawn("M4", {3, 0}), &worse = spawn("M4", {3, -1}),
        &elite = spawn("E1", {3, -2});
  pass(0.5f);
  EXPECT_TRUE(flower.state->is(State::StateMoveToTarget));
  for (auto* m : {&hurt, &worse, &elite}) {
    // Locked, the three stay where they are and only the flower's work changes their health.
    m->lock(true);
    m->health->setCurrent(m->health->max() * (m == &hurt ? 0.3f : m == &worse ? 0.2f : 0.05f));
  }
  ASSERT_TRUE(until([&] { return worse.healthPercentage() > 0.2f; }));
  // The healing goes to the lowest share of health, not the lowest amount, and gives 15 percent of
  // the maximum: 0.2 becomes 0.35. The elite is passed over although 0.05 is the least of all.
  EXPECT_FLOAT_EQ(worse.healthPercentage(), 0.35f);
  EXPECT_FLOAT_EQ(hurt.healthPercentage(), 0.3f);
  EXPECT_FLOAT_EQ(elite.healthPercentage(), 0.05f);

  for (auto status : {"Knockback", "Stun", "Falldown"}) {  // stopped on its way, it heals from there
    Enemy& late = spawn("M19", {7, 0});
    pass(0.4f);
    // The brain is locked while the flower walks to its place. A status that breaks off the walk
    // must also release this lock, or the flower would stand idle for good.
    EXPECT_TRUE(late.brain->isLocked());
    late.status->add(wall, PrefabOf<BaseStatus>::load(std::string("statuses/") + status));
    pass(4);
    EXPECT_FALSE(late.brain->isLocked()) << status;
  }
}

TEST_F(Siege, SomeRoamBetweenTheirBlows) {
  for (auto id : {"E1", "E3", "B1", "B2"}) {
    SCOPED_TRACE(id);
    Enemy& m = spawn(id, {1, 0});
    setHealth(m, 1e6f);
    ASSERT_TRUE(until([&] { return m.state->is(State::StateMoveRandom); }, 30));
    // Filled up again because it may have been struck before the roaming began. A loss from here
    // on can only come from a later strike.
    wall->health->setCurrent(wall->health->max());
    EXPECT_TRUE(until([&] { return wall->health->current() < wall->health->max(); }, 30)) << "and come back";
    // Killed and given time to leave, so the next kind is alone when the wall loses health.
    hit(m, 1e9f);
    pass(5);
  }
}

TEST_F(Siege, GiantsStayDarkUntilTheyChangeBack) {
  for (auto id : {"B1", "DM2"}) {
    SCOPED_TRACE(id);
    Enemy& giant = spawn(id, {3, 0});
    setHealth(giant, 1e6f);
    std::vector<std::string> seen;
    giant.animation->figure()->onStart.add(&giant, [&](Figure&, const Figure::Entry& entry) { seen.push_back(entry.name); });
    // Waits for the change to be over, not just begun: "swap" has started at some time and the
    // dark idle is now playing. The list is then emptied, so what it holds afterwards must be dark
    // throughout.
    ASSERT_TRUE(until([&] { return std::ranges::count(seen, "swap") > 0 && giant.animation->isPlaying("idle_Dark"); }, 90));
    seen.clear();
    // Falling interrupts whatever the giant does, and the attack after it shows that it got up in
    // the same form. The fall and the death are each counted once, which also catches an animation
    // that is started twice.
    giant.status->add(wall, PrefabOf<BaseStatus>::load("statuses/Falldown"));
    ASSERT_TRUE(until([&] { return std::ranges::count(seen, "atk1_Dark") > 0; }));
    hit(giant, 1e9f);
    pass(5);
    for (auto& name : seen) EXPECT_TRUE(name.ends_with("_Dark")) << name;
    EXPECT_EQ(std::ranges::count(seen, "die_Dark"), 1);
    EXPECT_EQ(std::ranges::count(seen, "fall_Dark"), 1);
  }
}

TEST_F(Siege, ACrowdAtTheWallSpreads) {
  std::vector<Enemy*> crowd;
  // All four start on the very same spot, so any distance between them comes from their own moving
  // apart.
  for (int i = 0; i < 4; i++) setHealth(*crowd.emplace_back(&spawn("M1", {1, 0})), 1e6f);
  pass(10);
  for (auto* a : crowd)
    for (auto* b : crowd)
      if (a != b) EXPECT_GT(distance(a->position(), b->position()), 0.25f);
}

TEST_F(Siege, TheRolledUpBulbFearsNoBlowsUntilItStrikes) {
  Enemy& m = spawn("M20", {5, 0});
  setHealth(m, 1e5f);
  pass(0.2f);
  EXPECT_FALSE(hit(m, 10, MethodType::MELEE).success);
  EXPECT_TRUE(hit(m, 10).success);
  std::map<std::string, int> seen;
  // Counts finished animations by name, not started ones.
  m.animation->onComplete.add(&m, [&](Actor&, const Figure::Entry& e) { ++seen[e.name]; });
  // Waits for the second strike, because unfolding before each one would show only then:
  // "move_end" would stand at 2 instead of 1.
  ASSERT_TRUE(until([&] { return seen["atk1"] > 1; }));
  EXPECT_EQ(seen["move_end"], 1) << "it unfolds once, at the end of its walk";
  EXPECT_TRUE(hit(m, 10, MethodType::MELEE).success);
}

TEST_F(Siege, TheCocoonHatchesSpidersWithoutGold) {
  // Set down at the far right edge; within 0.2 seconds it must have put itself inside the grid,
  // whatever place it was given.
  Enemy& m = spawn("M15", {8.5f, 0});
  pass(0.2f);
  EXPECT_TRUE(grid->inBounds(m.position()));
  // The spawner counts only what it makes itself. The cocoon came straight from the pool, so 2
  // means two spiders.
  ASSERT_TRUE(until([&] { return battle->Spawner->TotalMonsterSpawn() == 2; }, 12));
  int spiders = 0;
  battlefield().castle.enemies.each([&](Actor& a) {
    if (&a == &m) return;
    ++spiders;
    EXPECT_EQ(a.stat(StatKey::GOLD_DROP), 0);
  });
  EXPECT_EQ(spiders, 2);
  float before = wall->health->current();
  // With the cocoon dead, the spiders are the only ones left to hurt the wall.
  hit(m, 1e6f);
  EXPECT_TRUE(until([&] { return wall->health->current() < before; })) << "they reach the wall";
}

TEST_F(Siege, TheCocoonDropsWhereAllHeroesReachIt) {
  placeHero("Oro").stats->addStat(StatKey::ATK_RANGE, 8);
  Enemy& m = spawn("M15", {8.5f, 0});
  pass(0.2f);
  // The hero stands at -6 and gets 8 of range, so the cocoon has to land left of x = 2 to be
  // reachable.
  EXPECT_LT(m.position().x, -6 + 8);
}

TEST_F(Siege, TheGoldenRunawayIsGoneAfterFifteenSeconds) {
  // A negative value stands for no blow at all, and the counters must rise by one in all three
  // cases: leaving by itself is counted like dying.
  for (float blow : {0.05f, 5.f, -1.f}) {  // killed while it appears, on its way, or left alone
    int before = gone, told = dying;
    Enemy& m = spawn("DG2", {7, 0});
    if (blow > 0) {
      pass(blow);
      Vec2 at = m.position();
      EXPECT_TRUE(hit(m, 1e6f).lastHit);
      // Dying must not move it, neither while it appears nor during its run.
      EXPECT_EQ(m.position(), at);
      pass(0.1f);
    } else {
      // Fourteen seconds are just short of its time and seventeen are past it, which brackets the
      // fifteen.
      pass(14);
      EXPECT_EQ(gone, before);
      pass(3);
    }
    EXPECT_EQ(gone, before + 1) << blow;
    EXPECT_EQ(dying, told + 1) << blow;
    // Long enough for the timer of a killed one to run out, which must not announce it a second
    // time.
    pass(20);
    EXPECT_EQ(gone, before + 1) << blow;
  }
  Enemy& held = spawn("DG2", {7, 0});  // while it appears
  pass(0.3f);
  held.status->add(wall, PrefabOf<BaseStatus>::load("statuses/Stun"));
  int before = gone;
  pass(0.5f);
  EXPECT_TRUE(held.animation->isPlaying("idle")) << "nor does it run on the spot";
  // The waits add up to 18.3 seconds from its arrival. A stun at the start may stop it from
  // running, but must not keep it for ever.
  pass(17.5f);
  EXPECT_EQ(gone, before + 1);
}

TEST_F(Siege, TheGoldenRunawayComesIntoNarrowScreensToo) {
  grid->MapOffsetPosition.x = -2.8f;  // two of its ten columns are not there
  // The runaway picks its own place, whatever is passed in, so one good landing would prove
  // little; each of twenty must be left of x = 8.
  for (int i = 0; i < 20; i++) {
    Enemy& m = spawn("DG2", {9, 0});
    pass(0.2f);
    EXPECT_LT(m.position().x, 8);
  }
}

TEST_F(Siege, TheTreeIsStunnedWithoutItsSaplings) {
  for (std::string id : {"B5", "DM5"}) {
    int trees = 0;
    // This listener has no owner and holds a reference to a local counter, so it is removed by
    // hand before the round ends.
    auto listening =
        signal<BossKilledSignal>().add(nullptr, [&](BossAchievement a) { trees += a == BossAchievement::TreeOfLife; });
    Enemy& tree = spawn(id, {8, 0});
    tree.skill->setCooldown(1, 1000);  // calls nobody
    setHealth(tree, 10000);
    // Lists only the living. Once the first sapling is dead, index 0 means the other one, which
    // lets the test hit [0] twice.
    auto saplings = [&] {
      std::vector<Actor*> all;
      battlefield().castle.enemies.each([&](Actor& a) {
        if (&a != &tree && !a.isDie) all.push_back(&a);
      });
      return all;
    };
    // The tree can rise in two ways, and each round takes one: the first by lost health, the
    // second by time. That two saplings stand there again in round two shows that rising calls new
    // ones.
    for (int round = 0; round < 2; round++) {
      pass(0.5f);
      ASSERT_EQ(saplings().size(), 2u) << id;
      EXPECT_FALSE(hit(tree, 10, MethodType::MELEE).success);
      hit(*saplings()[0], 1e6f);
      pass(1);
      EXPECT_FALSE(hit(tree, 10, MethodType::MELEE).success) << "one is enough";
      hit(*saplings()[0], 1e6f);
      pass(1);
      EXPECT_TRUE(tree.state->is(State::StateStun));
      tree.status->add(wall, PrefabOf<BaseStatus>::load("statuses/Stun"));
      // Long enough for the added stun to run out, which must not end the tree's own.
      pass(2);
      EXPECT_TRUE(tree.state->is(State::StateStun)) << "a hero's stun would wake it";
      // A fifth of 10000 is 2000. At 8050 the tree has lost 1950 and stays down; at 7950 it has
      // lost 2050 and stands up at once.
      tree.health->setCurrent(8050);
      EXPECT_TRUE(tree.state->is(State::StateStun));
      if (round == 0) tree.health->setCurrent(7950);
      else pass(8);
      EXPECT_FALSE(tree.state->is(State::StateStun)) << id << " stands up by itself, or after losing a fifth";
      setHealth(tree, 10000);
    }
    hit(tree, 1e7f);
    EXPECT_TRUE(until([&] { return battlefield().castle.enemies.size() == 0; }, 5)) << "the saplings fall with it";
    EXPECT_EQ(trees, 1);
    listening.remove();
  }
}

TEST_F(Siege, NobodyGrowsWhenTheSceneEndsWithAStunnedTree) {
  Enemy& tree = spawn("B5", {8, 0});
  setHealth(tree, 10000);
  pass(0.5f);
  battlefield().castle.enemies.each([&](Actor& a) {
    if (&a != &tree) hit(a, 1e6f);
  });
  pass(1);
  ASSERT_TRUE(tree.state->is(State::StateStun));
  int entered = 0;
  signal<ActorSpawnedSignal>().add(nullptr, [&](Actor&) { ++entered; });
  defineTemplate("scenes/Elsewhere", "<Object name=\"Elsewhere\"/>");
  // Leaving the scene also ends the tree's stun, and the end of a stun is when new saplings are
  // called. None may enter while the battle is taken down.
  run.loadScene("Elsewhere");
  run.frame();
  EXPECT_EQ(entered, 0);
}

TEST_F(Siege, TheLavaKingFallsApartIntoSevenBodies) {
  int kings = 0;
  signal<BossKilledSignal>().add(wall, [&](BossAchievement) { ++kings; });
  Enemy& king = spawn("B4", {0, 0});
  float health = king.stat(StatKey::HP);
  std::vector<float> shares;
  // Bodies per round are 1, 2 and 4. The deaths add up to 1, 3 and 7, which is (2 << round) - 1.
  for (int round = 0; round < 3; round++) {
    // Collected first and hit afterwards, so the list is not being walked while bodies leave it.
    std::vector<Actor*> all;
    battlefield().castle.enemies.each([&](Actor& a) { all.push_back(&a); });
    EXPECT_EQ(int(all.size()), 1 << round);
    for (Actor* a : all) {
      shares.push_back(a->health->max() / health);
      hit(*a, 1e7f);
    }
    ASSERT_TRUE(until([&] { return gone == (2 << round) - 1; }, 5));
  }
  // Index 0 is the king, 1 and 2 are its halves, 3 to 6 the last four. Shares are measured against
  // the king's own health: about a quarter, then about an eighth.
  EXPECT_NEAR(shares[1], 0.25f, 0.01f);
  EXPECT_NEAR(shares[6], 0.12f, 0.01f);
  EXPECT_EQ(battlefield().castle.enemies.size(), 0u);
  EXPECT_EQ(battle->Spawner->TotalMonsterSpawn(), 6);
  // Six further bodies die, yet the boss counts as killed once.
  EXPECT_EQ(kings, 1);
}

TEST_F(Siege, NobodyFightsOnAfterADefeat) {
  Enemy &king = spawn("B4", {3, 0}), &walker = spawn("M1", {3, 0});
  battle->GameState->SetGameState(GameStateEnum::Start);
  pass(0.5f);
  hit(king, 1e7f);
  // The king is dying now but has not fallen apart yet, so the defeat comes between its death and
  // its offspring.
  pass(0.3f);
  Enemy& late = spawn("M1", {3, 1});  // in the very moment
  ASSERT_TRUE(battle->GameState->Finish(GameStateEnum::Lose));
  Vec2 at = walker.position();
  pass(5);
  EXPECT_EQ(walker.position(), at);
  // No frame runs between its arrival and the defeat, so it must stand exactly where it was put.
  EXPECT_EQ(late.position(), (Vec2{3, 1}));
  // The two are the walker and the latecomer; a king that still split would make it four.
  EXPECT_EQ(battlefield().castle.enemies.size(), 2u) << "the king falls, and leaves nobody behind";
}

class Leaper : public Hero {
 public:
  PROPS(Leaper, Hero)
  bool canBeHeld() const override { return false; }
};
// Makes the class available as a tag in templates, which is how placeHero creates it from the name
// "Leaper".
REGISTER(Leaper)
TEST_F(Siege, BossesHoldNoHeroWhoLeavesTheWall) {
  Actor &rova = placeHero("Rova", "Leaper"), &fara = placeHero("Fara");
  Enemy& lady = spawn("B3", {-1.5f, 0});
  setHealth(lady, 1e6f);
  int held = 0;
  // Both heroes stand on the same spot, so distance cannot explain the choice. A single status on
  // this one fails the test, while the other has to be held three times before it ends.
  rova.status->onStatusAdded.add(wall, [&](Actor&, Actor*, BaseStatus&) { ADD_FAILURE(); });
  fara.status->onStatusAdded.add(wall, [&](Actor&, Actor*, BaseStatus&) { ++held; });
  EXPECT_TRUE(until([&] { return held == 3; }));
}

TEST_F(Siege, TheLavaKingThrowsAtHeroesPastAllElse) {
  Actor& fara = placeHero("Fara");  // behind the wall
  Enemy& king = spawn("B4", {-2.5f, 0});
  setHealth(king, 1e6f);
  // Puts the first skill out of use for the whole test, so the throw has to come from another one.
  king.skill->setCooldown(0, 1000);
  float before = wall->health->current();
  EXPECT_TRUE(until([&] { return fara.status->count(Status::Stun) > 0; }, 20));
  // The wall at -5 stands between the king at -2.5 and the hero at -6, so a throw that stops at
  // the first thing in its way would cost it health.
  EXPECT_EQ(wall->health->current(), before);
}

TEST_F(Siege, GhostsFadeInEachTime) {
  // The second life reuses the pooled body, which was solid and visible when it died and must
  // start without its collider again.
  for (int life = 0; life < 2; life++) {
    Enemy& m = spawn("G2", {0, 0});
    pass(3.5f);
    EXPECT_FALSE(m.collider->isOn());
    EXPECT_EQ(m.position(), (Vec2{0, 0}));
    EXPECT_NEAR(m.node().alpha, 1, 0.01f);
    pass(1);
    EXPECT_TRUE(m.collider->isOn());
    EXPECT_LT(m.position().x, 0);
    hit(m, 1e6f);
    pass(2);
    EXPECT_FALSE(m.node().active());
  }
}

TEST_F(Siege, TheCardAgainstTheRiftsBossCountsForTheBowAndForItAlone) {
  // Hits in this fixture come from the wall, so changing its type makes them count as the bow's.
  wall->actorType = EActorType::Bow;
  wall->stats->addStat(StatKey::DMG_3_BOSS, 3);
  // A hit of 100 becomes 300 to 330 against G5, three times as much with up to a tenth on top.
  // Against B2 the bonus must not apply, although it is a boss too.
  for (auto [id, least, most] : {std::tuple{"G5", 300.f, 330.f}, {"B2", 100.f, 110.f}}) {
    Enemy& m = spawn(id, {2, 0});
    // Armour would lower the damage and blur the limits.
    m.stats->setBase(StatKey::ARMOR, 0);
    float damage = hit(m, 100).damage;
    EXPECT_GE(damage, least) << id;
    EXPECT_LE(damage, most) << id;
  }
}

// All kinds in one crowd, under every status: nobody is stuck, everybody dies once, and nobody's numbers drift.
TEST_F(Siege, CrowdsOfAllKindsUnderAllStatuses) {
  placeHero("Fara");
  std::vector<std::string> ids;
  for (auto& [id, row] : tables().DB_Monsters->_db_monsters)
    if (id != "B5_mini") ids.push_back(id);
  std::vector<PrefabOf<BaseStatus>> statuses;
  for (auto name : {"Stun", "Freeze", "Knockback", "Knockback2", "Falldown", "Lock", "LockAttack", "Trance", "Slow",
                    "Bleeding", "DebuffArmor"})
    statuses.push_back(PrefabOf<BaseStatus>::load(std::string("statuses/") + name));
  std::map<std::string, float> health;
  auto& foes = battlefield().castle.enemies;
  int made = 0;
  // Declared outside the rounds because the listeners keep a reference to it, and monsters from
  // earlier rounds may still carry theirs.
  std::set<Actor*> waiting;
  // Empties the log, so that the errors read at the end are from this test alone.
  clearRecentLog();
  for (int round = 0; round < 4; round++) {
    for (auto& id : ids) {
      Enemy& m = spawn(id, {random().range(2.f, 8.f), random().range(-2.f, 1.f)});
      ++made;
      // emplace stores a value only for an unknown id. The first round therefore sets the health,
      // and the later ones compare a reused monster with it.
      auto [known, isNew] = health.emplace(id, m.health->max());
      EXPECT_EQ(known->second, m.health->max()) << id << " in round " << round;
    }
    for (float t = 0; t < 30; t += run.options.step) {
      run.frame();
      foes.each([&](Actor& a) {
        // One chance in a hundred per frame, at 30 frames a second, gives each foe a new status
        // about every three seconds, often on top of one that still lasts.
        if (random().value() < 0.01f) a.status->add(wall, statuses[std::size_t(random().range(0, int(statuses.size())))]);
      });
    }
    // Left alone, each that can strike does so again.
    foes.each([&](Actor& a) { a.status->clear(true); });
    waiting.clear();
    foes.each([&](Actor& a) {
      setHealth(a, 1e7f);
      // Kinds without moves never finish a cast and would wait for ever, so they are left out.
      if (!dynamic_cast<Enemy&>(a).moves().empty()) {
        waiting.insert(&a);
        a.skill->onEndCasting.add(wall, [&](int, Actor& who) { waiting.erase(&who); });
      }
    });
    pass(25);
    for (Actor* a : waiting) {
      auto& m = dynamic_cast<Enemy&>(*a);
      // Who has left the field in the meantime, as the golden runaway does by itself, is not
      // stuck.
      if (!m.node().active()) continue;
      ADD_FAILURE() << m._id << " is stuck in state " << wordOf(m.state->current()) << " at " << m.position().x << ", "
                    << (m.animation->figure()->current() ? m.animation->figure()->current()->name : "-")
                    << m.skill->isReady(0) << m.skill->isBusy() << m.skill->isLocked() << m.move->isLocked()
                    << m.brain->isLocked() << (m.targetFinder->current() != nullptr);
    }
    EXPECT_TRUE(until(
        [&] {
          // Repeated in each frame because deaths bring new bodies, such as the parts of the lava
          // king. One sweep would not empty the field.
          foes.each([&](Actor& a) {
            if (!a.isDie) hit(a, 1e9f);
          });
          return foes.size() == 0;
        },
        20))
        << foes.size() << " never leave";
    foes.each([&](Actor& a) { ADD_FAILURE() << a.node().name << " " << wordOf(a.state->current()); });
    // Nothing may leave twice or stay: departures equal those placed here plus those the spawner
    // added, both summed over all rounds so far.
    EXPECT_EQ(gone, made + battle->Spawner->TotalMonsterSpawn());
  }
  for (auto& line : recentLog(LogLevel::Error)) ADD_FAILURE() << line;
}
}  // namespace
}  // namespace Game::Combat
