/*
 * A shot from firing to its return to the pool: fire() notes the shooter and starts the mover, a
 * contact deals the damage, and retire() gives the node back. created() collects the parts once,
 * and most of them may be missing. Since the same object flies many times, disabled() removes what
 * one flight has added. BulletDps adds a box that goes on and off in turns.
 */
#include "game/combat/projectiles/bullet.h"
#include "engine/globals/time.h"
#include "engine/templates/pool.h"
#include "engine/ui/ui.h"
#include "game/combat/entity/render_component.h"
#include "game/combat/motion/animation_component.h"

namespace Game::Combat {
REGISTER(BulletCollision)
REGISTER(BulletDestroy)
REGISTER(BulletThroughObject)
REGISTER(BulletSpineRenderer)
REGISTER(BulletSpriteRenderer)
REGISTER(Bullet)
REGISTER(BulletDps)

void BulletDestroy::retire() { release(node()); }
Component* BulletSpineRenderer::picture() const { return node().getInChildren<Animated>(); }
Component* BulletSpriteRenderer::picture() const { return node().getInChildren<Image>(); }
void IBulletMove::initialize(Bullet& shot) { bullet_ = &shot; }

void Bullet::check(const Report& report) const { checkAnimations(node(), neededAnimations(), report); }
void Bullet::created() {
  mover_ = get<IBulletMove>();
  collision_ = get<BulletCollision>();
  pool_ = get<IBulletPool>();
  renderer_ = get<IBulletRenderer>();
  animation_ = get<SpineAnimationComponent>();
  render_ = node().getInChildren<RenderComponent>();
  // The number of effects the template has itself. Those added for one flight come after them and
  // are cut off in disabled().
  _damageDealer.ownEffects = _damageDealer._damageEffects.size();
  if (collision_)
    collision_->onContactBegan.add(this, [this](Collider& other) {
      // A contact may still be told after the shot has retired.
      if (isEnabled()) touched(other);
    });
}
void Bullet::disabled() {  // nothing of this flight is left for the next
  filter_.clear();
  onHitTarget = nullptr;
  _damageDealer._damageEffects.resize(_damageDealer.ownEffects);
}
void Bullet::frame() {
  // Out of sight it ends, hit or not; without a render component this test is skipped.
  if (render_ && !render_->isVisible()) retire();
}
void Bullet::retire() {
  if (pool_) pool_->retire();
}

void Bullet::fire(Actor& owner, Actor* target) {
  // Set first, because the mover is started in the call below.
  target_ = target;
  fire(owner);
}
void Bullet::fire(Actor& owner) {
  owner_ = Ref<Actor>::lasting(&owner);  // its shots still strike when it has fallen
  targetLayers_ = owner.enemyLayers();
  allyLayers_ = owner.allyLayers();
  if (animation_) animation_->init(owner);
  if (!mover_) return;
  mover_->initialize(*this);
  // Comes after initialize(), which gives the mover its shot.
  mover_->move();
}
void Bullet::setFilter(Actor& actor) {
  if (std::find(filter_.begin(), filter_.end(), &actor) == filter_.end()) filter_.push_back(actor);
}

void Bullet::touched(Collider& other) {
  Actor* owner = owner_.get();
  if (!owner || !canHit(other)) return;
  Actor* defender = other.get<Actor>();
  if (!defender || std::find(filter_.begin(), filter_.end(), defender) != filter_.end()) return;
  // Worked out at the hit, so it uses the shooter's DMG of that moment: 20 with a multiplier of
  // 1.5 gives 30.
  _damageDealer._source.setValue(owner->stat(StatKey::DMG) * _dmgMultiplier);
  // The hit effect needs a successful blow; the listener is told and the shot retires in either
  // case.
  if (_damageDealer.deal(*owner, *defender).success && _hitEffect) take(_hitEffect, other.closestPoint(position()));
  if (auto tell = onHitTarget) tell(*this, *defender);  // a copy: the call may send the shot back to its pool
  retire();
}

void BulletDps::setBox(bool on) {
  if (_collider2D) _collider2D->setOn(on);
  if (on && _wave) _wave->restart();
}
void BulletDps::fire(Actor& owner) {
  timer_ = _period;
  setBox(true);
  Bullet::fire(owner);
}
void BulletDps::frame() {
  Bullet::frame();
  // Bullet::frame() may have retired the shot just now, so it is asked again. With a period of 0.5
  // the box is on for about half a second, then off for as long.
  if (!isEnabled() || (timer_ -= dt()) > 0) return;
  timer_ = _period;
  if (_collider2D) setBox(!_collider2D->isOn());
}

}  // namespace Game::Combat
