/*
 * Runs an entity's state machine: enter() sets up animation, skills and movement for a state,
 * onUpdate() carries it on, and exit() undoes what must not outlast it. Completed animations and
 * reached points lead to the next state from within; other changes come from outside through to().
 * The other parts are reached through the actor and may be absent, so they are tested before use.
 * Skills locked by enter() are released by exit(), except after death.
 */
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/move_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"

namespace Game::Combat {
REGISTER(StateComponent)

void StateComponent::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.state = this;
  for (State state : owner.states()) add({state});
  enter();
}
void StateComponent::add(std::initializer_list<State> states) {
  // One bit for each state: StateStun has the value 12 and sets bit 12. The mask has 32 bits,
  // which limits how many states there can be.
  for (State state : states) known_ |= 1u << int(state);
}
void StateComponent::to(State state) {
  if (!has(state)) return;
  // Must run before current_ changes, because exit() reads it to know what to undo. Listeners of
  // changed come last and see the new state fully entered.
  exit();
  previous_ = current_;
  current_ = state;
  enter();
  changed.dispatch(actor());
}
void StateComponent::stopSkills() {
  if (!actor().skill) return;
  // interruptAll() clears the ready flags, and the lock keeps the next update of the skills from
  // setting them again.
  actor().skill->lock(true);
  actor().skill->interruptAll();
}
void StateComponent::faceTarget(bool away) {
  Actor* target = actor().targetFinder ? actor().targetFinder->current() : nullptr;
  if (target) {
    // Only the side counts: a target at x 3 seen from x 5 gives the direction -1. On the same x it
    // is 0, so the entity neither turns nor has a way to walk. Without a target the earlier
    // direction stays.
    float way = target->pivot().x - actor().position().x;
    direction_ = {way > 0 ? 1.f : way < 0 ? -1.f : 0.f, 0};
  }
  if (actor().animation && direction_.x != 0) actor().animation->face((direction_.x > 0) != away);
}

void StateComponent::enter() {
  Actor& a = actor();
  auto play = [&](Anim what, bool loops) {
    if (a.animation) a.animation->play(what, loops);
  };
  switch (current_) {
    case State::StateDefault: play(Anim::Idle, true); break;
    case State::StateIdle:
      if (a.stats) a.stats->setBase(StatKey::ANIM_SP, 1);
      play(Anim::Idle, true);
      break;
    case State::StateBorn:
      stopSkills();
      play(Anim::Born, false);
      break;
    case State::StateAttack: play(Anim::Atk1, false); break;
    case State::StateCastSkill: break;
    case State::StateCastSkill0:
    case State::StateCastSkill1:
    case State::StateCastSkill2:
    case State::StateCastSkill3:
      // The skill's number is the distance from StateCastSkill0, so StateCastSkill2 casts skill 2.
      // These four enumerators must stay adjacent and in order.
      if (a.skill) a.skill->cast(int(current_) - int(State::StateCastSkill0));
      break;
    case State::StateDead:
      // Death locks the parts directly, and exit() has no case for it, so these locks outlast the
      // state.
      a.onActorDied();
      if (a.animation) a.animation->die();
      if (a.skill) a.skill->lock(true);
      if (a.move) a.move->lock(true);
      if (a.status) {
        a.status->lock(true);
        a.status->clear(true);
      }
      if (a.skill) a.skill->interruptAll();
      break;
    case State::StateFalldown:
      stopSkills();
      play(Anim::Fall, false);
      break;
    case State::StateLock:
      stopSkills();
      if (a.animation) a.animation->setTimeScale(0);
      break;
    case State::StateStun:
      stopSkills();
      play(Anim::Stun, true);
      break;
    case State::StateMoveDirection:
      faceTarget(false);
      play(Anim::Move, true);
      break;
    case State::StateMoveOppositeDirection:
      stopSkills();
      faceTarget(true);
      play(Anim::Move, true);
      break;
    case State::StateMoveToTarget:
      // The point is taken once, on entry; a later change in the finder does not redirect the
      // walk. Without a finder it is the entity's own position, which counts as reached at the
      // next update.
      targetPoint_ = a.targetFinder ? a.targetFinder->position : a.position();
      stopSkills();
      play(Anim::Move, true);
      break;
    case State::StateMoveRandom:
      stoodFor_ = 0;
      if (auto* way = get<Roaming>()) way->chooseWay(a);
      break;
  }
}

