#pragma once
// Health and mana. They hold a value between 0 and a maximum and tell every accepted change, also to the same value.
// Death is decided by the damage calculation; healing never brings anybody back.
#include "engine/globals/signal.h"
#include "game/combat/entity/actor.h"

namespace Game::Combat {

enum class DamageType : std::int32_t { PHYSICAL, MAGIC, RAW };

class BaseHealth : public ActorComponent {
 public:
  PROPS(BaseHealth, ActorComponent)
  Part part() const override { return Part::Health; }
  PROP(float, _maxHealth) = 0;
  Signal<BaseHealth&> changed;
  float current() const { return current_; }
  virtual void setCurrent(float value);  // what is no number is ignored
  float max() const { return _maxHealth; }
  void setMax(float value) { _maxHealth = value; }  // counts at the next change
  float percentage() const { return _maxHealth > 0 ? current_ / _maxHealth : 0; }
  virtual void takeDamage(float amount, DamageType type) = 0;
  virtual void heal(float amount) = 0;
  void init(Actor& owner) override;

 private:
  float current_ = 0;
};
class HealthComponent : public BaseHealth {
 public:
  PROPS(HealthComponent, BaseHealth)
  void takeDamage(float amount, DamageType type) override;
  void heal(float amount) override { setCurrent(current() + amount); }
};
class ImmortalComponent : public BaseHealth {  // hits are resolved and shown, and change nothing
 public:
  PROPS(ImmortalComponent, BaseHealth)
  void takeDamage(float, DamageType) override {}
  void heal(float) override {}
};

class ManaComponent : public ActorComponent {  // the battle's one pool stands on the wall
 public:
  PROPS(ManaComponent, ActorComponent)
  Part part() const override { return Part::Mana; }
  void init(Actor& owner) override;
  PROP(float, _maxMana) = 0;
  Signal<ManaComponent&> changed;
  float current() const { return current_; }
  void setCurrent(float value);
  float max() const { return _maxMana; }
  void setMax(float value) { _maxMana = value; }
  float percentage() const { return _maxMana > 0 ? current_ / _maxMana : 0; }
  void consume(float amount) { setCurrent(current_ + amount); }  // a negative amount spends

 private:
  float current_ = 0;
};

}  // namespace Game::Combat
