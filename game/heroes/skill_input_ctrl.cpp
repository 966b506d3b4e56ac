/*
 * Turns the path of a finger into calls on one hero. OnTouchDown takes the hero and slows time,
 * OnTouching moves the aim, and both ways of lifting the finger go through finish, which resets
 * the shared state before the hero casts or fails. frame drops an aim whose hero is gone, and
 * disabled ends a running one as a failure.
 */
#include "game/heroes/skill_input_ctrl.h"
#include "engine/globals/time.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"

namespace Game {
REGISTER(SkillInputCtrl)

using Combat::ESkillCastType;
using Combat::Hero;

namespace {
struct RunningAim {
  Ref<SkillInputCtrl> aim;
};
}  // namespace
SkillInputCtrl* SkillInputCtrl::Instance() { return Runtime::current().state<RunningAim>().aim; }

void SkillInputCtrl::created() {
  Runtime::current().state<RunningAim>().aim = this;
  aoeTarget->setActive(false);
  if (lineTarget) lineTarget->setActive(false);
}
void SkillInputCtrl::frame() {
  if (isAiming_ && !hero_) finish();                         // the hero is gone
  if (Node* shown = marker()) mark(shown->worldPosition());  // monsters walk on while the finger rests
}
void SkillInputCtrl::disabled() { OnTouchUpFailure(); }

Node* SkillInputCtrl::marker() const {
  switch (hero_ ? hero_->_skillCastType : ESkillCastType::None) {
    case ESkillCastType::Aoe: return aoeTarget;
    case ESkillCastType::Line: return lineTarget;
    default: return nullptr;
  }
}

bool SkillInputCtrl::wouldHit(const Hero& hero, Vec2 at) {
  Rect reach = hero.reach();
  return !physics().overlapBox(at + reach.center(), {reach.w, reach.h}, hero.enemyLayers(), 1).empty();
}
void SkillInputCtrl::mark(Vec2 at) {
  Node* shown = marker();
  if (!shown) return;
  shown->setWorldPosition(at);
  shown->alpha = wouldHit(*hero_, at) ? 1 : 0.35f;
}

bool SkillInputCtrl::OnTouchDown(Hero& hero, Vec2 point) {
  if (isAiming_ || !hero.canCast()) return false;
  hero_ = hero;
  isAiming_ = true;
  timeScale().aim(true);
  Vec2 at = screenToWorld(point);
  if (Node* shown = marker()) shown->setActive(true);
  mark(at);
  OnBeginCasting.dispatch(hero, at);
  return true;
}
void SkillInputCtrl::OnTouching(Vec2 point) {
  if (!hero_) return;
  Vec2 at = screenToWorld(point);
  mark(at);
  // A Ref of its own, because hero_ is emptied if one of the calls below ends the aim, and the
  // hero is still needed for the dispatch.
  Ref<Hero> hero = hero_;
  if (hero->canCast()) hero->beginAim();
  hero->moveAim(at);
  OnCasting.dispatch(*hero, at);
}

// Everything is as before when the hero hears of it.
Hero* SkillInputCtrl::finish() {
  // This makes a second end do nothing: when disabled comes after a cast, finish gives null and
  // OnTouchUpFailure returns before it tells anyone.
  if (!isAiming_) return nullptr;
  // marker() chooses by hero_, so the node has to be hidden before the exchange below empties it.
  if (Node* mark = marker()) mark->setActive(false);
  isAiming_ = false;
  timeScale().aim(false);
  return std::exchange(hero_, Ref<Hero>()).get();
}
void SkillInputCtrl::OnTouchUpSuccess(Vec2 point) {
  if (Hero* hero = finish()) cast(*hero, point);
}
void SkillInputCtrl::cast(Hero& hero, Vec2 point) {
  Vec2 at = screenToWorld(point);
  if (hero.canCast()) hero.beginAim();  // nobody had to point
  hero.cast(at);
  OnCastSuccess.dispatch(hero, at);
}
void SkillInputCtrl::OnTouchUpFailure(Vec2 point) {
  Hero* hero = finish();
  if (!hero) return;
  hero->failAim();
  OnCastFailure.dispatch(*hero, screenToWorld(point));
}

}  // namespace Game
