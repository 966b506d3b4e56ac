#include "game/heroes/skill_input_ctrl.h"
#include "engine/globals/time.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "game/combat/behaviour/state_component.h"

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
  Rect reach = hero.reach(at);
  float left = at.x + reach.x, right = left + reach.w, begin = hero.begins(), end = begin + hero.lasts();
  float more = 2 * end;  // nobody walks further meanwhile
  auto isMet = [&](Collider* found) {
    auto *monster = found->get<Combat::Actor>(), *wall = hero.wall();
    float way = 0;  // until it stands and strikes
    if (monster && wall) way = monster->position().x - wall->pivot().x - monster->stat(Combat::StatKey::ATK_RANGE);
    auto walked = [&](float seconds) {
      return way > 0 ? std::min(way, monster->stat(Combat::StatKey::MOVE_SP) * seconds) : 0;
    };
    bool isGoing = monster && monster->state && monster->state->is(Combat::State::StateMoveDirection);
    return found->closestPoint({left, at.y}).x - walked(end) <= right &&
           found->closestPoint({right, at.y}).x - (isGoing ? walked(begin) : 0) >= left;
  };
  Vec2 middle = at + reach.center() + Vec2{more / 2, 0};
  return std::ranges::any_of(physics().overlapBox(middle, {reach.w + more, reach.h}, hero.enemyLayers()), isMet);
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
  Ref<Hero> hero = hero_;
  if (hero->canCast()) hero->beginAim();
  hero->moveAim(at);
  OnCasting.dispatch(*hero, at);
}

// Everything is as before when the hero hears of it.
Hero* SkillInputCtrl::finish() {
  if (!isAiming_) return nullptr;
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
