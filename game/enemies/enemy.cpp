/*
 * Runs a monster's life from the pool to the field and back. onActorSpawned() resets it, fills its
 * stats through InitStat() and starts a job that looks for obstacles and makes room twice a
 * second. A cast plays the animation of one of its moves(); the events of that animation lead to
 * perform(), its end to endCast(). onActorDied() takes it out of the fight, and onDespawn()
 * returns it to its pool, ready for another life. Delayed steps and the job look at isDie and
 * isOver_ before they act.
 */
#include "game/enemies/enemy.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/camera_effect.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/enemies/ghost_at_valan.h"
#include "game/heroes/element_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_stats.h"
#include "game/tables/formula.h"
#include <filesystem>

namespace Game::Combat {
REGISTER(Enemy)

int Enemy::randomMoveX() { return random().range(boundRandomMoveX().first, boundRandomMoveX().second); }
int Enemy::randomMoveY() { return random().range(boundRandomMoveY().first, boundRandomMoveY().second); }
// Up to four draws; empty when each one misses the grid or there is no pathfinder, so callers must
// check.
std::optional<Vec2> Enemy::randomPlace() {
  std::optional<Vec2> place;
  for (int tries = 0; tries < 4 && !place && pathfinder(); tries++) {  // narrow screens lack the last columns
    int x = randomMoveX(), y = randomMoveY();
    place = pathfinder()->findNode(x, y);
  }
  return place;
}

void Enemy::created() {
  Actor::created();
  // Only when the template left the figure empty.
  if (auto* figure = get<Figure>(); figure && figure->figure.empty()) figure->setFigure(SpineId());
  badge_ = node().getInChildren<SpriteElemental>();
  for (auto& move : moves()) skill->add(move.skill, move.cooldown);
  if (auto* found = runningBattle(); found && found->GameState)
    found->GameState->OnStateChange.add(this, &Enemy::OnGameStateChanged);
}

// ---- Coming. A used monster starts clean, but keeps the pace that it drew first.
void Enemy::onActorSpawned() {
  isDie = isOver_ = false;
  // Must come before InitStat(), where elites and bosses add their affixes as modifiers; otherwise
  // those of an earlier life would stay beside them.
  stats->clearModifiers();
  setImmuneToBlows(false);
  if (badge_) badge_->SetIconElemental(wordOf(actorElement));
  InitStat();
  Actor::onActorSpawned();
  setColliderVisible(true);
  lock(false);
  state->to(State::StateIdle);
  skill->interruptAll();
  // A reused monster may still have its old job, and two would run side by side.
  jobFindObstacle_.cancel();
  jobFindObstacle_ = every(
      0.5f,
      [this] {
        FindObstacle();
        makeRoom();
      },
      this);
  if (auto* ghost = get<GhostAtValan>()) ghost->appear();
}

void Enemy::InitStat() {
  auto& table = *tables().DB_Monsters;
  auto* row = table.Get(_id);
  // The spawner must have set mapModel by now; without it or the row there are no numbers to work
  // with.
  if (!row || !mapModel) fail(_id + (row ? " has no stage" : " has no row"));
  auto add = [&](StatKey key, float value) { stats->addStat(key, value, -Stat::largest); };
  // Growth is compound: a base of 100 with a factor of 1.1 at level 2 gives 100 * 1.1 * 1.1 = 121,
  // and level 0 leaves the base as it is.
  add(StatKey::HP, row->BaseHealth * std::pow(table.iHp, mapModel->HpLevel));
  add(StatKey::ARMOR, row->BaseArmor * std::pow(table.iArmor, mapModel->ArmorLevel));
  add(StatKey::DMG, row->BaseDamage * std::pow(table.iDamage, mapModel->DmgLevel));
  // Up to a tenth slower or faster, so a group of one kind does not walk in step; the range below
  // varies likewise.
  add(StatKey::MOVE_SP, row->BaseMoveSpeed * random().range(0.9f, 1.1f));
  add(StatKey::EVASION_CHANCE, row->BaseEvasionChance);
  add(StatKey::CRIT_CHANCE, row->BaseCritChance);
  add(StatKey::CRIT_MUL, row->BaseCritMultiplier);
  add(StatKey::CD_SKILL, row->BaseAttackSpeed);
  add(StatKey::ATK_RANGE, row->BaseAttackRange * random().range(0.9f, 1.1f));
  stats->setStat(StatKey::GOLD_DROP, float(Formula::NumGoldDrop(mapModel->MonsterLevel - 1)), -Stat::largest);
  for (StatKey loot : {StatKey::VALAN_COIN_DROP, StatKey::SOUL}) stats->setBase(loot, 0);  // of an earlier life
  add(StatKey::ITEM_DROP, 1);
  add(StatKey::ANIM_SP, 1);
  add(StatKey::DMG_TAKEN_INCREASE_MUL, 0);
  add(StatKey::Enemy_Below_HP, 0);
  if (!health) return;
  health->setMax(stat(StatKey::HP));
  health->setCurrent(health->max());
}
// Passes over values of 0 or less, tags without a row and names that are no stat, so one unknown
// affix does not stop the others.
void Enemy::addAffixes(const OrderedMap<std::string, float>& affixes) {
  for (auto& [tag, value] : affixes) {
    auto* row = value > 0 ? tables().DB_Stats->Get(tag) : nullptr;
    if (auto key = row ? statOf(row->Name) : std::nullopt) stats->addModifier(*key, {value, StatModType::PercentMul}, this);
  }
}

// ---- Fighting.
std::span<const Move> Enemy::moves() const {
  // One move made of the defaults in Move: skill 0, "atk1", a strike with the attacker.
  static constexpr Move attack[] = {{}};
  return attack;
}
const Move* Enemy::moveFor(int id) const {
  for (auto& move : moves())
    if (move.skill == id) return &move;
  return nullptr;
}
void Enemy::onBeginCasting(int id) {
  // Counted anew for each cast, since Move::most limits the strikes of one cast.
  strikes_ = 0;
  if (id == 0 && attacker && !attacker->isRanger()) sound().play("blow", 0.5f);
  if (auto* move = moveFor(id)) animation->play(move->animation, false);
}
void Enemy::onAnimationEvent(const Figure::Entry& entry, const std::string&) {
  for (auto& move : moves())
    if (move.animation == entry.name) {
      // With most = 3 and five events, the first three strike and the last two do nothing.
      if (move.most == 0 || strikes_++ < move.most) perform(move);
      return;
    }
}
void Enemy::onAnimationComplete(const Figure::Entry& entry) {
  // Moves are found by animation name and the first match wins, so two moves of one kind must not
  // share an animation.
  for (auto& move : moves())
    if (move.animation == entry.name) return endCast(move.skill);
}
void Enemy::perform(const Move& move) {
  // Strike::Own and Strike::None get no attacker and end here; a class does its own work in its
  // override.
  IAttacker* with = move.strike == Strike::Attack ? attacker : move.strike == Strike::Throw ? second() : nullptr;
  if (!with) return;
  if (with->isRanger()) {
    sound().play("throw", 0.7f);
    // A shot hands its shake to the attacker as a callback, while a blow shakes the camera at
    // once. The move's power and vibrato count for blows alone.
    return with->attack([](Bullet&, Actor&) { shake(); });
  }
  shake(move.vibrato);
  with->attack(move.power);
}
void Enemy::endCast(int id) {
  state->to(State::StateIdle);
  skill->interruptAll();
  skill->endCasting(id);
}
void Enemy::shake(int vibrato) { shakeBattle(vibrato); }
// Each call adds another listener, so a second call on one object would show the word twice.
void Enemy::tellWardedBlows(const Prefab& word) {
  signal<OnImmuneHitSignal>().add(this, [this, word](Actor& defender, Actor&) {
    if (&defender == this && word) take(word, centerPoint());
  });
}

void Enemy::soon(float seconds, std::function<void()> step) {
  after(
      seconds,
      [this, step = std::move(step)] {
        // Asked when the time is up, not when the step is ordered, because the monster may have
        // died in between.
        if (!isDie && !isOver_) step();
      },
      this);
}
Prefab enemyTemplate(std::string_view id) {
  auto* row = tables().DB_Monsters->Get(id);
  std::string path = row ? "enemies/" + row->PrefabName : "";
  if (row && Prefab::exists(path)) return Prefab::load(path);
  // An unknown id gives an empty prefab silently; a known monster whose template is absent is also
  // logged. summon() turns either into null.
  if (row) logOnce(LogLevel::Error, "there is no template for the monster " + std::string(id));
  return {};
}
Enemy* Enemy::summon(const Prefab& kind, Vec2 place) {
  // A scene that ends also ends what held its monsters.
  if (isOver_ || !isEnabled() || !runningBattle() || !callKin || !kind) return nullptr;
  return dynamic_cast<Enemy*>(callKin(kind, place));
}

// An obstacle ahead in its lane is in the way. Nobody looks out for them off screen.
void Enemy::FindObstacle() {
  if (isDie || (isAi && !isVisible()) || !targetFinder) return;
  Actor* now = targetFinder->current();
  if (!now || now->actorType == EActorType::Obstacle) return;
  // Takes the first match, not the nearest. Ahead means a smaller x.
  Actor* found = team().enemies.first([&](Actor& other) {
    return other.actorType == EActorType::Obstacle && !other.isDie && other.line == line &&
           other.position().x < position().x;
  });
  if (found) targetFinder->setTarget(found);
}

// Those who stand at the wall spread along it, instead of sharing one spot.
void Enemy::makeRoom() {
  // Starts from 0 each time, so one that walks off or dies stops drifting at the next round.
  aside_ = 0;
  bool isStanding = state->is(State::StateIdle) || state->is(State::StateCastSkill0);
  if (isDie || isOver_ || !isStanding || actorType == EActorType::Boss) return;
  constexpr float near = 0.6f, apart = 0.55f;
  Vec2 own = position();
  team().allies.each([&](Actor& other) {
    Vec2 way = own - other.position();
    if (&other == this || other.isDie || std::abs(way.x) > near || std::abs(way.y) > apart) return;
    // At exactly the same height the serial decides, so the two part in opposite directions
    // instead of moving together.
    float side = way.y != 0 ? way.y : serial > other.serial ? 1.f : -1.f;
    // The closer, the stronger: a neighbour 0.2 below pushes up by 0.55 - 0.2 = 0.35. Pushes from
    // several add up and are then limited to 0.5.
    aside_ += std::copysign(apart - std::abs(way.y), side);
  });
  aside_ = std::clamp(aside_, -0.5f, 0.5f);
  auto* battle = runningBattle();
  if (!battle || !battle->Map) return;
  float low = own.y, high = own.y;  // not past the outer lanes
  for (auto& lane : battle->Map->GetAllSpawnPoint()) {
    low = std::min(low, lane->worldPosition().y);
    high = std::max(high, lane->worldPosition().y);
  }
  // The next round comes in half a second, so twice the gap as speed just reaches the outer lane:
  // 0.1 away gives 0.2 a second, and so 0.1 by then.
  aside_ = std::clamp(aside_, (low - own.y) * 2, (high - own.y) * 2);
}
// Who is further back looks a little smaller, and no two are quite the same.
void Enemy::showDistance() {
  constexpr float back = 1.1f, front = -2;  // the outer lanes
  Figure* figure = animation ? animation->figure() : nullptr;
  if (!figure || actorType == EActorType::Boss) return;
  // near runs from 0 at the back lane to 1 at the front one; own runs from -0.5 to 0.5 over seven
  // serials. At the front the size is thus between 0.99 and 1.05.
  float near = std::clamp((back - position().y) / (back - front), 0.f, 1.f), own = float(serial % 7) / 6 - 0.5f;
  figure->grown = lerp(0.92f, 1.02f, near) + 0.06f * own;
}
void Enemy::frame() {
  Actor::frame();
  showDistance();
  if (aside_ != 0 && !isDie) node().setWorldPosition(position() + Vec2{0, aside_ * dt()});
}

// ---- Going.
void Enemy::onActorDied() {
  isDie = true;
  sound().play(dieSound, 0.8f);
  setColliderVisible(false);
  // Emptied before the call, so it is told once even if the listener leads back here; the spawner
  // sets it again for the next life.
  if (auto tell = std::exchange(OnEnemyDieing, nullptr)) tell(*this);
  jobFindObstacle_.cancel();
}
void Enemy::onDespawn() {
  battlefield().leave(*this);
  release(node());
  node().setWorldPosition(startPosition);
  isDie = false;
  if (health) health->setCurrent(health->max());
  // Sent last, so listeners meet a monster that has left the field and is already reset: isDie is
  // false and its health full.
  signal<ActorDiedSignal>().dispatch(*this);
}
void Enemy::OnGameStateChanged(GameStateEnum result) {
  if (!isResult(result)) return;
  // Stays set until the next spawn and holds back soon(), summon() and makeRoom().
  isOver_ = true;
  lock(true);
  if (!isDie) state->to(State::StateDefault);  // who is falling stays down
}

// ---- What its template must have.
std::vector<State> Enemy::states() const {
  return {State::StateBorn,         State::StateIdle,       State::StateMoveDirection, State::StateMoveOppositeDirection,
          State::StateAttack,       State::StateFalldown,   State::StateDead,          State::StateCastSkill0,
          State::StateCastSkill1,   State::StateCastSkill2, State::StateCastSkill3,    State::StateMoveRandom,
          State::StateMoveToTarget, State::StateLock,       State::StateStun};
}
std::string Enemy::neededAnimations() const {
  std::string all(poses());
  // The default kind gives "idle move die fall idle_fall atk1+"; the plus marks a move that
  // strikes, which it does at events of its animation.
  for (auto& move : moves()) all.append(" ").append(move.animation).append(move.strike == Strike::None ? "" : "+");
  return all;
}
void Enemy::check(const Report& report) const {
  Actor::check(report);
  if (_id != node().name) report("_id", "it must be the template's name");
  else if (!tables().DB_Monsters->_db_monsters.find(_id)) report("_id", "there is no monster \"" + _id + "\"");
  if (!std::filesystem::exists(dataPath("sounds/" + dieSound + ".ogg")))
    report("dieSound", "there is no sound \"" + dieSound + "\"");
  if (auto* mind = get<BrainComponent>(); mind && mind->_brain) {
    auto states = mind->leadsTo();
    for (auto& move : moves())
      if (std::ranges::count(states, State(int(State::StateCastSkill0) + move.skill)) == 0)
        report({}, "its brain never comes to skill " + std::to_string(move.skill));
  }
}

}  // namespace Game::Combat
