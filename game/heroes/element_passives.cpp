// Two talents of each element act in battle, on all heroes of the element.
#include "engine/tree/schedule.h"
#include "game/combat/status/status_component.h"
#include "game/core/random_utils.h"
#include "game/heroes/passive.h"

namespace Game::Combat {

// Fixes a talent's element and skill id at compile time, so that the classes below only say when
// they act. Most of them listen to battle signals from start() on, and then either change the
// hero's modifiers or give a status. The id is one less than the number in the class name:
// Fire_Passive_7 has id 6.
template <Element of, int id> class Talent : public BasePassiveElement {
 public:
  PROPS(Talent, BasePassiveElement)
  int skillId() const override { return id; }

 protected:
  Element element() const override { return of; }
};

// Gives a status, as strong as the talent.
template <Element of, int id> class StatusTalent : public Talent<of, id> {
 public:
  PROPS(StatusTalent, Talent<of, id>)
  PROP(PrefabOf<BaseStatus>, _statusPrefab);

 protected:
  // Asks isLearned() at each call, so callers can listen from the start without checking it. A
  // target without a status component is passed over.
  void give(Actor& target) {
    if (this->isLearned() && target.status)
      target.status->add(&this->hero(), _statusPrefab, false, &this->modifierData.modifier);
  }
};

// ---- Fire: hits set enemies bleeding; more damage while nobody is near the wall.
class Fire_Passive_7 : public Talent<Element::Fire, 6> {
 public:
  PROPS(Fire_Passive_7, Talent<Element::Fire, 6>)
  PROP(PrefabOf<BaseStatus>, _bleedingStatus);

 protected:
  void start() override {
    signal<OnHitSignal>().add(this, [this](const HitEvent& hit) {
      // value() is the chance here. The busy flag is asked first, so a hit caused by the bleeding
      // cannot set off another bleeding from within.
      if (isBusy_ || !isMine(hit.attacker) || !MathUtils::RandomBoolean(value()) || !isLearned() || !hit.defender.status)
        return;
      isBusy_ = true;  // a bleeding hurts at once, and that hit is heard here, too
      contained("Fire_Passive_7", [&] { hit.defender.status->add(&hit.attacker, _bleedingStatus); });
      isBusy_ = false;
    });
  }

 private:
  bool isBusy_ = false;
};
REGISTER(Fire_Passive_7)

class Fire_Passive_8 : public Talent<Element::Fire, 7> {
 public:
  PROPS(Fire_Passive_8, Talent<Element::Fire, 7>)
  void lateFrame() override {
    // Before the start, while unlearned or without a wall, nothing is looked at and the bonus
    // stays as it was.
    Actor* wall = hasBegun() && isLearned() ? hero().wall() : nullptr;
    if (!wall) return;
    // Only the horizontal distance counts, up to and including 5 on either side of the wall;
    // invisible enemies do not disturb the quiet.
    bool isQuiet = !hero().team().enemies.first(
        [x = wall->pivot().x](Actor& a) { return a.isThere() && std::abs(a.position().x - x) <= 5 && a.isVisible(); });
    // Acts only when quiet begins or ends; otherwise the bonus would be added again in every
    // frame.
    if (std::exchange(isOn_, isQuiet) == isQuiet) return;
    if (isQuiet) addTo(&hero());
    else removeFrom(&hero());
  }

 protected:
  // Nothing to listen to: lateFrame() does the work.
  void start() override {}

 private:
  bool isOn_ = false;
};
REGISTER(Fire_Passive_8)

// ---- Metal: grows with certain hits, until the enemy that was hit last is dead.
template <int id> class GrowingTalent : public Talent<Element::Metal, id> {
 public:
  PROPS(GrowingTalent, Talent<Element::Metal, id>)
  void frame() override {
    // The enemy may be gone altogether instead of dead, so an empty reference ends the growth,
    // too.
    if (isOn_ && (!marked_ || marked_->isDie)) drop();
  }

 protected:
  virtual void heard(Actor& defender) = 0;
  void start() override {
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      if (this->isMine(hit.attacker)) heard(hit.defender);
    });
  }
  void grow(Actor& defender) {
    if (!this->isLearned()) return;
    // The mark moves only when the talent grows. A hit that brings no growth leaves the earlier
    // enemy marked, and its death still ends the bonus.
    marked_ = defender;
    isOn_ = true;
    this->addTo(&this->hero());
  }
  void drop() {
    // The exchange makes a second drop() do nothing, so callers need not know whether there is
    // anything to remove.
    if (std::exchange(isOn_, false)) this->removeFrom(&this->hero());
  }

 private:
  Ref<Actor> marked_;
  bool isOn_ = false;
};
class Metal_Passive_7 : public GrowingTalent<6> {
 public:
  PROPS(Metal_Passive_7, GrowingTalent<6>)
  PROP(float, _chance) = 0.08f;

