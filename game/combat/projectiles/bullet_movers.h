#pragma once
// How projectiles fly. Arcs and glides have an end, where the shot is retired; straight ones fly until they hit or leave the
// screen. None of them homes. Pictures fly along their own +x, but those of "look at target" with their left side first.
#include "engine/motion/tween.h"
#include "game/combat/projectiles/bullet.h"

namespace Game::Combat {

// A way with an end. The last place counts for contacts before the end is told.
class BulletFlight : public IBulletMove {
 public:
  PROPS(BulletFlight, IBulletMove)
  void move() override;
  void frame() override;
  void disabled() override { isFlying_ = false; }

 protected:
  virtual float rate() const = 0;       // shares of the way a second
  virtual void place(float share) = 0;  // from 0 to 1
  Vec2 from_, way_;

 private:
  bool isFlying_ = false;
  float gone_ = 0, rate_ = 0;
};

class BulletCurvePositionMover : public BulletFlight {  // an arc to the target position
 public:
  PROPS(BulletCurvePositionMover, BulletFlight)
  PROP(float, _gravity) = 9.81f;
  PROP(float, _speed) = 1;  // it lasts 1 / _speed seconds
  void initialize(Bullet& shot) override { aim(shot, shot.targetPosition()); }
  void check(const Report& report) const override;

 protected:
  void aim(Bullet& shot, Vec2 at);
  float rate() const override { return _speed; }
  void place(float share) override;
};
// An arc that ends below the target, at the height of the shooter.
class BulletCurveMover : public BulletCurvePositionMover {
 public:
  PROPS(BulletCurveMover, BulletCurvePositionMover)
  void initialize(Bullet& shot) override;
  void move() override;
};

class BulletTargetPositionMover : public BulletFlight {  // glides to the target position
 public:
  PROPS(BulletTargetPositionMover, BulletFlight)
  PROP(float, _speed) = 10;  // units a second
  PROP(bool, _isLookAtTarget) = false;
  PROP(Ease, _ease) = Ease::Linear;
  void initialize(Bullet& shot) override { aim(shot, shot.targetPosition()); }
  void check(const Report& report) const override;

 protected:
  void aim(Bullet& shot, Vec2 at);
  float rate() const override;
  void place(float share) override;
};
class BulletTargetMover : public BulletTargetPositionMover {  // to where the middle of the target is now
 public:
  PROPS(BulletTargetMover, BulletTargetPositionMover)
  void initialize(Bullet& shot) override;
  void move() override;
};

class BulletDirectionMover : public IBulletMove {  // straight on, as it is turned
 public:
  PROPS(BulletDirectionMover, IBulletMove)
  PROP(float, _moveSpeed) = 10;
  PROP(bool, _allowPassing) = false;
  void initialize(Bullet& shot) override;
  void move() override { isFlying_ = true; }
  void frame() override;
  void disabled() override { isFlying_ = false; }

 private:
  bool isFlying_ = false;
};

}  // namespace Game::Combat
