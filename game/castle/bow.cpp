/*
 * Aims and fires the castle's bow, by itself or by finger. created() reads tier and level and
 * fills the stats, the map signal brings the look, the arrow and the number of arrows, and
 * firstFrame() ties the bow to the running battle. From then on both ways of play, frame() with
 * its target finder and OnTouching() with a finger, end in Fire(), which decides by attackTimer_
 * whether a shot is due. A shot spreads its arrows by fan(), and their hits come back to
 * OnHitTarget().
 */
#include "game/castle/bow.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/physics/physics.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "engine/tree/camera.h"
#include "game/castle/castle_part.h"
#include "game/castle/prophecy_cards.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/field/touch_controller.h"
#include "game/combat/motion/angle.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/projectiles/bullet.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_bow.h"

namespace Game::Combat {
REGISTER(Bow)

void Bow::created() {
  Actor::created();
  auto& prefs = *player().BowPrefs;
  auto* battle = runningBattle();
  // The battle may overrule the tier, as the tutorial does with 9; the level stays the player's
  // own.
  tier = battle ? battle->castleTier(prefs.Tier) : prefs.Tier;
  level = prefs.Level;
  auto& table = *tables().DB_Bow;
  auto &base = table.Get(0), &own = table.Get(tier);
  auto add = [&](StatKey key, float value) { stats->addStat(key, value, -Stat::largest); };
  for (auto& number : bowNumbers(tier, level)) add(*statOf(number.key), number.value);
  add(StatKey::BLEEDING_CHANCE, base.BleedingChance);
  add(StatKey::BLEEDING_MUL, base.BleedingDamageMul);
  add(StatKey::BLEEDING_DURATION, own.BleedingDuration);
  add(StatKey::KNOCKBACK_CHANCE, own.KnockbackChance);
  add(StatKey::ARMOR_PENETRATION_CHANCE, own.ArmorPenetrationChance);
  for (auto key : {StatKey::TARGET_MOVE_SP_REDUCTION_CHANCE, StatKey::DMG_2_ELITE, StatKey::DMG_2_BOSS}) add(key, 0);
  for (auto key : {StatKey::ID_ELEMENTAL_FIRE, StatKey::ID_ELEMENTAL_METAL, StatKey::ID_ELEMENTAL_WOOD,
                   StatKey::ID_ELEMENTAL_EARTH, StatKey::ID_ELEMENTAL_WATER, StatKey::ANIM_SP})
    add(key, 1);
  InitState();
  InitSkill();
  // Starts the timer charged: at 2 shots a second it holds 2 where Fire() asks for 0.5, so the
  // first shot need not wait.
  attackTimer_ = stat(StatKey::ATK_SP);
  battlefield().enter(*this, battlefield().castle);
  signal<MapSignal>().add(this, &Bow::OnMapSpawned);
}
void Bow::InitState() { state->add({State::StateIdle, State::StateAttack}); }

void Bow::OnMapSpawned() {
  // Set outright, so arrows added before the map signal would be lost.
  numberArrow = tables().DB_Bow->Get(tier).NumberOfArrow;
  bool known = tier >= 1 && tier <= 9;
  std::string look = std::to_string(known ? tier : 1);
  if (animation && animation->figure()) animation->figure()->setSkin("set " + look);
  std::string path = "shots/arrow_lv_" + look;
  if (Prefab::exists(path)) arrow_ = Prefab::load(path);
  if (!known) effect = Prefab::load("effects/effect_bow_1");
  if (effect) effect.make(*_graphic);
}

void Bow::firstFrame() {
  Actor::firstFrame();
  auto& battle = *runningBattle();
  battle.Bow = this;
  guiTarget_ = Prefab::load("castle/target").makeInactive(Runtime::current().scene());
  state->to(State::StateIdle);
  if (battle.Touch) battle.Touch->AddTouchListener(TouchController::Touching, this, &Bow::OnTouching);
  // Once a result has come, stop_ stays true whatever state follows, and neither frame() nor a
  // finger shoots again.
  battle.GameState->OnStateChange.add(this, [this](GameStateEnum s) { stop_ = stop_ || isResult(s); });
  addCards(*this);
}

void Bow::frame() {
  if (stop_) return;
  Actor::frame();
  // Runs in manual play too, because Fire() measures both ways of play by it.
  attackTimer_ += dt();
  bool isAuto = player().IsAutoEnable;
  if (isAuto && chooseTapped()) return;
  Actor* target = targetFinder ? targetFinder->current() : nullptr;
  // Without a living target the marker goes, and only a tap brings it back.
  if (!target || target->isDie) return guiTarget_->setActive(false);
  if (guiTarget_->activeSelf()) markTarget(*target);
  if (isAuto && dt() > 0) RotateAndFire();  // in a pause it rests
}
static bool isOnField(const Touch& touch) { return !touch.overUi && !PointerUtils::IsPointerOverGameObject(touch.at); }
bool Bow::chooseTapped() {
  auto* tap = findBy(input().touches(), &Touch::phase, Touch::Began);
  if (!tap) return false;
  // A tap on the interface counts as handled, so frame() ends without shooting. A tap on empty
  // ground returns false further down, and automatic fire goes on.
  if (!isOnField(*tap)) return true;
  if (!targetFinder) return false;
  Vec2 at = screenToWorld(tap->at);
  Actor* tapped = nullptr;  // in a crowd, whose middle is nearest
  for (Collider* found : physics().at(at, enemyLayers(), 64))
    if (auto* actor = found->node().get<Actor>())
      if (!tapped || distance(actor->centerPoint(), at) < distance(tapped->centerPoint(), at)) tapped = actor;
  if (!tapped) return false;
  signal<SelectActorTargetSignal>().dispatch(*tapped);
  // Must precede RotateAndFire(), which asks the finder for its target again.
  targetFinder->setTarget(tapped);
  markTarget(*tapped);
  guiTarget_->setActive(true);
  RotateAndFire();
  return true;
}
void Bow::markTarget(const Actor& target) {  // at its feet
  guiTarget_->setWorldPosition(target.position());
  guiTarget_->depth = target.position().y + 0.01f;
}
const Touch* Bow::aimingFinger() const {
  for (auto& touch : input().touches())
    if (touch.phase != Touch::Ended && isOnField(touch) && screenToWorld(touch.at).x >= node().worldPosition().x)
      return &touch;
  return nullptr;
}
void Bow::OnTouching(Vec2) {
  // The position handed in is not used: the finger that counts is the first one off the interface
  // and not left of the bow.
  auto* finger = aimingFinger();
  if (stop_ || player().IsAutoEnable || !finger) return;
  float angle = AngleBetween(screenToWorld(finger->at));
  aim(angle);
  Fire(angle);
}

// ---- Shooting.
void Bow::aim(float angle) { node().rotation = angle; }
float Bow::AngleBetween(Vec2 position) const { return angleOf(position - _attackPoint->worldPosition()); }
void Bow::RotateAndFire() {
  Actor* target = targetFinder ? targetFinder->current() : nullptr;
  if (!target) return;
  float angle = AngleBetween(target->centerPoint());
  aim(angle);
  Fire(angle);
}
// An odd number keeps one arrow in the middle: 3 give -3.5, 0, 3.5. An even number leaves the
// middle out: 2 give -2 and 2, and 4 give -5.25, -1.75, 1.75, 5.25, the last from 2 * (3.5 / 4) *
// 3. Zero gives an empty list.
std::vector<float> Bow::fan(int arrows) {
  std::vector<float> angles;
  float step = arrows == 2 ? 2 : 3.5f;
  int half = arrows / 2;
  for (int i = -half; i <= half; i++) {
    if (arrows % 2) angles.push_back(step * float(i));
    else if (i != 0) angles.push_back(float(i) * (step / float(arrows)) * float(1 + std::abs(i)));
  }
  return angles;
}
void Bow::Fire(float angle) {
  float rate = stat(StatKey::ATK_SP);
  // The rate counts shots a second, so 2 means half a second between them. A rate of zero or less
  // never fires, and is tested first to keep it out of the division.
  if (rate <= 0 || attackTimer_ < 1 / rate) return;
  attackTimer_ = 0;
  state->to(State::StateAttack);
  sound().play("bow_shoot");
  if (auto map = runningBattle()->Map; map && map->FxFire()) map->FxFire()->restart();
  for (float offset : fan(numberArrow)) InstantiateArrow(angle + offset);
}
void Bow::InstantiateArrow(float angle) {
  if (!arrow_) return;
  Node& made = take(arrow_, _attackPoint->worldPosition());
  made.rotation = angle;
  auto* shot = made.get<Bullet>();
  if (!shot) return;
  shot->_damageDealer.copyFrom(damageDealer);
  // Has to be in place before fire(), so that no hit goes unheard.
  shot->onHitTarget = [this](Bullet&, Actor& target) { OnHitTarget(target); };
  shot->fire(*this);
}
void Bow::OnHitTarget(Actor& target) {
  // Below tier 3 there is no knockback, whatever the stat says. From there on a draw above the
  // chance ends it.
  if (tier < 3 || target.isDie || !target.status || random().value() > stat(StatKey::KNOCKBACK_CHANCE)) return;
  target.status->add(this, _knockbackStatus);
}

}  // namespace Game::Combat
