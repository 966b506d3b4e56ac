#pragma once
// Projectiles, and skill objects that strike like them. Taken from a pool, set up, fired; what they touch is hit:
//   Bullet& shot = take(_bulletPrefab, muzzle);
//   shot.setFilter(*friendOfMine);  shot.onHitTarget = [this](Bullet&, Actor& who) { ... };
//   shot.fire(*this, target);
// Beside the Bullet a template has a mover (bullet_movers.h), a BulletCollision when it can hit, and what becomes of it at a
// hit and at the end of its way: BulletDestroy or BulletThroughObject. With a RenderComponent it ends off screen.
#include "engine/figures/effect.h"
#include "engine/templates/template.h"
#include "game/combat/damage/damage.h"

namespace Game::Combat {

class Bullet;

class BulletCollision : public Component {  // tells the contacts of its object
 public:
  PROPS(BulletCollision, Component)
  Signal<Collider&> onContactBegan, onContactEnded;
  void contactBegan(Collider&, Collider& other) override { onContactBegan.dispatch(other); }
  void contactEnded(Collider&, Collider& other) override { onContactEnded.dispatch(other); }
};

class IBulletPool : public Component {  // what becomes of it when it has done its work
 public:
  PROPS(IBulletPool, Component)
  virtual void retire() = 0;
};
class BulletDestroy : public IBulletPool {  // it goes back to its pool
 public:
  PROPS(BulletDestroy, IBulletPool)
  void retire() override;
};
class BulletThroughObject : public IBulletPool {  // it stays: something else must end it (DespawnAfter, its class)
 public:
  PROPS(BulletThroughObject, IBulletPool)
  void retire() override {}
};

class IBulletRenderer : public Component {  // holds the picture, for those who change it
 public:
  PROPS(IBulletRenderer, Component)
  virtual Component* picture() const = 0;
};
class BulletSpineRenderer : public IBulletRenderer {
 public:
  PROPS(BulletSpineRenderer, IBulletRenderer)
  Component* picture() const override;
};
class BulletSpriteRenderer : public IBulletRenderer {
 public:
  PROPS(BulletSpriteRenderer, IBulletRenderer)
  Component* picture() const override;
};

class IBulletMove : public Component {
 public:
  PROPS(IBulletMove, Component)
  Signal<> onMoveComplete;                // at the end of its way, before it is retired
  virtual void initialize(Bullet& shot);  // with each firing
  virtual void move() = 0;

 protected:
  Bullet* bullet_ = nullptr;
};

class Bullet : public Component {
 public:
  PROPS(Bullet, Component)
  PROP(Maybe<Ref<Collider>>, _collider2D);
  PROP(float, _dmgMultiplier) = 1;  // of the owner's damage, as it is at the moment of the hit
  PROP(DamageDealer, _damageDealer);
  PROP(Prefab, _hitEffect);

  virtual void fire(Actor& owner);
  void fire(Actor& owner, Actor* target);
  void setFilter(Actor& actor);  // passes it by; until it is back in its pool
  void setTargetPosition(Vec2 point) { targetPosition_ = point; }
  std::function<void(Bullet&, Actor&)> onHitTarget;  // gone when it is back in its pool
  void retire();                                     // as its template says

  Actor* owner() const { return owner_.get(); }  // also when it has died since; null when it is no more
  Actor* target() const { return target_.get(); }
  Vec2 targetPosition() const { return targetPosition_; }
  std::uint32_t targetLayers() const { return targetLayers_; }
  std::uint32_t allyLayers() const { return allyLayers_; }
  Vec2 position() const { return node().worldPosition(); }
  IBulletMove* mover() const { return mover_; }
  BulletCollision* collision() const { return collision_; }
  IBulletRenderer* renderer() const { return renderer_; }
  RenderComponent* render() const { return render_; }
  SpineAnimationComponent* animation() const { return animation_; }

  virtual std::string neededAnimations() const { return {}; }  // of its class, as an Actor's
  void check(const Report& report) const override;

  // ---- Hooks; overrides call these first.
  void created() override;
  void frame() override;
  void disabled() override;

 protected:
  virtual void touched(Collider& other);
  bool canHit(const Collider& other) const { return targetLayers_ & mask(other.node().layer); }

 private:
  IBulletMove* mover_ = nullptr;
  BulletCollision* collision_ = nullptr;
  IBulletPool* pool_ = nullptr;
  IBulletRenderer* renderer_ = nullptr;
  RenderComponent* render_ = nullptr;
  SpineAnimationComponent* animation_ = nullptr;
  std::uint32_t targetLayers_ = 0, allyLayers_ = 0;
  Ref<Actor> owner_, target_;
  Vec2 targetPosition_;
  std::vector<Ref<Actor>> filter_;
};

class BulletDps : public Bullet {  // a zone: on for a period, off for a period, and so on; hits all inside when it comes on
 public:
  PROPS(BulletDps, Bullet)
  PROP(float, _period) = 1;
  PROP(Maybe<Ref<Effect>>, _wave);  // shows each blow
  using Bullet::fire;
  void fire(Actor& owner) override;
  void frame() override;

 private:
  void setBox(bool on);
  float timer_ = 0;
};

}  // namespace Game::Combat
