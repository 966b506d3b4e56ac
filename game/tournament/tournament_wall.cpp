/*
 * Carries the wall's health from one fight to the next and applies what orbs and artifacts add.
 * For two seconds the wall is held at what carriedHealth() makes of the stored record, while its
 * maximum may still grow. Then beginSaving() records the final maximum, and from there
 * OnHealthChanged() writes changes back until the fight is decided. The damage calculator works
 * beside this with two timed windows, one that weakens blows and one that stops them.
 */
#include "game/tournament/tournament_wall.h"
#include "engine/globals/random.h"
#include "game/combat/stats/stat_component.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_castle_elemental.h"
#include "game/tables/db_wall.h"
#include "game/tournament/artifacts.h"
#include "game/tournament/controller.h"

namespace Game::Combat {
REGISTER(TournamentWall)
REGISTER(TournamentBow)
REGISTER(TournamentHealthComponent)
REGISTER(TourDamageCalculator)
REGISTER(HealthBar_Tournament)
REGISTER(ManaBar_Tournament)

static constexpr float settling = 2;  // seconds in which cards and heroes still raise the maximum

static TournamentGameInfo& stored() { return player().tournamentTournamentEveryDay->tournamentGameInfo; }

// Takes the smaller of growth and wounds off the new maximum. Left at 60 of 100, a wall with a
// maximum of 150 has grown by 50 and misses 40, so it begins with 110. Without growth the last
// value stands as it is.
float carriedHealth(const TournamentGameInfo& last, float maximum) {
  float grown = maximum - last.maxHP, wounds = last.maxHP - last.curHP;
  return grown > 0 ? maximum - std::min(grown, wounds) : last.curHP;
}

// What an orb does by its level; the elements in the order of their stats.
template <class Part> static float orbBonus(const DB_Castle_Elemental& table, Part& part, int element) {
  // The index counts from Fire here and from the first elemental stat in the callers, so both
  // enums must keep their five elements in the same order.
  auto name = wordOf(Element(int(Element::Fire) + element));
  auto* row = table.Get(name);
  auto* orb = part.GetElemental(name);
  return row && orb ? row->BaseDamage * float(orb->Level) : 0;
}

void TournamentBow::created() {
  Bow::created();
  for (int i = 0; i < 5; i++) {
    auto key = StatKey(int(StatKey::ID_ELEMENTAL_FIRE) + i);
    // Adds to the base as Bow::created() has left it, so that call comes first.
    stats->setStat(key, stats->base(key) + orbBonus(*tables().DB_Bow_Elemental, *player().BowPrefs, i), -Stat::largest);
  }
}
void TournamentWall::InitStat() {
  auto& last = stored();
  // Equal values mean no wounds, so carriedHealth() returns whatever maximum above 1 the wall
  // reaches.
  if (!last.isInit) last = {true, 1, 1};  // the first fight of the day: whole
  if (auto maze = Controller::Instance(); maze && maze->isBuffHP) last.curHP = last.maxHP;
  Wall::InitStat();
  auto set = [&](StatKey key, float value) { stats->setStat(key, value, -Stat::largest); };
  auto& base = *tables().DB_Wall->Get(0);
  set(StatKey::MP_REGEN, base.ManaRegen);
  set(StatKey::HP_REGEN, base.LifeRegen);
  for (int i = 0; i < 5; i++)
    set(StatKey(int(StatKey::DD_ELEMENTAL_FIRE) + i), orbBonus(*tables().DB_Wall_Elemental, *player().WallPrefs, i));
  set(StatKey::Decrease_Enemy_Damage, 0);
}
void TournamentWall::fill() {
  Wall::fill();
  if (!isSaveDame) health->setCurrent(carriedHealth(stored(), health->max()));
}
void TournamentWall::firstFrame() {
  Wall::firstFrame();
  after(settling, [this] { beginSaving(); }, this);
}
// Undoes whatever moves the health while the maximum settles, blows included. The margin keeps
// mere rounding from setting it again.
void TournamentWall::frame() {
  Wall::frame();
  if (isSaveDame || isDie) return;
  float carried = carriedHealth(stored(), health->max());
  if (std::abs(health->current() - carried) > 0.01f) health->setCurrent(carried);
}
void TournamentWall::beginSaving() {
  if (isDie) return;
  auto* raven = ownedArtifact(ArtifactType::RavenIsShadow);
  // Worked out before maxHP is overwritten, or the growth would come out as 0. The flag then goes
  // up before setCurrent(), so that a change reported by it passes the check in OnHealthChanged().
  float now = carriedHealth(stored(), health->max()) + (raven ? raven->value * health->max() : 0);
  isSaveDame = true;
  stored().maxHP = health->max();
  health->setCurrent(now);
}
void TournamentWall::OnHealthChanged(BaseHealth& changed) {
  Wall::OnHealthChanged(changed);
  bool isOver = isResult(runningBattle()->GameState->CurrentState());  // some shots still fly; the result stands
  if (!isSaveDame || isOver || stored().curHP == changed.current()) return;
  stored().curHP = changed.current();
  player().SaveSoon();  // its wounds outlast the program, too
}

// ---- Blows.
void TourDamageCalculator::open(bool& flag) {
  // The timer keeps a reference to the flag until the window ends, so pass a member, not a local.
  flag = true;
  after(window, [&flag] { flag = false; }, this);
}
HitResult TourDamageCalculator::calculate(Actor& defender, Actor& attacker, DamageSource& source) {
  if (isImmortal) return {};
  float chance = defender.stat(StatKey::Decrease_Enemy_Damage);
  // An open window isn't rolled for again, and the blow that opens one is already weakened: 200
  // counts as 180.
  if (!isDecreaseEnemyDamage && chance > 0 && random().value() <= chance) open(isDecreaseEnemyDamage);
  float whole = source._damage;
  if (isDecreaseEnemyDamage) source.setValue(whole * 0.9f);
  HitResult hit = DamageCalculator::calculate(defender, attacker, source);
  source.setValue(whole);  // some strike again with the same one
  // Without the artifact, firstImmortal stays false. With a value of 0.2, a maximum of 500 heals
  // by 100, and blows in the next two seconds return an empty result.
  auto* claw = hit.critical && !firstImmortal && !defender.isDie ? ownedArtifact(ArtifactType::RazorClaw) : nullptr;
  if (claw) {
    firstImmortal = true;
    defender.health->heal(defender.health->max() * claw->value);
    open(isImmortal);
  }
  return hit;
}

// ---- Bars.
void HealthBar_Tournament::firstFrame() {
  after(settling, [this] { isChangeByTween = true; }, this);
}
void HealthBar_Tournament::OnValueChanged(BaseHealth& health) {
  float share = std::max(health.percentage(), 0.f);
  // A length of 0 sets the bars at once. Later the yellow one takes 0.3 seconds longer, which
  // leaves the loss visible for a moment.
  glideBar(*_healthBar, _healthBar->value, share, isChangeByTween ? 0.4f : 0);
  glideBar(*this, _healthBar_Yellow->ghost, share, isChangeByTween ? 0.7f : 0);
  _tmpHealth->set(shareText(health.current(), health.max()));
}
void ManaBar_Tournament::OnValueChanged(ManaComponent& mana) {
  glideBar(*_manaBar, _manaBar->value, mana.percentage(), 0.4f);
  glideBar(*this, _manaBar_Yellow->ghost, mana.percentage(), 0.7f);
  _tmpMana->set(shareText(mana.current(), mana.max()));
}

}  // namespace Game::Combat