void StateComponent::exit() {
  Actor& a = actor();
  switch (current_) {
    case State::StateBorn:
    case State::StateFalldown:
    case State::StateStun:
    case State::StateMoveOppositeDirection:
    case State::StateMoveToTarget:
      // Every state whose enter() calls stopSkills() needs a case in this switch, or its skills
      // would stay locked afterwards.
      if (a.skill) a.skill->lock(false);
      break;
    case State::StateLock:
      if (a.skill) a.skill->lock(false);
      if (a.animation) a.animation->setTimeScale(1);
      break;
    case State::StateMoveRandom:
      if (auto* way = get<Roaming>()) way->forgetWay();
      break;
    default: break;
  }
}

void StateComponent::onUpdate(float seconds) {
  if (isLocked_) return;
  Actor& a = actor();
  switch (current_) {
    case State::StateMoveDirection:
      if (a.move) a.move->step(direction_);
      break;
    case State::StateMoveOppositeDirection:
      // direction_ points at the target here too, so its reverse leads away.
      if (a.move) a.move->step(direction_ * -1);
      break;
    case State::StateMoveToTarget:
      if (!a.move) break;
      if (isSamePoint(targetPoint_, a.position())) {
        if (a.move->onTargetReached) a.move->onTargetReached();
        to(State::StateIdle);
      }
      a.move->stepTo(targetPoint_);
      break;
    case State::StateMoveRandom: roam(seconds); break;
    default: break;
  }
}

void StateComponent::roam(float seconds) {
  Actor& a = actor();
  auto* way = get<Roaming>();
  if (a.isDie) return;
  if (auto point = way ? way->nextPoint() : std::nullopt) {
    if (a.animation) {
      a.animation->play(Anim::Move, true);
      a.animation->faceTowards(point->x);
    }
    if (a.move) a.move->stepTo(*point);
    // Coming within 0.2 of a point is enough to go on to the next.
    if (distance(a.position(), *point) < 0.2f) way->passPoint();
  }
  // Asked anew, since passPoint() may just have used up the last point. While one is left, the
  // standing time below does not count.
  if (way && way->nextPoint()) return;
  if (a.animation) {
    a.animation->play(Anim::Idle, true);
    if (Actor* target = a.targetFinder ? a.targetFinder->current() : nullptr) a.animation->faceTowards(target->pivot().x);
  }
  // After the last point, or without a Roaming component, the entity stands for half a second:
  // with frames of 0.25 s the second one ends the state.
  if ((stoodFor_ += seconds) >= 0.5f) to(State::StateIdle);
}

void StateComponent::animationEvent(const Figure::Entry& entry) {
  // The normal attack is cast by an event within its animation, not on entering the state.
  if (current_ == State::StateAttack && plays(entry, Anim::Atk1) && actor().skill) actor().skill->cast(0);
}

void StateComponent::animationComplete(const Figure::Entry& entry) {
  Actor& a = actor();
  switch (current_) {
    case State::StateBorn:
      if (plays(entry, Anim::Born)) to(State::StateIdle);
      break;
    case State::StateAttack:
      if (plays(entry, Anim::Atk1)) to(State::StateIdle);
      break;
    case State::StateFalldown:
      // The entity stays in this state and lies there in a loop until something else calls to().
      if (plays(entry, Anim::Fall) && a.animation) a.animation->play(Anim::IdleFall, true);
      break;
    case State::StateDead:
      if (plays(entry, Anim::Die)) {
        // Actor::enabled() gives each life a new serial. Without the comparison, a respawn during
        // onDespawn() would have its fresh state overwritten.
        std::uint32_t life = a.serial;
        a.onDespawn();
        if (a.serial == life) to(State::StateDefault);  // else it has been spawned again meanwhile
      }
      break;
    default: break;
  }
}

}  // namespace Game::Combat
