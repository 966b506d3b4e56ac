/*
 * Carries out the blow or the shot of an attack. The melee attacker sweeps a circle forward at two
 * heights and stops at the first enemy its damage succeeds on. The ranged one takes a bullet from
 * its prefab, adds its extra effects and fires it at the target finder's current target, which may
 * be null.
 */
#include "game/combat/behaviour/attacker.h"
#include "engine/templates/pool.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/projectiles/bullet.h"

namespace Game::Combat {
REGISTER(MeleeAttacker)
REGISTER(RangeAttacker)

void MeleeAttacker::attack(float multiplier) {
  Actor& a = actor();
  Vec2 direction{a.animation && a.animation->facesRight() ? 1.f : -1.f, 0};
  // The circle starts one radius ahead, so that much is taken off the way: with range 1 and radius
  // 0.3 it travels 0.7 and its centre ends at 1. A range below the radius gives a sweep of length
  // zero.
  float reach = std::max(a.stat(StatKey::ATK_RANGE) - _hitRadius, 0.f);
  std::vector<const Actor*> tried;  // whoever has dodged the blow need not dodge it again
  for (float part : {0.5f, 0.f}) {  // at the middle of the body, then at the feet
    Vec2 from = a.position() + Vec2{direction.x * _hitRadius, a.height * part};
    std::array<Hit, 2> hits;  // a copy: whoever hears of a hit may ask for others
    auto& found = physics().circleCast(from, _hitRadius, direction, reach, a.enemyLayers(), hits.size());
    std::copy(found.begin(), found.end(), hits.begin());
    for (auto& hit : hits) {
      // Unfilled slots have no collider and follow the filled ones.
      if (!hit.collider) break;
      Actor* defender = hit.collider->get<Actor>();
      if (!defender || std::ranges::count(tried, defender)) continue;
      tried.push_back(defender);
      damageDealer._source.setValue(a.stat(StatKey::DMG) * multiplier);
      if (!damageDealer.deal(a, *defender).success) continue;
      if (_hitEffect) take(_hitEffect, hit.point);
      return;
    }
  }
}

static Actor* targetOf(Actor& shooter) { return shooter.targetFinder ? shooter.targetFinder->current() : nullptr; }
Bullet& RangeAttacker::nextShot() {
  Bullet& shot = take(_bulletPrefab, _firePoint->worldPosition());
  auto& effects = shot._damageDealer._damageEffects;
  effects.insert(effects.end(), shotEffects.begin(), shotEffects.end());
  return shot;
}
// The multiplier is ignored, as the bullet brings its own damage.
void RangeAttacker::attack(float) { nextShot().fire(actor(), targetOf(actor())); }
void RangeAttacker::attack(std::function<void(Bullet&, Actor&)> onHit) {
  Bullet& shot = nextShot();
  shot.onHitTarget = std::move(onHit);
  shot._damageDealer.copyFrom(_damageDealer);
  shot.fire(actor(), targetOf(actor()));
}
void RangeAttacker::check(const Report& report) const {
  if (!_bulletPrefab) report("_bulletPrefab", "it has nothing to shoot with");
}

}  // namespace Game::Combat
