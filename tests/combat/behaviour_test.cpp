// Brains, skills, states and statuses together: monsters walk, strike, are stunned in the middle of a blow and fight on.
#include "game/combat/status/statuses.h"
#include "game/combat/vitals/hit_texts.h"
#include "tests/combat/fight.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;
using namespace Game::Combat;

struct Behaviour : testing::Test, Fight {
  // The name is the text before the first space, so "Stun duration=..." becomes "statuses/TStun".
  // The T keeps it apart from templates such as "statuses/Stun", which another test loads.
  static PrefabOf<BaseStatus> status(const std::string& xml) {
    auto name = xml.substr(0, xml.find(' '));
    defineTemplate("statuses/T" + name, "<Object name=\"T" + name + "\"><" + xml + "/></Object>");
    return PrefabOf<BaseStatus>::load("statuses/T" + name);
  }
};

TEST_F(Behaviour, AMonsterWalksStrikesAndFightsOnAfterEveryInterruption) {
  TestMonster& m = spawn(2);
  pass(0.5f);
  EXPECT_TRUE(m.state->is(State::StateMoveDirection));
  pass(4);
  EXPECT_GT(m.blows, 1);
  EXPECT_LT(wall->health->current(), 1e6f);
  EXPECT_NEAR(m.position().x, -2.5f, 0.2f) << "it stops at its reach";
  for (auto xml : {"Stun duration=\"1\"", "Freeze duration=\"1\"", "Lock duration=\"1\"", "LockAttack duration=\"1\"",
                   "Falldown duration=\"1\"", "Trance duration=\"0.5\"", "Knockback duration=\"0.25\""}) {
    for (int i = 0; i < 300 && !m.skill->isExecuting(0); i++) run.frame();
    ASSERT_TRUE(m.skill->isExecuting(0)) << "in the middle of a blow, " << xml;
    ASSERT_TRUE(m.status->add(wall, status(xml))) << xml;
    int before = m.blows;
    // This wait must stay shorter than the shortest status, the knockback of 0.25 seconds. The
    // swing that was cut short must not land in it, while the 5 seconds below leave time to
    // recover, walk back and strike.
    pass(0.2f);
    EXPECT_EQ(m.blows, before) << xml;
    pass(5);
    EXPECT_GT(m.blows, before) << "after " << xml;
  }
}

TEST_F(Behaviour, TheWallDodgesBlowsAsOftenAsItsChanceSays) {
  TestMonster& m = spawn(-2.5f);
  run.frame();
  wall->stats->addStat(StatKey::EVASION_CHANCE, 0.5f);
  int dodged = 0;
  // No frame runs in this loop, so the monster's own blows cannot mix in, and unchanged health
  // means a dodge. With 1000 tries at one half the deviation is about 16, so 70 allows more than
  // four of them.
  for (int i = 0; i < 1000; i++) {
    float before = wall->health->current();
    m.attacker->attack(1);
    dodged += wall->health->current() == before;
  }
  EXPECT_NEAR(dodged, 500, 70);
}

TEST_F(Behaviour, StatusesMoveWhomTheyBefall) {
  struct {
    const char* xml;
    float moved;  // to the right, in a second, by a monster that walks two units to the left
  } cases[] = {
      {"LockAttack duration=\"2\"", -2},
      {"Slow duration=\"2\" _modifierData=\"Move_Speed -0.5 PercentMul\"", -1},
      {"Stun duration=\"2\"", 0},
      {"Freeze duration=\"2\"", 0},
      {"Lock duration=\"2\"", 0},
      {"Trance duration=\"2\"", 2},
      {"Falldown duration=\"2\"", 0.8f},
      {"Knockback duration=\"0.5\" _knockbackValue=\"1.5\"", 0.5f},
      {"Knockback2 duration=\"0.5\" _knockbackValue=\"1.5\"", 0.5f},
  };
  // The slowed monster walks at 2 x 0.5 = 1. A knockback carries it 1.5 to the right, and the
  // other half second of walking takes 1 back, which leaves 0.5. Starting at 4 gives just enough
  // room for LockAttack, whose walker covers about 6.6 units before it is held.
  for (auto& c : cases) {
    TestMonster& m = spawn(4);
    pass(0.3f);
    float from = m.position().x;
    ASSERT_TRUE(m.status->add(wall, status(c.xml))) << c.xml;
    pass(1);
    EXPECT_NEAR(m.position().x - from, c.moved, 0.21f) << c.xml;
    // Together with the second before, this outlasts the longest status by half a second.
    pass(1.5f);
    from = m.position().x;
    pass(0.5f);
    EXPECT_NEAR(m.position().x - from, -1, 0.1f) << "walks on after " << c.xml;
    from = m.position().x;
    m.lock(true);
    pass(0.5f);
    EXPECT_EQ(m.position().x, from) << "it is held";
    m.onDespawn();
  }
}

// The wall's damage is 10, so 0.3 of it takes 3. In 2.5 seconds the plain bleeding hurts at 0, 1
// and 2, which makes 9. The exact comparisons leave no room for a random spread.
TEST_F(Behaviour, BleedingsHurtEachSecond) {
  for (auto [xml, lost] :
       {std::pair{"Bleeding duration=\"2.5\" _modifierData=\"- 0.3 Flat\"", 9.f},
        {"Manas_Bleeding duration=\"2.5\" _modifierData=\"- 0.3 Flat\" _dpsModifier=\"1 PercentAdd\"", 12.f}}) {
    TestMonster& m = spawn(6);
    run.frame();
    ASSERT_TRUE(m.status->add(wall, status(xml)));
    EXPECT_FLOAT_EQ(m.health->current(), 97) << "three tenths of a blow, at once";
    pass(5);
    EXPECT_FLOAT_EQ(m.health->current(), 100 - lost) << xml;
    m.onDespawn();
  }
}

