/*
 * Casting skill 1 raises the shield, and idle_skill loops once the raising animation is over.
 * Meanwhile frame() counts the time down, then lowers the shield and ends the cast; idling or
 * dying lowers it sooner.
 */
#include "game/enemies/monsters/shield_bearer.h"
#include "engine/globals/time.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/motion/animation_component.h"

namespace Game::Combat {

void ShieldBearer::firstFrame() {
  Enemy::firstFrame();
  tellWardedBlows(_blockText);
}
void ShieldBearer::onActorSpawned() {
  shieldTimer_ = shieldDuration;
  shieldEnabled_ = false;
  Enemy::onActorSpawned();
}
void ShieldBearer::onActorDied() {
  setShield(false);
  Enemy::onActorDied();
}
void ShieldBearer::setShield(bool on) {
  shieldEnabled_ = on;
  setImmuneToBlows(on);
}
void ShieldBearer::onBeginCasting(int id) {
  if (id == 1) setShield(true);
  Enemy::onBeginCasting(id);
}
void ShieldBearer::onAnimationStart(const Figure::Entry& entry) {
  if (entry.name == "idle") setShield(false);  // something cut it short: the next one lasts for what was left
}
void ShieldBearer::onAnimationComplete(const Figure::Entry& entry) {
  if (entry.name != "skill1") return Enemy::onAnimationComplete(entry);
  animation->play("idle_skill", true);
}
void ShieldBearer::frame() {
  Enemy::frame();
  // Time runs only while the shield is up: cut short after 1 of 3 seconds, the next one lasts 2.
  if (!shieldEnabled_ || (shieldTimer_ -= dt()) > 0) return;
  setShield(false);
  shieldTimer_ = shieldDuration;
  if (skill->isExecuting(1)) endCast(1);  // else a status holds it, or it is dead
}

}  // namespace Game::Combat
