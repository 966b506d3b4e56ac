/*
 * Fills health and mana to their maximum at init and sends later changes through one setter each,
 * which clamps the value and then tells the listeners.
 */
#include "game/combat/vitals/health.h"
#include <algorithm>

namespace Game::Combat {
REGISTER(HealthComponent)
REGISTER(ImmortalComponent)
REGISTER(ManaComponent)

void BaseHealth::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.health = this;
  current_ = _maxHealth;
}
void ManaComponent::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.mana = this;
  current_ = _maxMana;
}
void BaseHealth::setCurrent(float value) {
  // Comparisons with NaN are false, so clamp would let it through.
  if (std::isnan(value)) return;
  // A negative maximum counts as 0, since clamp needs bounds in order.
  current_ = std::clamp(value, 0.f, std::max(_maxHealth, 0.f));
  changed.dispatch(*this);
}
void HealthComponent::takeDamage(float amount, DamageType) {
  if (current() > 0) setCurrent(std::max(current() - amount, 0.f));
}
void ManaComponent::setCurrent(float value) {
  if (std::isnan(value)) return;
  current_ = std::clamp(value, 0.f, std::max(_maxMana, 0.f));
  changed.dispatch(*this);
}

}  // namespace Game::Combat
