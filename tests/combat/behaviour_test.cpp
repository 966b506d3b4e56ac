// Brains, skills, states and statuses together: monsters walk, strike, are stunned in the middle of a blow and fight on.
#include "engine/pool.h"
#include "engine/runtime.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/entity/team.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/move_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/combat/status/statuses.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;
using namespace Game::Combat;

class TestMonster : public Actor {
 public:
  PROPS(TestMonster, Actor)
  int blows = 0;
  void created() override {
    Actor::created();
    state->add({State::StateIdle, State::StateMoveDirection, State::StateCastSkill0, State::StateDead, State::StateFalldown,
                State::StateLock, State::StateMoveOppositeDirection, State::StateStun});
    stats->addStat(StatKey::DMG, 10);
    stats->addStat(StatKey::ATK_RANGE, 1.5f);
    stats->addStat(StatKey::MOVE_SP, 2);
    stats->addStat(StatKey::CD_SKILL, 0.5f);
    stats->addStat(StatKey::ARMOR, 0);
    skill->add(0);
    state->to(State::StateIdle);
  }
  void onBeginCasting(int) override { animation->restart(Anim::Atk1, false); }
  void onAnimationEvent(const Figure::Entry& entry, const std::string&) override {
    if (entry.name != "atk1") return;
    ++blows;
    attacker->attack(1);
  }
  void onAnimationComplete(const Figure::Entry& entry) override {
    if (entry.name != "atk1") return;
    state->to(State::StateIdle);
    skill->endCasting(0);
  }
  void onDespawn() override { release(node()); }
};
REGISTER(TestMonster)

struct Fight : testing::Test {
  Runtime run{{.step = 1 / 30.f, .seed = 5}};
  Team castle{0, Layer::Player}, monsters{1, Layer::Enemy};
  TeamManager teams;
  Actor* wall = nullptr;
  Prefab monsterPrefab;
  void SetUp() override {
    castle.addEnemy(monsters);
    monsters.addEnemy(castle);
    teams.addTeam(castle);
    teams.addTeam(monsters);
    defineTemplate("brains/TestBrain", R"xml(<Brain name="TestBrain">
      <_coreTransitions _decision="AI_IsDead" _trueState="StateDead"/>
      <_localTransitions _state="StateIdle">
        <_transitions _decision="AI_IsInRangeAttack and AI_HasAvailableSkillById(0)" _trueState="StateCastSkill0"/>
        <_transitions _decision="AI_HasTarget and not AI_IsInRangeAttack" _trueState="StateMoveDirection"/>
      </_localTransitions>
      <_localTransitions _state="StateMoveDirection">
        <_transitions _decision="AI_IsInRangeAttack or not AI_HasTarget" _trueState="StateIdle"/>
      </_localTransitions>
      <_localTransitions _state="StateCastSkill0">
        <_transitions _decision="not AI_IsSkillExcuting and not AI_IsSkillLocked" _trueState="StateIdle"/>
      </_localTransitions></Brain>)xml");
    defineTemplate("enemies/TestMonster",
                   R"xml(<Object name="TestMonster" layer="Enemy"><TestMonster/><Figure figure="M1"/><RenderComponent/>
      <StatComponent/><SpineAnimationComponent/><MoveComponent/><StateComponent/><SkillComponent/><DamageCalculator/><HealthComponent/>
      <StatusComponent/><TargetFinder _isUpdatingTargetEnemy="true"/><TagTargetQuery _tagFilter="Wall"/>
      <BrainComponent _brain="brains/TestBrain"/><BoxCollider/><MeleeAttacker/></Object>)xml");
    defineTemplate("castle/TestWall",
                   R"xml(<Object name="TestWall" layer="Player" tag="Wall"><Actor actorType="Wall" width="1" height="4"/>
      <StatComponent/><DamageCalculator/><HealthComponent/><ManaComponent _maxMana="100"/><BoxCollider/></Object>)xml");
    monsterPrefab = Prefab::load("enemies/TestMonster");
    wall = &Prefab::load("castle/TestWall").make(run.scene(), {-4, -2}).need<Actor>();
    setHealth(*wall, 1e6f);
    wall->joinSide(castle);
    teams.add(*wall);
  }
  static void setHealth(Actor& a, float value) {
    a.health->setMax(value);
    a.health->setCurrent(value);
  }
  TestMonster& spawn(float x) {
    auto& m = take(monsterPrefab, {x, 0}).need<TestMonster>();
    m.isDie = false;
    m.stats->clearModifiers();
    m.skill->lock(false);
    m.move->lock(false);
    m.status->lock(false);
    setHealth(m, 100);
    m.state->to(State::StateIdle);
    m.joinSide(monsters);
    m.onActorSpawned();
    teams.add(m);
    return m;
  }
  void pass(float seconds) {
    for (float t = 0; t < seconds; t += run.options.step) run.frame();
  }
  static PrefabOf<BaseStatus> status(const std::string& xml) {
    auto name = xml.substr(0, xml.find(' '));
    defineTemplate("statuses/T" + name, "<Object name=\"T" + name + "\"><" + xml + "/></Object>");
    return PrefabOf<BaseStatus>::load("statuses/T" + name);
  }
};

