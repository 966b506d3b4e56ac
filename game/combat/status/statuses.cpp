/*
 * Gives each status class its effect through begin(), execute() and end(). Control statuses take
 * locks, immunities and a pose in begin() and must return the same ones in end(), since immunities
 * are counted. Stat statuses add a modifier under their own address and remove it by that address.
 * Bleedings build on them with a timed hit through a damage dealer, whose strength is fixed at the
 * start and may grow.
 */
#include "game/combat/status/statuses.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/motion/move_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"

namespace Game::Combat {
REGISTER(Stun)
REGISTER(Freeze)
REGISTER(Falldown)
REGISTER(Knockback)
REGISTER(Knockback2)
REGISTER(Lock)
REGISTER(LockAttack)
REGISTER(LockMovement)
REGISTER(Trance)
REGISTER(ManaRegen)
REGISTER(StatStatus)
REGISTER(Slow)
REGISTER(DebuffArmor)
REGISTER(DecreaseDmgTaken)
REGISTER(IncreaseDmgTaken)
REGISTER(ReduceAtkSpeed)
REGISTER(Bleeding)
REGISTER(Manas_Bleeding)
REGISTER(BleedingBloodGem)

// ---- What control statuses share.
void ControlStatus::keepOut(std::initializer_list<Status> kinds) {
  // Forced, so permanent ones end too. Their end() withdraws the immunities they had granted
  // before the new ones are counted.
  for (Status kind : kinds) actor().status->clear(kind, true);
  for (Status kind : kinds) actor().status->setImmune(kind, true);
}
void ControlStatus::letIn(std::initializer_list<Status> kinds) {
  // Needs the same kinds that begin() kept out: one left out here would stay immune after the
  // status is over.
  for (Status kind : kinds) actor().status->setImmune(kind, false);
}
void ControlStatus::lockSkills(bool on) {
  if (!actor().skill) return;
  actor().skill->lock(on);
  if (on) actor().skill->interruptAll();  // else the cut-off attack would never end, and the entity never fight again
}
void ControlStatus::lockMovement(bool on) {
  if (actor().move) actor().move->lock(on);
}
void ControlStatus::toIdle() {
  if (actor().isDie || !actor().state) return;
  if (actor().skill) actor().skill->interruptAll();  // begun since another status let it go: it would never end
  actor().state->to(State::StateIdle);
}
Vec2 ControlStatus::towardsSource() const {
  // Not a full unit when the source stands higher or lower: 3 to the right and 4 up gives 0.6.
  // Without a source it is zero, and a push leads nowhere.
  return source() ? Vec2{(source()->position() - actor().position()).normalized().x, 0} : Vec2{};
}
static void toState(Actor& actor, State state) {
  if (actor.state) actor.state->to(state);
}

State Stun::pose() const { return State::StateDefault; }
void Stun::begin() {
  // The newly begun one ends its rival, and while it runs the rival is refused unless forced.
  keepOut({Status::Knockback, rival()});
  lockMovement(true);
  lockSkills(true);
  toState(actor(), pose());
}
void Stun::end() {
  letIn({Status::Knockback, rival()});
  lockMovement(false);
  lockSkills(false);
  toIdle();
}

void Falldown::begin() {
  keepOut({Status::Knockback, Status::Stun, Status::Freeze, Status::Bleeding});
  // Not through keepOut(): this status is already listed and running, so clearing its class would
  // end it within its own begin().
  actor().status->setImmune(Status::Falldown, true);
  toState(actor(), State::StateFalldown);
  if (actor().move) push_ = actor().move->slide(actor().position() - towardsSource() * 0.8f, 0.4f);
}
void Falldown::end() {
  push_.kill();
  letIn({Status::Knockback, Status::Stun, Status::Freeze, Status::Bleeding, Status::Falldown});
  toIdle();
  // Also sent when death ended the fall, where toIdle() does nothing.
  signal<OnStandUpAfterFall>().dispatch(actor(), source());
}

void Knockback::begin() {
  toState(actor(), State::StateDefault);
  if (actor().move)
    push_ = actor().move->slide(target(), duration, [self = Ref<Knockback>(this)] {
      if (self) self->stop();
    });
  if (actor().skill) actor().skill->interruptAll();
}
void Knockback::end() {
  push_.kill();
  if (actor().isDie) return;
  toIdle();
  // Also serves an entity without a state, for which toIdle() returned before it interrupted
  // anything.
  if (actor().skill) actor().skill->interruptAll();
}
Vec2 Knockback::target() const {
  Vec2 at = actor().position();
  // From x 8 with the source straight to the left, the direction is -1 and the goal 8.8; an entry
  // line at 8.5 would hold it there.
  return {std::min(at.x - towardsSource().x * _knockbackValue, battlefield().entryLine), at.y};
}
Vec2 Knockback2::target() const { return actor().position() + Vec2{_knockbackValue, 0}; }

void Lock::begin() { toState(actor(), State::StateLock); }
void LockAttack::begin() { lockSkills(true); }
void LockAttack::end() { lockSkills(false); }
void Trance::begin() {
  keepOut({Status::Knockback, Status::Freeze});
  lockSkills(true);
  toState(actor(), State::StateMoveOppositeDirection);
}
void Trance::end() {
  letIn({Status::Knockback, Status::Freeze});
  lockSkills(false);
  toIdle();
}

void ManaRegen::fill() {
  // A positive amount adds mana here, as consume() sums it up.
  if (Actor* wall = actor().wall(); wall && wall->mana) wall->mana->consume(_amount);
}
void ManaRegen::begin() {
  timer_ = _period;
  fill();
}
void ManaRegen::execute(float seconds) {
  if ((timer_ -= seconds) > 0) return;
  // Starts a full period anew, without the overshoot: with a period of 1 and frames of 0.4 it
  // fills each 1.2 seconds, and at most once a frame.
  timer_ = _period;
  fill();
}

// ---- Stats.
void StatStatus::renew(const BaseStatus& model, const StatModifier* instead) {
  BaseStatus::renew(model, instead);
  // Taken from the template again, because an earlier use may have left another strength in it.
  _modifierData = static_cast<const StatStatus&>(model)._modifierData;
  if (instead) _modifierData.modifier = *instead;
}
void StatStatus::begin() {
  if (actor().stats) actor().stats->addModifier(_modifierData, this);
}
void StatStatus::end() {
  if (actor().stats) actor().stats->removeFrom(this);
}

void Bleeding::begin() {
  StatStatus::begin();
  timer_ = _period;
  // Replaced whole, so growth from an earlier use is gone.
  damageDealer = {};
  damageDealer.owner = source();
  damageDealer._source._type = DamageType::RAW;
  // Worked out once: a source with 50 damage and a modifier of 0.2 gives 10, whatever happens to
  // its damage later.
  damageDealer._source.setValue(source() ? source()->stat(StatKey::DMG) * _modifierData.modifier.value : 0);
  hurt();
}
void Bleeding::hurt() {
  if (Actor* by = source()) damageDealer.deal(*by, actor());
}
void Bleeding::execute(float seconds) {
  if ((timer_ -= seconds) > 0) return;
  timer_ = _period;
  hurt();
}

bool Growth::read(std::string_view text, Growth& out) {
  ModifierData data;
  // "0.2 PercentAdd" is read as "- 0.2 PercentAdd", and the modifier alone is kept.
  if (!ModifierData::read("- " + std::string(text), data)) return false;
  out.modifier = data.modifier;
  return true;
}
void Manas_Bleeding::begin() {
  Bleeding::begin();
  growTimer_ = _dpsPeriod;
}
void Manas_Bleeding::execute(float seconds) {
  Bleeding::execute(seconds);
  if ((growTimer_ -= seconds) > 0) return;
  growTimer_ = _dpsPeriod;
  // Added after the hit of the same frame. With both periods at 1, the hits at the start and after
  // one second are equal, and the next is the first to be changed.
  damageDealer._source.add(_dpsModifier.modifier);
}

}  // namespace Game::Combat
