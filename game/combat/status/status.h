#pragma once
// A timed effect on one entity: a template with one status class, taken from the pool and hung under whom it befalls. The
// entity's StatusComponent lets it in, runs it each frame, and takes it out. Subclasses override begin, execute and end; end
// runs exactly once for each begin.
#include "engine/templates/template.h"
#include "game/combat/damage/damage.h"

namespace Game::Combat {

// The status classes by their names, as templates list immunities.
enum class Status : std::uint8_t {
  Stun,
  Freeze,
  Falldown,
  Knockback,
  Knockback2,
  Lock,
  LockAttack,
  LockMovement,
  Trance,
  LabyrinthTreeStun,
  ManaRegen,
  StatStatus,
  Slow,
  DebuffArmor,
  DecreaseDmgTaken,
  IncreaseDmgTaken,
  ReduceAtkSpeed,
  Bleeding,
  Manas_Bleeding,
  BleedingBloodGem,
  Count,
};

class StatusPlacement : public Component {  // where the picture of a status goes; without one: at the feet
 public:
  PROPS(StatusPlacement, Component)
  PROP(Vec2, _offset);
  virtual void place(Node& status, Actor& actor) = 0;
};

class BaseStatus : public Component {
 public:
  PROPS(BaseStatus, Component)
  PROP(bool, _permanent) = false;  // only forced clears end it
  PROP(bool, _expirable) = true;
  PROP(float, duration) = 0;     // in seconds
  PROP(bool, _override) = true;  // takes the place of others of its class
  PROP(int, _maxStack) = 0;      // else: how many of them one source may keep on an entity

  virtual Status kind() const = 0;  // its class
  Actor& actor() const { return *actor_; }
  Actor* source() const { return source_.get(); }
  bool isRunning() const { return isRunning_; }
  bool isExpired() const { return !isRunning_; }
  void stop();  // from anywhere, any number of times

 protected:
  virtual void begin() {}
  virtual void execute(float /*seconds*/) {}
  virtual void end() {}
  virtual void renew(const BaseStatus& model, const StatModifier*) { duration = model.duration; }  // a used one starts anew
  virtual bool endsWithDeath() const { return false; }  // control statuses stop as soon as their entity is dead

 private:
  friend class StatusComponent;
  void start(Actor& actor, Actor* source);
  void update(float seconds);
  Ref<Actor> actor_, source_;
  float left_ = 0;
  bool isRunning_ = false;
};

// A status that rides on hits: <StatusDamageEffect _chance="0.2" _statusPrefab="statuses/Slow"/>
class StatusDamageEffect : public DamageEffect {
 public:
  PROPS(StatusDamageEffect, DamageEffect)
  PROP(PrefabOf<BaseStatus>, _statusPrefab);
  PROP(bool, _forced) = false;
  void apply(Actor& attacker, Actor& defender) override;
};

}  // namespace Game::Combat
