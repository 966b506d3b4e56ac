/*
 * Fades a part of the panel towards its least opacity while a living boss overlaps it on the
 * screen, and back to full otherwise. The test is made anew each frame.
 */
#include "game/battle/see_through.h"
#include "engine/globals/time.h"
#include "engine/tree/camera.h"
#include "game/combat/field/battlefield.h"

namespace Game {
REGISTER(SeeThrough)

static constexpr float fadeSpeed = 4;  // of the whole way in a second

void SeeThrough::lateFrame() {
  float wanted = isBossBehind() ? least : 1, step = fadeSpeed * dt();
  // The clamp limits the change and prevents overshoot: with dt 0.05 the step is 0.2, so alpha
  // goes from 1 to 0.8.
  node().alpha += std::clamp(wanted - node().alpha, -step, step);
}
bool SeeThrough::isBossBehind() const {
  Vec2 middle = screenPlace(node()), half = node().box()->size * 0.5f;
  return Combat::battlefield().monsters.allies.first([&](const Combat::Actor& monster) {
    if (monster.actorType != Combat::EActorType::Boss || monster.isDie) return false;
    Vec2 head = worldToScreen(monster.headPoint()), foot = worldToScreen(monster.position());
    float reach = (foot.y - head.y) * 0.35f;  // with arms and horns
    return std::abs(head.x - middle.x) < half.x + reach && head.y < middle.y + half.y;
  }) != nullptr;
}

}  // namespace Game
