/*
 * Moves shots in arcs, in glides or straight on. Initializing ties the mover to its shot and, for
 * arcs and glides, works out start and way; move() then starts the flight and the frames carry it
 * on. Arcs and glides leave the timing to BulletFlight, which counts the share of the way that is
 * gone. The order matters, since a glide takes its rate from the way.
 */
#include "game/combat/projectiles/bullet_movers.h"
#include "engine/globals/time.h"
#include "engine/templates/pool.h"
#include "game/combat/entity/render_component.h"
#include "game/combat/motion/angle.h"
#include "game/combat/motion/move_curve.h"
#include <limits>
#include <numbers>

namespace Game::Combat {
REGISTER(BulletCurveMover)
REGISTER(BulletCurvePositionMover)
REGISTER(BulletTargetMover)
REGISTER(BulletTargetPositionMover)
REGISTER(BulletDirectionMover)

void BulletFlight::move() {
  gone_ = 0;
  rate_ = rate();
  isFlying_ = true;
}
void BulletFlight::frame() {
  if (!isFlying_ || dt() <= 0) return;
  if (gone_ >= 1) {
    // Cleared before the signal, so that a listener which calls move() again sets it anew and the
    // shot is not retired.
    isFlying_ = false;
    onMoveComplete.dispatch();
    if (!isFlying_) bullet_->retire();  // else somebody fired it anew
    return;
  }
  // With a rate of 2 and frames of 0.3 s the share goes 0, 0.6, 1; the frame after that ends the
  // flight.
  gone_ = std::min(gone_ + rate_ * dt(), 1.f);
  place(gone_);
}

// ---- Arcs.
void BulletCurvePositionMover::aim(Bullet& shot, Vec2 at) {
  IBulletMove::initialize(shot);
  from_ = shot.position();
  way_ = at - from_;
  node().rotation = angleOf(way_ + Vec2{0, _gravity / 2});
}
void BulletCurvePositionMover::place(float t) {
  node().setWorldPosition(arcPoint(from_, way_, _gravity, t));
  // The slope falls evenly with t: on a level way with gravity 9.81 it starts at +4.905, is 0
  // halfway and ends at -4.905.
  node().rotation = angleOf({way_.x, way_.y + _gravity * (0.5f - t)});
}
void BulletCurvePositionMover::check(const Report& report) const {
  if (_speed <= 0) report("_speed", "it would never arrive");
}
void BulletCurveMover::initialize(Bullet& shot) {
  if (Actor* target = shot.target()) aim(shot, {target->centerPoint().x, shot.owner()->position().y});
  else IBulletMove::initialize(shot);
}
void BulletCurveMover::move() {
  // Without a target, from_ and way_ may still be those of an earlier flight, so the shot is given
  // up.
  if (bullet_->target()) BulletFlight::move();
  else bullet_->retire();
}

// ---- Glides.
void BulletTargetPositionMover::aim(Bullet& shot, Vec2 at) {
  IBulletMove::initialize(shot);
  from_ = shot.position();
  way_ = at - from_;
  if (_isLookAtTarget) node().rotation = angleOf(way_ * -1);
}
float BulletTargetPositionMover::rate() const {
  float length = way_.length();
  // 5 units at speed 10 give a rate of 2, half a second. A way of no length must not divide by
  // zero; the huge rate ends it with the first step.
  return length > 0 ? _speed / length : std::numeric_limits<float>::max();
}
void BulletTargetPositionMover::place(float t) { node().setWorldPosition(from_ + way_ * ease(_ease, t)); }
void BulletTargetPositionMover::check(const Report& report) const {
  if (_speed <= 0) report("_speed", "it would never arrive");
}
void BulletTargetMover::initialize(Bullet& shot) {
  if (Actor* target = shot.target()) aim(shot, target->centerPoint());
  else IBulletMove::initialize(shot);
}
void BulletTargetMover::move() {
  if (bullet_->target()) BulletFlight::move();
  else bullet_->retire();
}

// ---- Straight on.
void BulletDirectionMover::initialize(Bullet& shot) {
  // The hooks below are added with the first firing only; a second listener would come with each
  // reuse of the object otherwise.
  if (std::exchange(bullet_, &shot)) return;
  if (auto* collision = shot.collision())
    collision->onContactBegan.add(this, [this](Collider& other) {
      if (!isFlying_ || _allowPassing || !(bullet_->targetLayers() & mask(other.node().layer))) return;
      // Cleared first, so that another contact of the same flight does not retire the shot twice.
      isFlying_ = false;
      bullet_->retire();
    });
  if (auto* render = shot.render())
    render->onVisible = [this](bool isVisible) {
      if (!isVisible) release(node());  // also those that pass through everything
    };
}
void BulletDirectionMover::frame() {
  if (!isFlying_) return;
  // Degrees to radians, read each frame, so turning the object in flight bends its way. At 90
  // degrees and speed 10, a frame of 0.1 s moves it up by 1.
  float turn = node().rotation * std::numbers::pi_v<float> / 180;
  node().setWorldPosition(node().worldPosition() + Vec2{std::cos(turn), std::sin(turn)} * (_moveSpeed * dt()));
}

}  // namespace Game::Combat
