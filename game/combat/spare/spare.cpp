/*
 * Helpers beside the battle: a stat value computed in the order of modifier types, a throw along
 * an arc by tween, and a step along a path for each frame.
 */
#include "game/combat/spare/spare.h"
#include "engine/globals/time.h"
#include <algorithm>

namespace Game::Combat {
REGISTER(MoveCurve)

float orderedValue(const Stat& stat, float base) {
  auto sorted = stat.modifiers();
  // Flat comes first, then PercentAdd, then PercentMul, each kind in the order it was added.
  std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.type < b.type; });
  float value = base, added = 0;
  for (auto& m : sorted) {
    // The first PercentMul applies the collected sum and empties it. Base 100 with Flat 10,
    // PercentAdd 0.2 and PercentMul 0.5 gives 110 * 1.2 * 1.5 = 198.
    if (m.type == StatModType::PercentMul) value *= 1 + std::exchange(added, 0.f);
    if (m.type == StatModType::Flat) value += m.value;
    else if (m.type == StatModType::PercentAdd) added += m.value;
    else value *= 1 + m.value;
  }
  // Without a PercentMul the sum is still open and counts here. The bounds of the stat are not
  // applied.
  return float(std::nearbyint(double(value * (1 + added)) * 100) / 100);
}

void MoveCurve::initialize(float speed, float gravity, Node& goal, std::function<void()> arrived) {
  speed_ = speed;
  _gravity = gravity;
  goal_ = goal;
  arrived_ = std::move(arrived);
}
TweenHandle MoveCurve::move() {
  Vec2 from = node().worldPosition(), way = goal_->worldPosition() - from;
  return tween(*this, {.seconds = 1 / speed_,
                       .ease = Ease::Linear,
                       .step = [=, this](float t) { node().setWorldPosition(arcPoint(from, way, _gravity, t)); },
                       .done =
                           [this] {
                             // Emptied before the call, so that the callback can set up the next
                             // throw with its own callback.
                             if (auto arrived = std::exchange(arrived_, nullptr)) arrived();
                           }});
}

void rush(Node& node, Roaming& way) {
  auto next = way.nextPoint();
  if (!next) return;
  Vec2 left = *next - node.worldPosition();
  // Capped at what is left, so it does not overshoot: a frame of 0.02 s allows 0.6 units, but 0.5
  // are gone when only 0.5 remain.
  node.setWorldPosition(node.worldPosition() + left.normalized() * std::min(30 * dt(), left.length()));
  if (distance(node.worldPosition(), *next) < 0.4f) way.passPoint();
}

}  // namespace Game::Combat
