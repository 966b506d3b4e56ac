#pragma once
// What an entity is doing. One state is current; each points animation, skills and movement at one activity. What comes next
// is decided by the brain, by statuses and by the kinds of entities. A change is exit, switch, enter, then `changed`;
// changing to the current state enters it anew.
#include "game/combat/behaviour/locks.h"
#include "game/combat/entity/actor.h"

namespace Game::Combat {

enum class State : std::uint8_t {
  StateDefault,
  StateIdle,
  StateBorn,
  StateAttack,
  StateCastSkill,
  StateCastSkill0,
  StateCastSkill1,
  StateCastSkill2,
  StateCastSkill3,
  StateDead,
  StateFalldown,
  StateLock,
  StateStun,
  StateMoveDirection,
  StateMoveOppositeDirection,
  StateMoveToTarget,
  StateMoveRandom,
};

class StateComponent : public ActorComponent, public Lockable {
 public:
  PROPS(StateComponent, ActorComponent)
  Part part() const override { return Part::State; }
  void init(Actor& owner) override;

  void add(std::initializer_list<State> states);  // which ones this entity knows; the default state is always there
  bool has(State state) const { return known_ >> int(state) & 1; }
  State current() const { return current_; }
  State previous() const { return previous_; }
  bool is(State state) const { return current_ == state; }
  void to(State state);  // nothing happens when the entity does not know it
  Signal<Actor&> changed;

  void lock(bool on) override { isLocked_ = on; }  // the current state stands still; changes still happen
  bool isLocked() const { return isLocked_; }
  void onUpdate(float seconds) override;
  void animationEvent(const Figure::Entry& entry);
  void animationComplete(const Figure::Entry& entry);

 private:
  void enter();
  void exit();
  void stopSkills();  // locks them and interrupts what runs
  void faceTarget(bool away);
  void roam(float seconds);
  bool plays(const Figure::Entry& entry, Anim what) const { return entry.name == actor().animationName(what); }

  std::uint32_t known_ = 1;
  State current_ = State::StateDefault, previous_ = State::StateDefault;
  bool isLocked_ = false;
  Vec2 direction_, targetPoint_;  // of the walking states
  float stoodFor_ = 0;
};

}  // namespace Game::Combat
