#pragma once
// One hit, from its source to its outcome. A dealer owns a source and the effects that ride on its hits:
//   dealer._source.setValue(attacker.stat(StatKey::DMG) * 1.5f);
//   HitResult result = dealer.deal(attacker, defender);
#include "game/combat/vitals/health.h"

namespace Game::Combat {

enum class MethodType : std::int32_t { NONE, MELEE, RANGE, AOE, OVERTIME, REFLECT };

struct DamageSource {  // a record of templates: <_source _method="AOE" _isSkill="true"/>
  PROPS(DamageSource)
  PROP(float, _damage) = 0;
  PROP(float, _damageHealthPercentage) = 0;
  PROP(DamageType, _type) = DamageType::PHYSICAL;
  PROP(MethodType, _method) = MethodType::MELEE;
  PROP(bool, _cannotEvade) = false;
  PROP(bool, _cannotHurt) = false;
  PROP(bool, _isSkill) = false;

  float value() const { return amount_.modifiers().empty() ? _damage : amount_.valueFor(_damage); }
  void setValue(float value);  // never below 0; a change of 0.0001 or less is none
  void add(const StatModifier& modifier) { amount_.add(modifier); }
  void removeFrom(const void* source) { amount_.removeFrom(source); }

 private:
  Stat amount_;  // only its modifiers count
};

struct HitResult {
  bool success = false, immune = false, critical = false, lastHit = false, hurt = false, evade = false, block = false;
  float damage = 0;
  DamageType type = DamageType::PHYSICAL;
  float elementDamage = 0;  // the part that the element added
};

class DamageEffect : public Component {  // a status or another consequence of a hit
 public:
  PROPS(DamageEffect, Component)
  PROP(float, _chance) = 1;
  PROP(int, _applyOrder) = 1;  // 0: before the damage, also when the hit is evaded; 1: after a hit that landed
  virtual void apply(Actor& attacker, Actor& defender) = 0;
};

struct DamageDealer {
  PROPS(DamageDealer)
  PROP(DamageSource, _source);
  PROP(bool, _applyEffect) = true;
  PROP(std::vector<Ref<DamageEffect>>, _damageEffects);

  Ref<Actor> owner;
  HitResult deal(Actor& attacker, Actor& defender);
  void copyFrom(const DamageDealer& other);  // hits like the other one; own effects stay
  std::size_t ownEffects = 0;                // those of the template; a released projectile drops the rest
};

struct HitEvent {
  Actor &attacker, &defender;
  DamageSource& source;               // of this very hit: a listener before it may change it
  const HitResult* result = nullptr;  // null before the hit
};
// Before any stat is read; listeners may change the stats of this very hit.
struct OnBeforeHitSignal : Signal<const HitEvent&> {};
struct OnHitSignal : Signal<const HitEvent&> {};
struct OnImmuneHitSignal : Signal<Actor&, Actor&> {};   // defender, attacker
struct SelectActorTargetSignal : Signal<Actor&> {};     // the player tapped a target
struct OnStandUpAfterFall : Signal<Actor&, Actor*> {};  // who stands up, who felled it
struct HeroSkillComplete : Signal<Actor&> {};

class DamageCalculator : public ActorComponent {
 public:
  PROPS(DamageCalculator, ActorComponent)
  Part part() const override { return Part::Damage; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    owner.damage = this;
  }
  bool isImmune(DamageType type) const { return types_ >> int(type) & 1; }
  bool isImmune(MethodType method) const { return methods_ >> int(method) & 1; }
  void setImmune(DamageType type, bool on) { set(types_, int(type), on); }
  void setImmune(MethodType method, bool on) { set(methods_, int(method), on); }
  virtual HitResult calculate(Actor& defender, Actor& attacker, DamageSource& source);

 protected:
  HitResult formula(Actor& defender, Actor& attacker, const DamageSource& source) const;

 private:
  static void set(std::uint32_t& bits, int place, bool on) { bits = (bits & ~(1u << place)) | std::uint32_t(on) << place; }
  std::uint32_t types_ = 0, methods_ = 0;
};

class SetImmuneDamage : public Component {  // immunities of a template
 public:
  PROPS(SetImmuneDamage, Component)
  PROP(std::vector<DamageType>, _damageTypes);
  void created() override;
};

// The wall's reductions count from this base value on: an ordinary wall starts each of them at 1, a tournament wall at 0.
struct HasElementDefence {
  virtual ~HasElementDefence() = default;
  virtual float neutralElementDefence() const = 0;
};

// What the rift's boss takes more from a bow that has the card for it.
struct IsRiftBoss {
  virtual ~IsRiftBoss() = default;
};

}  // namespace Game::Combat
