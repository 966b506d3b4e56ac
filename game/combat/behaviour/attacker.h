#pragma once
// Turns the moment of an attack into a hit. Entities call it from the event of their attack animation.
#include "engine/templates/template.h"
#include "game/combat/damage/damage.h"

namespace Game::Combat {

class Bullet;

class IAttacker : public ActorComponent {
 public:
  PROPS(IAttacker, ActorComponent)
  Part part() const override { return Part::Attacker; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    if (!owner.attacker) owner.attacker = this;
  }
  virtual bool isRanger() const = 0;
  virtual void attack(float multiplier) = 0;
  // With this attacker's own damage data, telling each hit; nothing for those that strike by hand.
  virtual void attack(std::function<void(Bullet&, Actor&)> /*onHit*/) {}
};

class MeleeAttacker : public IAttacker {  // hits the first enemy in front that the blow succeeds on
 public:
  PROPS(MeleeAttacker, IAttacker)
  PROP(float, _hitRadius) = 0.3f;
  PROP(Prefab, _hitEffect);
  bool isRanger() const override { return false; }
  void attack(float multiplier) override;
  DamageDealer damageDealer;
};

class RangeAttacker : public IAttacker {  // fires at the current target; the shot hits with the damage of its own template
 public:
  PROPS(RangeAttacker, IAttacker)
  PROP(PrefabOf<Bullet>, _bulletPrefab);
  PROP(Ref<Node>, _firePoint);
  PROP(DamageDealer, _damageDealer);  // given to shots whose hits are told
  bool isRanger() const override { return true; }
  std::vector<Ref<DamageEffect>> shotEffects;  // ride on all its shots, beside those of their template
  void attack(float multiplier) override;
  void attack(std::function<void(Bullet&, Actor&)> onHit) override;
  void check(const Report& report) const override;

 private:
  Bullet& nextShot();
};

}  // namespace Game::Combat
