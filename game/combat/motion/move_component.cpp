/*
 * Moves the entity's node by its speed times the frame's time, along a direction or up to a point.
 * A lock stops both kinds of step, but not slide(). The moving flag stays set until stop() is
 * called, also after a slide has ended.
 */
#include "game/combat/motion/move_component.h"
#include "engine/globals/time.h"

namespace Game::Combat {
REGISTER(MoveComponent)

void MoveComponent::step(Vec2 direction) {
  if (isLocked_ || isSamePoint(direction, {})) return;
  isMoving_ = true;
  direction_ = direction.normalized();
  Node& node = actor().node();
  node.setWorldPosition(node.worldPosition() + direction * (actor().stat(StatKey::MOVE_SP) * dt()));
}
void MoveComponent::stepTo(Vec2 point) {
  Node& node = actor().node();
  Vec2 from = node.worldPosition(), way = point - from;
  // Within about 0.01 units it counts as there, which also keeps a way without length from being
  // normalized.
  if (isLocked_ || isSamePoint(from, point)) return;
  isMoving_ = true;
  direction_ = way.normalized();
  float reach = actor().stat(StatKey::MOVE_SP) * dt();
  // At speed 3 and a frame of 0.1 seconds the reach is 0.3, so a point 0.2 away is met exactly.
  node.setWorldPosition(way.length() <= reach ? point : from + direction_ * reach);
}
TweenHandle MoveComponent::slide(Vec2 to, float seconds, std::function<void()> done, Ease ease) {
  isMoving_ = true;
  return moveToWorld(actor().node(), to, {.seconds = seconds, .ease = ease, .done = std::move(done)});
}

}  // namespace Game::Combat