TEST_F(Behaviour, RunningAndNewStatuses) {
  // Which status lets the other one in, and which ends the other: a = accepted beside it, r = refused, c = the old one ends.
  struct {
    const char *running, *added, *outcome;
  } cases[] = {
      {"Stun", "Knockback", "r"},
      {"Stun", "Freeze", "r"},
      {"Freeze", "Stun", "r"},
      {"Knockback", "Stun", "c"},
      {"Bleeding", "Falldown", "c"},
      {"Falldown", "Bleeding", "r"},
      {"Falldown", "Falldown", "r"},
      {"Stun", "Knockback2", "a"},
      {"Slow", "Stun", "a"},
      {"Slow", "Slow", "c"},
      {"Manas_Bleeding", "Falldown", "a"},
      {"Trance", "Freeze", "r"},
      {"Lock", "Stun", "a"},
  };
  for (auto& c : cases) {
    TestMonster& m = spawn(6);
    run.frame();
    auto xml = [](const char* name) { return std::string(name) + " duration=\"3\""; };
    BaseStatus* first = m.status->add(wall, status(xml(c.running)));
    ASSERT_TRUE(first);
    Ref<BaseStatus> old = first;
    BaseStatus* second = m.status->add(wall, status(xml(c.added)));
    // A null second means refusal, whatever became of the first. Otherwise the first one decides:
    // still running is "a", ended is "c". No frame passes between the two additions, so the first
    // cannot have run out by itself.
    std::string outcome = !second ? "r" : old && old->isRunning() ? "a" : "c";
    EXPECT_EQ(outcome, c.outcome) << c.running << " then " << c.added;
    // Immunity that came with a status has to go with it, or the next life of this pooled monster
    // would refuse knockbacks.
    m.status->clear(true);
    EXPECT_FALSE(m.status->isImmune(Status::Knockback)) << c.running;
    m.onDespawn();
    run.frame();
  }
}

TEST_F(Behaviour, WhatHappensToAMonsterIsSeen) {
  TestMonster& m = spawn(6);
  run.frame();
  auto* stun = m.status->add(wall, PrefabOf<BaseStatus>::load("statuses/Stun"));
  ASSERT_TRUE(stun);
  EXPECT_GT(stun->node().worldPosition().y, m.position().y + 0.5f) << "on its head";
  EXPECT_EQ(stun->node().sortDepth(), m.node().sortDepth()) << "and not behind it";
  auto number = Prefab::load("common/floating_text");
  // Declarators are evaluated in order, so the first number is surely placed before the second.
  Vec2 first = take(number, m.centerPoint()).worldPosition(), second = take(number, m.centerPoint()).worldPosition();
  EXPECT_EQ(first.x, m.position().x);
  EXPECT_GT(distance(first, second), 0.4f) << "two numbers of one moment";
}

TEST_F(Behaviour, ReusedMonstersStartClean) {
  int died = 0;
  for (int i = 0; i < 30; i++) {
    TestMonster& m = spawn(0);
    run.frame();
    // The modifiers are counted because the value would hide a leftover: armour is 0 here, and 0 x
    // 0.7 is still 0.
    EXPECT_EQ(m.stats->find(StatKey::ARMOR)->modifiers().size(), 0u);
    m.status->add(wall, status("DebuffArmor duration=\"50\" _modifierData=\"Armor -0.3 PercentMul\""));
    std::uint32_t life = m.serial;
    DamageDealer dealer;
    dealer._source.setValue(1000);
    EXPECT_TRUE(dealer.deal(*wall, m).lastHit);
    // The serial is compared as well as the node, so a monster already living its next life ends
    // the wait too. The limit is 200 frames, under 7 seconds.
    for (int f = 0; f < 200 && m.serial == life && m.node().active(); f++) run.frame();
    died += !m.node().active();
  }
  EXPECT_EQ(died, 30);
  EXPECT_EQ(battlefield().castle.enemies.size(), 0u);
  EXPECT_LE(poolCount(monsterPrefab).made, 2u);

  TestMonster& struck = spawn(0);
  // It leaves in the middle of a flash, and the next monster from the pool must not appear white.
  struck.animation->flash();
  struck.onDespawn();
  run.frame();
  EXPECT_EQ(spawn(0).animation->figure()->white, 0);
}

TEST_F(Behaviour, TemplatesTellWhatTheirClassesLack) {
  defineTemplate("brains/Lost",
                 R"xml(<Brain name="Lost"><_coreTransitions _decision="AI_IsDead" _trueState="StateBorn"/></Brain>)xml");
  struct {
    const char *change, *told;
  } cases[] = {
      {"<Figure figure=\"castle_flag\"/>", "castle_flag has no animation \"atk1\""},
      {"<BrainComponent _brain=\"brains/Lost\"/>", "leads to StateBorn, which this entity does not know"},
      {"<RangeAttacker _firePoint=\".\"/>", "nothing to shoot with"},
  };
  int number = 0;
  for (auto& c : cases) {
    // Clearing the log here ties each message to its own row. The numbered names, Lacking1 and so
    // on, make every row load a template of its own.
    clearRecentLog();
    std::string name = "Lacking" + std::to_string(++number);
    defineTemplate("enemies/" + name,
                   "<Object name=\"" + name + "\" extends=\"enemies/TestMonster\">" + c.change + "</Object>");
    Prefab::load("enemies/" + name);
    std::string all;
    for (auto& line : recentLog(LogLevel::Error)) all += line + "\n";
    EXPECT_NE(all.find(c.told), all.npos) << c.change << "\n" << all;
  }
}
}  // namespace