TEST_F(Fight, AMonsterWalksStrikesAndFightsOnAfterEveryInterruption) {
  TestMonster& m = spawn(2);
  pass(0.5f);
  EXPECT_TRUE(m.state->is(State::StateMoveDirection));
  pass(4);
  EXPECT_GT(m.blows, 1);
  EXPECT_LT(wall->health->current(), 1e6f);
  EXPECT_NEAR(m.position().x, -2.5f, 0.2f) << "it stops at its reach";
  for (auto xml : {"Stun duration=\"1\"", "Freeze duration=\"1\"", "Lock duration=\"1\"", "LockAttack duration=\"1\"",
                   "Falldown duration=\"1\"", "Trance duration=\"0.5\"", "Knockback duration=\"0.25\""}) {
    while (!m.skill->isExecuting(0)) run.frame();  // in the middle of a blow
    ASSERT_TRUE(m.status->add(wall, status(xml))) << xml;
    int before = m.blows;
    pass(0.2f);
    EXPECT_EQ(m.blows, before) << xml;
    pass(5);
    EXPECT_GT(m.blows, before) << "after " << xml;
  }
}

TEST_F(Fight, RunningAndNewStatuses) {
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
    std::string outcome = !second ? "r" : old && old->isRunning() ? "a" : "c";
    EXPECT_EQ(outcome, c.outcome) << c.running << " then " << c.added;
    m.status->clear(true);
    EXPECT_FALSE(m.status->isImmune(Status::Knockback)) << c.running;
    teams.remove(m);
    release(m.node());
    run.frame();
  }
}

TEST_F(Fight, ReusedMonstersStartClean) {
  int died = 0;
  for (int i = 0; i < 30; i++) {
    TestMonster& m = spawn(0);
    run.frame();
    EXPECT_EQ(m.stats->find(StatKey::ARMOR)->modifiers().size(), 0u);
    m.status->add(wall, status("DebuffArmor duration=\"50\" _modifierData=\"Armor -0.3 PercentMul\""));
    std::uint32_t life = m.serial;
    DamageDealer dealer;
    dealer._source.setValue(1000);
    EXPECT_TRUE(dealer.deal(*wall, m).lastHit);
    teams.remove(m);
    for (int f = 0; f < 200 && m.serial == life && m.node().active(); f++) run.frame();
    died += !m.node().active();
  }
  EXPECT_EQ(died, 30);
  EXPECT_EQ(castle.enemies.size(), 0u);
  EXPECT_LE(poolCount(monsterPrefab).made, 2u);
}
}  // namespace
