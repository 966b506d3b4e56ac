/*
 * Small components that move, turn, flicker or trail their node. Most change the node a little
 * each frame; Translate and PlayParticle also run an endless routine that repeats an action every
 * `time` seconds, the first time at once. TrailRenderer gathers world places in its late frame,
 * and draw and bounds turn them into the node's own space.
 */
#include "game/core/spare/effect_components.h"
#include "engine/drawing/painter.h"
#include "engine/figures/effect.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"

namespace Game {
REGISTER(Translate)
REGISTER(EffectRotate)
REGISTER(Rotate)
REGISTER(DoRotateAround)
REGISTER(FixRotation)
REGISTER(PlayParticle)
REGISTER(RedLightFlicker)
REGISTER(TrailRenderer)
REGISTER(FixTrailRender)

static constexpr float radians = 3.14159265f / 180;

void Translate::firstFrame() {
  start_ = node().sortDepth();
  start(repeat());
}
Routine Translate::repeat() {
  for (;;) {
    MoveBack();
    co_await Seconds(time);
  }
}
// A node without a depth of its own starts from the one noted in the first frame.
void Translate::frame() { node().depth = node().depth.value_or(start_) - float(MoveSpeed) * dt(); }

// Unscaled time, so this turns on when the game is slowed or halted; Rotate follows game time.
void EffectRotate::frame() { turn(clock().unscaledDelta); }
void Rotate::frame() { turn(dt()); }
void EffectRotate::turn(float seconds) {
  turned_ += Vec2{SpeedX, SpeedY} * seconds;
  node().rotation += SpeedZ * seconds;
  // Turns about X and Y are imitated by narrowing: 60 degrees about Y halve the width, and beyond
  // 90 the picture is mirrored. Reckoned from scale_, not the present scale, or the factors would
  // pile up.
  node().scale = {scale_.x * std::cos(turned_.y * radians), scale_.y * std::cos(turned_.x * radians)};
}

void DoRotateAround::frame() {
  // A speed of 1 makes 50 degrees a second.
  float degrees = speed * dt() * 50;
  Vec2 center = target->worldPosition(), arm = node().worldPosition() - center;
  float c = std::cos(degrees * radians), s = std::sin(degrees * radians);
  node().setWorldPosition(center + Vec2{c * arm.x - s * arm.y, s * arm.x + c * arm.y});
  // Turned by the same angle, so the same side keeps facing the target.
  node().rotation += degrees;
}

static float worldRotation(const Node* node) {
  float sum = 0;
  for (; node; node = node->parent()) sum += node->rotation;
  return sum;
}
void FixRotation::created() { rotation_ = worldRotation(&node()); }
// Takes off what the parents add: with 30 to keep and parents at 50, its own rotation becomes -20.
void FixRotation::lateFrame() { node().rotation = rotation_ - worldRotation(node().parent()); }

void PlayParticle::firstFrame() { start(repeat()); }
Routine PlayParticle::repeat() {
  for (;;) {
    PlayOnce();
    co_await Seconds(time);
  }
}
void PlayParticle::PlayOnce() {
  node().eachInChildren<Effect>([](Effect& effect) { effect.restart(); });
}

void RedLightFlicker::ChangeIntensity() { node().alpha = engine::random().range(0.f, 3.f) / 3; }

void TrailRenderer::lateFrame() {
  std::erase_if(points_, [this](const Point& p) { return clock().now - p.since > time; });
  Vec2 at = node().worldPosition();
  // Only a new place is added, so neighbouring points differ and each piece has a direction. At
  // rest the old points run out and the trail vanishes.
  if (points_.empty() || points_.back().at != at) points_.push_back({at, clock().now});
}
void TrailRenderer::draw(Painter& painter) {
  // The inverse cancels the node's own movement, so the trail stays where it was laid. World y
  // points up, drawn y down, hence the minus.
  Mat toOwn = node().matrix().inverse();
  auto own = [&](Vec2 world) { return toOwn * Vec2{world.x * Node::unit, -world.y * Node::unit}; };
  for (std::size_t i = 0; i + 1 < points_.size(); i++) {
    Vec2 from = points_[i].at, to = points_[i + 1].at, way = (to - from).normalized(),
         aside = Vec2{-way.y, way.x} * (width / 2);
    // Age as a share of `time`: a point halfway through its life has half the alpha.
    float old = float((clock().now - points_[i].since) / time), young = float((clock().now - points_[i + 1].since) / time);
    Color tail = colour.withAlpha(colour.a * (1 - old)), head = colour.withAlpha(colour.a * (1 - young));
    Vec2 a = own(from + aside), b = own(from - aside), c = own(to + aside), d = own(to - aside);
    // Two triangles sharing the side b-c make up one piece of the band.
    painter.triangle(std::array{a, b, c}.data(), std::array{tail, tail, head}.data());
    painter.triangle(std::array{b, c, d}.data(), std::array{tail, head, head}.data());
  }
}
std::optional<Rect> TrailRenderer::bounds() const {
  if (points_.size() < 2) return {};
  Mat toOwn = node().matrix().inverse();
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (auto& p : points_) {
    Vec2 at = toOwn * Vec2{p.at.x * Node::unit, -p.at.y * Node::unit};
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  // The band reaches half a width beyond its points; a whole one is allowed.
  float edge = width * Node::unit;
  return Rect{low.x - edge, low.y - edge, high.x - low.x + 2 * edge, high.y - low.y + 2 * edge};
}

void FixTrailRender::disabled() {
  // Emptied before it is switched off, so that no old points are joined to a new place when it is
  // used again.
  _trail->Clear();
  _trail->setEnabled(false);
}

}  // namespace Game