 protected:
  void heard(Actor& defender) override {
    // A failed roll keeps what has grown so far; only the marked enemy's end takes it away.
    if (MathUtils::RandomBoolean(_chance)) grow(defender);
  }
};
REGISTER(Metal_Passive_7)
class Metal_Passive_8 : public GrowingTalent<7> {
 public:
  PROPS(Metal_Passive_8, GrowingTalent<7>)
 protected:
  // Judged by the health before the blow: a hit that takes an enemy from 35% to 20% still drops
  // the bonus, and the next one on it grows it.
  void heard(Actor& defender) override { defender.healthPercentage() < 0.3f ? grow(defender) : drop(); }
};
REGISTER(Metal_Passive_8)

// ---- Earth: more damage, and more after hits on the healthy.
class Earth_Passive_7 : public Talent<Element::Earth, 6> {
 public:
  PROPS(Earth_Passive_7, Talent<Element::Earth, 6>)
 protected:
  // A standing bonus: it waits for no hit and is added as soon as Apply() runs.
  void Apply() override { addTo(&hero()); }
};
REGISTER(Earth_Passive_7)
class Earth_Passive_8 : public StatusTalent<Element::Earth, 7> {
 public:
  PROPS(Earth_Passive_8, StatusTalent<Element::Earth, 7>)
 protected:
  void start() override {
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      // The hero gets the status, not the enemy. Health is read before the blow, so the first hit
      // on an unhurt enemy counts, and so does exactly 75%.
      if (isMine(hit.attacker) && hit.defender.healthPercentage() >= 0.75f) give(hero());
    });
  }
};
REGISTER(Earth_Passive_8)

// ---- Water: slows enemies; its criticals come the surer the longer none came.
class Water_Passive_7 : public StatusTalent<Element::Water, 6> {
 public:
  PROPS(Water_Passive_7, StatusTalent<Element::Water, 6>)
  PROP(float, _chance) = 0.12f;

 protected:
  void start() override {
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      // Each hit rolls afresh, and the enemy that is struck gets the status.
      if (isMine(hit.attacker) && MathUtils::RandomBoolean(_chance)) give(hit.defender);
    });
  }
};
REGISTER(Water_Passive_7)
class Water_Passive_8 : public Talent<Element::Water, 7> {
 public:
  PROPS(Water_Passive_8, Talent<Element::Water, 7>)
 protected:
  void start() override {
    // Learning is asked once, here: unlearned, it neither listens nor counts the seconds.
    if (!isLearned()) return;
    signal<OnHitSignal>().add(this, [this](const HitEvent& hit) {
      // Needs the signal after the hit, because the result tells whether it was critical.
      if (isMine(hit.attacker) && hit.result->critical) set(0);
    });
    // With a value of 0.02, five seconds without a critical give 0.1. A critical does not restart
    // the timer, so the next step may come in less than a second.
    every(1, [this] { set(grown_ + value()); }, this);
  }

 private:
  void set(float amount) {
    // The old amount is taken off first, so the hero carries the total once and not the sum of all
    // steps.
    removeFrom(&hero());
    grown_ = amount;
    if (amount != 0) hero().stats->addModifier(modifierData.stat.key, {amount, modifierData.modifier.type}, this);
  }
  float grown_ = 0;
};
REGISTER(Water_Passive_8)

// ---- Wood: softens the armour of whom it hits; more damage after each death.
class Wood_Passive_7 : public StatusTalent<Element::Wood, 6> {
 public:
  PROPS(Wood_Passive_7, StatusTalent<Element::Wood, 6>)
 protected:
  void start() override {
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      // No roll here: every hit that isMine() accepts gives the status.
      if (isMine(hit.attacker)) give(hit.defender);
    });
  }
};
REGISTER(Wood_Passive_7)
class Wood_Passive_8 : public StatusTalent<Element::Wood, 7> {
 public:
  PROPS(Wood_Passive_8, StatusTalent<Element::Wood, 7>)
 protected:
  void start() override {
    // Whoever dies counts, for the listener does not look at the actor it is told of.
    signal<ActorDiedSignal>().add(this, [this](Actor&) { give(hero()); });
  }
};
REGISTER(Wood_Passive_8)

}  // namespace Game::Combat
