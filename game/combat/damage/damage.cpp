/*
 * Works out a hit and takes it from the defender's health. DamageDealer::deal() applies the early
 * effects, lets the defender's calculator judge the hit, and applies the late effects if it
 * landed. The calculator tests immunity first, then lets listeners alter the source or the stats,
 * computes the damage, subtracts it and reports the result. The order matters, as each step reads
 * what the one before may have changed.
 */
#include "game/combat/damage/damage.h"
#include "engine/globals/random.h"
#include "game/combat/stats/stat_component.h"
#include <algorithm>

namespace Game::Combat {
REGISTER(DamageCalculator)
REGISTER(SetImmuneDamage)

void DamageSource::setValue(float value) {
  value = std::max(value, 0.f);
  if (std::abs(double(value) - _damage) > 0.0001) _damage = value;
}

HitResult DamageDealer::deal(Actor& attacker, Actor& defender) {
  if (defender.isDie) return {};
  auto applyAll = [&](int order) {
    if (!_applyEffect) return;
    for (std::size_t i = 0; i < _damageEffects.size(); i++)
      if (auto* effect = _damageEffects[i].get(); effect && effect->_applyOrder == order) effect->apply(attacker, defender);
  };
  applyAll(0);
  // The effects of order 0 have been applied by now, even if the defender has no calculator.
  if (!defender.damage) return {};
  HitResult result = defender.damage->calculate(defender, attacker, _source);
  if (result.success) applyAll(1);
  return result;
}

void DamageDealer::copyFrom(const DamageDealer& other) {
  // value() folds the other source's modifiers into a plain number: a base of 10 raised to 15
  // arrives as 15. Modifiers that this source has itself still apply on top.
  _source.setValue(other._source.value());
  _source._type = other._source._type;
  _source._method = other._source._method;
  _source._damageHealthPercentage = other._source._damageHealthPercentage;
  _source._cannotEvade = other._source._cannotEvade;
  _source._cannotHurt = other._source._cannotHurt;
  owner = other.owner;
  // Effects already in the list are skipped, so copying twice does not make them apply twice.
  for (auto& effect : other._damageEffects)
    if (std::find(_damageEffects.begin(), _damageEffects.end(), effect) == _damageEffects.end())
      _damageEffects.push_back(effect);
}

void SetImmuneDamage::created() {
  auto& calculator = need<DamageCalculator>();
  for (auto type : _damageTypes) calculator.setImmune(type, true);
}

HitResult DamageCalculator::calculate(Actor& defender, Actor& attacker, DamageSource& source) {
  if (isImmune(source._type) || isImmune(source._method)) {
    signal<OnImmuneHitSignal>().dispatch(actor(), attacker);
    return {};
  }
  // Listeners get the source itself, and its type is read only afterwards, so they can still turn
  // the hit into RAW. Immunity has been decided by then and is not tested again.
  signal<OnBeforeHitSignal>().dispatch({attacker, defender, source});
  HitResult hit;
  // RAW damage bypasses the formula: no evasion, critical hit, armour or element, and no minimum
  // of 1.
  if (source._type == DamageType::RAW) {
    hit.success = true;
    hit.damage = source.value();
  } else hit = formula(defender, attacker, source);
  hit.type = source._type;
  if (hit.damage > 0 && defender.health) {
    defender.health->takeDamage(hit.damage, source._type);
    // Testing isDie first gives lastHit only to the hit that finds the defender alive and leaves
    // it without health.
    if (!defender.isDie && defender.health->current() <= 0) defender.isDie = hit.lastHit = true;
  }
  // Evaded hits are reported as well, so listeners have to look at success. The result is a local
  // variable and must not be kept.
  signal<OnHitSignal>().dispatch({attacker, defender, source, &hit});
  return hit;
}

static StatKey elementStat(StatKey ofFire, Element element) {
  // Wood lies two places after Fire, so its key is two after the given one. The keys must follow
  // the order of Element.
  return StatKey(int(ofFire) + int(element) - int(Element::Fire));
}

HitResult DamageCalculator::formula(Actor& defender, Actor& attacker, const DamageSource& source) const {
  HitResult hit;
  bool canChance = source._method != MethodType::OVERTIME && source._method != MethodType::REFLECT;
  // The second test matters when the random value is exactly 0, which would otherwise let a chance
  // of 0 succeed.
  auto comesUp = [](float chance) { return random().value() <= chance && chance > 0; };

  if (!source._cannotEvade && comesUp(canChance ? defender.stat(StatKey::EVASION_CHANCE) : 0)) {
    hit.evade = true;
    return hit;
  }
  hit.success = true;
  float d = source.value() * random().range(1.f, 1.1f);

  hit.critical = comesUp(canChance ? attacker.stat(StatKey::CRIT_CHANCE) : 0);
  if (float factor = attacker.stat(StatKey::CRIT_MUL); hit.critical && factor > 1) d *= factor;

  if (defender.actorType == EActorType::Elite) d *= 1 + attacker.stat(StatKey::DMG_2_ELITE);
  if (defender.actorType == EActorType::Boss) d *= 1 + attacker.stat(StatKey::DMG_2_BOSS);
  // This stat is the whole factor, not an addition to 1 as in the two lines above, so it is used
  // only if the attacker has it.
  if (attacker.actorType == EActorType::Bow && attacker.stats && attacker.stats->has(StatKey::DMG_3_BOSS) &&
      dynamic_cast<IsRiftBoss*>(&defender))
    d *= attacker.stat(StatKey::DMG_3_BOSS);

  float armour = std::max(defender.stat(StatKey::ARMOR), 0.f);
  // Armour 500 with a penetration of 0.2 leaves 400; damage of 100 is then multiplied by 1 - 400 /
  // 1400 and becomes about 71. The clamp keeps penetration from making armour negative or larger
  // than it was.
  armour = std::clamp((1 - attacker.stat(StatKey::ARMOR_PENETRATION_CHANCE)) * armour, 0.f, armour);
  if (armour > 0) d *= 1 - armour / (armour + 10 * d);  // ten times the damage halves it

  d *= 1 + defender.stat(StatKey::DMG_TAKEN_INCREASE_MUL);
  if (defender.actorType == EActorType::Wall) {
    d *= 1 - defender.stat(StatKey::DMG_TAKEN_DECREASE_MUL);
    if (isOneOfFive(attacker.actorElement)) {
      auto* defence = dynamic_cast<HasElementDefence*>(&defender);
      float less = defender.stat(elementStat(StatKey::DD_ELEMENTAL_FIRE, attacker.actorElement)) -
                   (defence ? defence->neutralElementDefence() : 0);
      // A stat of 1.3 on a wall whose neutral value is 1 takes off 0.3. The upper limit lets at
      // least a tenth through, and the lower one keeps a low stat from adding damage.
      d *= 1 - std::clamp(less, 0.f, 0.9f);
    }
  }

  // A bow uses its bonus for whichever element defeats the defender's, so Fire against Metal,
  // whatever its own element. A hero gets one only if its own element defeats the defender's.
  float bonus = 0;
  if (attacker.actorType == EActorType::Bow && isOneOfFive(defender.actorElement))
    bonus = attacker.stat(elementStat(StatKey::ID_ELEMENTAL_FIRE, defeaterOf(defender.actorElement)));
  else if (attacker.actorType == EActorType::Hero && isOneOfFive(attacker.actorElement) &&
           attacker.defeatElemental() == defender.actorElement)
    bonus = attacker.stat(elementStat(StatKey::ID_ELEMENTAL_FIRE, attacker.actorElement));
  // With d at 100 and a bonus of 0.25 this is 25, and d becomes 125. The increase for low health
  // below is not included in it.
  hit.elementDamage = d * bonus;
  d += hit.elementDamage;

  if (defender.healthPercentage() <= 0.2f) d += d * attacker.stat(StatKey::Enemy_Below_HP);
  hit.damage = d >= 1 ? d : 1;  // also what is no number
  return hit;
}

}  // namespace Game::Combat
