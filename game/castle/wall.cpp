/*
 * Runs the wall through a battle. created() settles tier and level and builds the stats from them,
 * firstFrame() ties the wall to the running battle, and from then on changes of health arrive in
 * OnHealthChanged(), which picks the look and, at zero, ends the battle as lost. currentCastle_
 * and tenths_ remember what was shown last, so that sounds and effects mark a change and not a
 * state.
 */
#include "game/castle/wall.h"
#include "engine/globals/time.h"
#include "engine/motion/tween.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "game/castle/castle_part.h"
#include "game/castle/prophecy_cards.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/camera_effect.h"
#include "game/combat/stats/stat_component.h"
#include "game/save/game_data.h"

namespace Game::Combat {
REGISTER(Wall)

void Wall::created() {
  Actor::created();
  auto& prefs = *player().WallPrefs;
  auto* battle = runningBattle();
  // There may be no battle yet, and then the saved tier counts. Both numbers must be set before
  // InitStat(), which looks up the stats by them.
  tier = battle ? battle->castleTier(prefs.Tier) : prefs.Tier;
  level = prefs.Level;
  InitStat();
  isDie = false;
  node().tag = _barrier->tag = "Wall";
  battlefield().enter(*this, battlefield().castle);
}
void Wall::InitStat() {
  auto add = [&](StatKey key, float value) { stats->addStat(key, value, -Stat::largest); };
  for (auto& number : wallNumbers(tier, level)) add(*statOf(number.key), number.value);
  add(StatKey::PIERCE_CRIT, 0);
  for (auto key : {StatKey::DD_ELEMENTAL_FIRE, StatKey::DD_ELEMENTAL_METAL, StatKey::DD_ELEMENTAL_WOOD,
                   StatKey::DD_ELEMENTAL_EARTH, StatKey::DD_ELEMENTAL_WATER})
    add(key, 1);
  add(StatKey::EVASION_CHANCE, 0);
  add(StatKey::DMG_TAKEN_DECREASE_MUL, 0);
  fill();
}
void Wall::fill() {
  health->setMax(std::trunc(stat(StatKey::HP) + 0.01f));  // 2013.9999 is 2014
  health->setCurrent(health->max());
  mana->setMax(std::trunc(stat(StatKey::MP)));
  mana->setCurrent(mana->max());
}

void Wall::firstFrame() {
  Actor::firstFrame();
  auto& battle = *runningBattle();
  battle.Wall = this;
  battle.showBars(*this);
  // The listener goes in before health is set on the next line, so that a change reported there
  // already reaches it.
  health->changed.add(this, &Wall::OnHealthChanged);
  health->setCurrent(health->current());
  mending_ = every(
      1,
      [this] {
        if (float more = stat(StatKey::MP_REGEN); more > 0) mana->consume(more);
        if (float more = stat(StatKey::HP_REGEN); more > 0) health->heal(more);
      },
      this);
  // Without this, HP_REGEN would go on healing a fallen wall behind the result.
  battle.GameState->OnStateChange.add(this, [this](GameStateEnum s) {
    if (isResult(s)) mending_.cancel();
  });
  // Forgets the look, so the next change of health draws it again. With 0 as the look before,
  // neither the break sound nor the shake comes with it.
  currentCastle_ = 0;
  addCards(*this);
  after(0.5f, [this] { fill(); }, this);  // the bonuses of cards have come meanwhile
}

void Wall::OnHealthChanged(BaseHealth& changed) {
  if (isDie) return;
  CastleState(changed.percentage());
  if (changed.current() > 0) return;
  auto& state = *runningBattle()->GameState;
  if (state.CurrentState() != GameStateEnum::Start) return;  // the battle has ended otherwise
  sound().stopMusic();
  sound().play("wall_fall");
  // Set before the health is touched again: if setCurrent() reports a change, the nested call
  // returns at the first line and the wall does not fall twice.
  isDie = true;
  changed.setCurrent(0);
  fall();
  state.Finish(GameStateEnum::Lose);
}

void Wall::CastleState(float hpPercent) {
  if (sprCastles.size() < 3) return logOnce(LogLevel::Error, "Sprite of castle missing ref");
  int look = hpPercent <= 0.4f ? 3 : hpPercent <= 0.7f ? 2 : 1;
  int tenths = int(std::ceil(hpPercent * 10));
  // From 0.95 to 0.85 the tenths go from 10 to 9 and a crack is heard. From 0.75 to 0.68 they go
  // from 8 to 7, but the look changes too, so only the break below sounds.
  if (std::exchange(tenths_, tenths) > tenths && tenths > 0 && look == currentCastle_) sound().play("wall_crack");
  if (look == currentCastle_) return;
  // A higher look is a worse one, so a wall that is healed back changes its picture quietly.
  if (int before = std::exchange(currentCastle_, look); before && look > before) {
    sound().play("wall_break");
    shakeBattle(60);
    if (_breakEffect)
      for (float y : {1.6f, -2.4f}) take(_breakEffect, front() + Vec2{-0.2f, y});
  }
  show(look);
}
void Wall::struck(const Actor& by) {
  if (clock().now - lastChips_ < 0.08 || isDie || !_hitEffect) return;  // a crowd strikes at once
  lastChips_ = clock().now;
  Vec2 at = front(), from = by.centerPoint();
  if (from.x - at.x > 4) from = by.position();  // shots from afar land as low as the feet of their shooter
  take(_hitEffect, {at.x, std::clamp(from.y, at.y - 3, at.y + 3)});
  // The last nudge must be over before rest is read below; a position taken halfway would shift
  // the picture a little further with each blow.
  killTweens(*bgCastle, true);
  Node& picture = bgCastle->node();
  tween(*bgCastle, {.seconds = 0.12f, .step = [&picture, rest = picture.position](float t) {
                      picture.position = rest - Vec2{0.05f * (1 - t), 0};  // gives way a little
                    }});
}
void Wall::fall() {  // with all that stands on it
  // Without the effect the castle does not sink either, but the caller still ends the battle.
  if (!_fallEffect) return;
  take(_fallEffect, front());
  shakeBattle(100);
  Node& castle = *node().parent();
  moveTo(castle, castle.position - Vec2{0, 0.9f}, {.seconds = 0.9f, .ease = Ease::InQuad});
  rotateTo(castle, 1.5f, {.seconds = 0.9f, .ease = Ease::InQuad});
}
void Wall::show(int look) {
  // Sprites lie in rows of three, one row for each tier, and tiers beyond the last row use the
  // last. With 9 sprites, tier 5 and look 2, row is 2 and the index 7. CastleState() has made sure
  // of at least one row, which the clamp needs.
  std::size_t looks = sprCastles.size() / 3, row = std::size_t(std::clamp(tier, 1, int(looks))) - 1;
  bgCastle->sprite = sprCastles[row * 3 + std::size_t(look) - 1];
  auto burn = [](Effect& fire) {
    fire.node().setActive(true);
    fire.restart();
  };
  if (look == 3) {
    burn(*fire_3);
    fire_2->stop();
  } else if (look == 2) {
    burn(*fire_2);
    fire_3->node().setActive(false);
    fire_1->stop();
  } else {
    burn(*fire_1);
    fire_2->node().setActive(false);
    fire_3->node().setActive(false);
  }
  flagAnim->setSkin("set " + std::to_string(row + 1));
  flagAnim->play("idle_" + std::to_string(look), true);
}

}  // namespace Game::Combat
