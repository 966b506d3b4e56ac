/*
 * Flies forward along the node's own rotation and turns that rotation towards the goal a little
 * each frame, which bends the path. It needs initialize() and then move(), and stops if the goal
 * is gone.
 */
#include "game/combat/motion/move_curve.h"
#include "engine/globals/time.h"
#include "game/combat/motion/angle.h"
#include <algorithm>
#include <numbers>

namespace Game::Combat {
REGISTER(MoveCurve2)

void MoveCurve2::initialize(float unitsASecond, Node& goal, std::function<void()> arrived) {
  speed_ = unitsASecond;
  goal_ = goal;
  arrived_ = std::move(arrived);
}
void MoveCurve2::frame() {
  if (!isMoving_ || !goal_ || dt() <= 0) return;
  constexpr float degree = std::numbers::pi_v<float> / 180;
  float step = speed_ * dt(), turn = node().rotation * degree;
  node().setWorldPosition(node().worldPosition() + Vec2{std::cos(turn), std::sin(turn)} * step);
  Vec2 way = goal_->worldPosition() - node().worldPosition();
  // Takes the shorter way round: from 170 to -170 degrees is a turn of 20, not -340.
  float toTurn = std::remainder(angleOf(way) - node().rotation, 360.f);
  // The turn depends on the distance flown: a step of 0.1 closes a fifth of the gap, one of 0.5 or
  // more all of it.
  node().rotation += toTurn * std::min(2 * step, 1.f);
  if (way.length() > std::max(0.2f, step)) return;  // at high speed it would fly around its goal
  isMoving_ = false;
  // Emptied before the call, so it runs once and may itself call initialize() for another flight.
  if (auto arrived = std::exchange(arrived_, nullptr)) arrived();
}

}  // namespace Game::Combat
