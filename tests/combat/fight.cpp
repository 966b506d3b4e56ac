/*
 * Sets up a small battle for the tests: one wall, and pooled monsters that walk up to it and
 * strike. The constructor defines the templates, makes the wall and enters it on the castle's
 * side; spawn() then takes monsters from the pool and enters them on the other. The brain chooses
 * the state, the attack animation calls back to deal the blow and end the cast, and onDespawn()
 * returns the monster for its next life.
 */
#include "tests/combat/fight.h"

namespace Game::Combat {
REGISTER(TestMonster)

std::vector<State> TestMonster::states() const {
  return {State::StateIdle,
          State::StateMoveDirection,
          State::StateCastSkill0,
          State::StateDead,
          State::StateFalldown,
          State::StateLock,
          State::StateMoveOppositeDirection,
          State::StateStun,
          State::StateMoveRandom};
}
// Base stats are added here, apart from onActorSpawned(), which removes modifiers and restores
// health for a new life but leaves these bases alone.
void TestMonster::created() {
  Actor::created();
  stats->addStat(StatKey::DMG, 10);
  stats->addStat(StatKey::ATK_RANGE, 1.5f);
  stats->addStat(StatKey::MOVE_SP, 2);
  stats->addStat(StatKey::CD_SKILL, 0.5f);
  stats->addStat(StatKey::ARMOR, 0);
  skill->add(0);
}
void TestMonster::onActorSpawned() {
  isDie = false;
  stats->clearModifiers();
  lock(false);
  Fight::setHealth(*this, 100);
  state->to(State::StateIdle);
  Actor::onActorSpawned();
}
void TestMonster::onAnimationEvent(const Figure::Entry& entry, const std::string&) {
  if (entry.name != "atk1") return;
  ++blows;
  attacker->attack(1);
}
void TestMonster::onAnimationComplete(const Figure::Entry& entry) {
  if (entry.name != "atk1") return;
  // The brain leaves the casting state only when no skill is executing or locked; here the
  // finished animation does it directly and ends the cast.
  state->to(State::StateIdle);
  skill->endCasting(0);
}
void TestMonster::onDespawn() {
  // It leaves the sides before its node goes back to the pool, so no list keeps a released
  // monster.
  battlefield().leave(*this);
  release(node());
}

Fight::Fight(std::uint64_t seed) : run({.step = 1 / 30.f, .seed = seed}) {
  // A monster in range whose skill is still cooling down matches neither idle rule, so it waits
  // where it is.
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
  wall->stats->addStat(StatKey::DMG, 10);
  setHealth(*wall, 1e6f);
  battlefield().enter(*wall, battlefield().castle);
}
TestMonster& Fight::spawn(float x, float y) {
  auto& m = take(monsterPrefab, {x, y}).need<TestMonster>();
  battlefield().enter(m, battlefield().monsters);
  return m;
}
// A part of a step counts as a whole frame: 0.05 seconds run two.
void Fight::pass(float seconds) {
  for (float t = 0; t < seconds; t += run.options.step) run.frame();
}
void Fight::setHealth(Actor& a, float value) {
  // The maximum goes first, so that the current value is set against the new one.
  a.health->setMax(value);
  a.health->setCurrent(value);
}

}  // namespace Game::Combat
