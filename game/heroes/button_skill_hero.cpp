/*
 * Runs a hero's skill button from touch to cast and through the cooldown after it. A press hands
 * the hero to the shared SkillInputCtrl, drags move the aim, and letting go either casts and pays
 * or takes the aim back. Paying restarts the cooldown, which frame() counts down; at its end, and
 * at later changes of the wall's mana, the button's look is set anew. OnInit must come first, as
 * most steps read hero_.
 */
#include "game/heroes/button_skill_hero.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/ui/screens.h"
#include "game/combat/vitals/health.h"
#include "game/heroes/screen_darken_window.h"
#include "game/heroes/skill_input_ctrl.h"
#include "game/progression/tutorial_controller.h"
#include "game/ui/atlas_manager.h"

namespace Game {
REGISTER(ButtonSkillHero)

static constexpr float aimFrom = 50;  // pixels from the start, so that a tap is no aim

// A trial battle takes no mana and cools down in one second, but canPay() still asks for enough
// mana.
static bool isFree() {
  auto* battle = runningBattle();
  return battle && battle->isTrial();
}

void ButtonSkillHero::OnInit(Combat::Actor& actor) {
  hero_ = dynamic_cast<Combat::Hero*>(&actor);
  _imgIcon->sprite = AtlasManager::Instance().GetIcon(lower(hero_->_id), "skill_bare");
  if (auto* wall = hero_->wall(); wall && wall->mana)
    wall->mana->changed.add(this, [this](Combat::ManaComponent&) {
      // While it cools, changes of mana can be passed over: the end of the cooldown looks at the
      // mana again.
      if (!isCooling_) showPower();
    });
  startCooldown(false);
}

// ---- What it costs.
float ButtonSkillHero::cooldown() const { return isFree() ? 1 : hero_->stat(Combat::StatKey::CD_SKILL); }
float ButtonSkillHero::manaCost() const { return hero_->stat(Combat::StatKey::MP_SKILL); }
bool ButtonSkillHero::canPay() const {
  auto* wall = hero_ ? hero_->wall() : nullptr;
  return wall && wall->mana && wall->mana->current() >= manaCost();
}
bool ButtonSkillHero::isReady() const {
  return !isCooling_ && !isFrozen_ && canPay() && hero_->_skillCastType != Combat::ESkillCastType::None;
}

bool ButtonSkillHero::isOfUse() const {
  bool isAnybodyThere = false;
  // A hero who is already aiming is not asked canCast() again.
  if (isReady() && (isAiming() || hero_->canCast()))
    Combat::eachEnemyInView(*hero_, [&](Combat::Actor&) { isAnybodyThere = true; });
  return isAnybodyThere;
}

// ---- The finger.
bool ButtonSkillHero::isAiming() const {
  auto* aim = SkillInputCtrl::Instance();
  return aim && hero_ && aim->isAiming(*hero_);
}
void ButtonSkillHero::pressed(const TouchEvent& e) {
  auto* aim = SkillInputCtrl::Instance();
  // Another thumb may not have let go yet: of the two skills, the one that needs no aim is cast now.
  auto needsNone = [](const Combat::Hero& hero) { return hero._skillCastType == Combat::ESkillCastType::Instant; };
  if (auto* first = aim ? aim->whoAims() : nullptr; first && needsNone(*first)) {
    // The other button gets its own touch id, else its released() would turn the event away.
    if (auto* button = first->ButtonSkill()) button->released({.at = e.at, .id = button->touch_}, true);
  } else if (first && first != hero_ && needsNone(*hero_) && isReady() && hero_->canCast()) {
    // This cast goes past the aim, so the other hero keeps aiming with the first finger.
    aim->cast(*hero_, e.at);
    return pay();
  }
  if (!aim || !isReady() || !aim->OnTouchDown(*hero_, e.at)) return;
  touch_ = e.id;
  isDrag_ = false;
}
void ButtonSkillHero::dragged(const TouchEvent& e) {
  if (!isAiming() || e.id != touch_ || hero_->_skillCastType == Combat::ESkillCastType::Instant) return;
  // Once set it stays set for this touch, so the aim goes on following a finger that comes back
  // near the start.
  isDrag_ |= distance(e.at, e.start) > aimFrom;
  if (isDrag_) SkillInputCtrl::Instance()->OnTouching(e.at);
}
void ButtonSkillHero::released(const TouchEvent& e, bool) {
  if (!isAiming() || e.id != touch_) return;
  auto& aim = *SkillInputCtrl::Instance();
  // Buttons under the finger take the cast back, but the darkening window does not, nor does
  // anything while the tutorial is visible.
  bool isOnField =
      touchedAt(e.at).empty() || Screen_Darken_Window::isOver(e.at) || TutorialController::Instance().IsVisible();
  // The distance counts again at the end: dragged 120 pixels out and back to 30, the skill is not
  // cast.
  bool isAimed = hero_->_skillCastType == Combat::ESkillCastType::Instant ||
                 (isDrag_ && distance(e.at, e.start) > aimFrom && isOnField);
  // Readiness is asked once more, since mana may have been spent or the hero frozen during the
  // aim.
  if (!isAimed || !isReady() || e.isLost) return aim.OnTouchUpFailure(e.at);
  aim.OnTouchUpSuccess(e.at);
  pay();
}
void ButtonSkillHero::pay() {
  if (auto* wall = hero_->wall(); wall && !isFree()) wall->mana->consume(-manaCost());
  startCooldown(true);
}
void ButtonSkillHero::disabled() {
  if (isAiming()) SkillInputCtrl::Instance()->OnTouchUpFailure();
}

// ---- Cooling down, and its look.
void ButtonSkillHero::startCooldown(bool isCast) {
  isCooling_ = true;
  isShining_ = false;
  timer_ = 0;
  // No shown number is negative, so -1 makes the text be written afresh.
  shown_ = -1;
  dim(true);
  _shine->setActive(false);
  _castRing->setActive(isCast);
  _baseCooldown->setActive(true);
  showCooldown();
}
void ButtonSkillHero::SetCooldownComplete() { timer_ = cooldown() - 0.15f; }
void ButtonSkillHero::showCooldown() {
  float all = cooldown(), left = std::max(all - timer_, 0.f);
  // Without the check a cooldown of zero would divide by zero.
  _imgFilled->fill = all > 0 ? left / all : 0;
  // The text is set only when the rounded number changes: 3.4 and 2.6 both show 3.
  if (int seconds = int(std::nearbyint(left)); std::exchange(shown_, seconds) != seconds)
    _tmpCooldown->set(std::to_string(seconds));
}
void ButtonSkillHero::frame() {
  if (!hero_) return;
  if (isAiming()) {  // a finger can get lost: the program loses it, a window comes between
    bool isHeld = false;
    for (auto& touch : input().touches()) isHeld |= touch.id == touch_ && touch.phase != Touch::Ended;
    auto* screens = ScreenFrame::current();
    if (!isHeld || (screens && screens->currentWindow())) SkillInputCtrl::Instance()->OnTouchUpFailure();
  }
  if (!isCooling_) return;
  timer_ += dt();
  if (timer_ < cooldown()) return showCooldown();
  // Cleared before the signal goes out, so that a listener asking isReady() is not told that it
  // still cools.
  isCooling_ = false;
  _baseCooldown->setActive(false);
  showPower();
  OnCooldownCompleted.dispatch();
}
void ButtonSkillHero::showPower() {
  bool on = canPay();
  dim(!on);
  if (on) _shine->setActive(true);
  // Sound and bounce come once, when the button turns from dim to bright; further mana changes
  // stay silent until it has been dim or cooling again.
  if (std::exchange(isShining_, on) == on || !on) return;
  sound().play("skill_ready");
  killTweens(_imgIcon->node(), true);
  scaleTo(_imgIcon->node(), {1.35f, 1.35f}, {.seconds = 0.14f, .loops = 2, .yoyo = true});  // seen from the corner of an eye
}
void ButtonSkillHero::dim(bool on) {
  _uiEffect->piece = on ? "skill_wait" : "skill_ready";
  _imgIcon->effect = on ? ImageEffect::grey : ImageEffect::none;
  _imgIcon->node().alpha = on ? 0.8f : 1;
  _shine->alpha = on ? 0.2f : 1;
}
void ButtonSkillHero::freeze(bool on) {
  isFrozen_ = on;
  _lock->setActive(on);
}

}  // namespace Game
