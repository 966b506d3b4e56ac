#pragma once
// The castle in the maze. Its health goes from fight to fight all day: the wall begins with what the last one left, and from
// two seconds on writes down every change. Its orbs soften blows and sharpen arrows, and artifacts help.
#include "game/castle/bow.h"
#include "game/castle/wall.h"
#include "game/combat/vitals/bars.h"
#include "game/save/records/tournament_every_day.h"

namespace Game::Combat {

// With what health a wall begins whose maximum may have grown since the last fight.
float carriedHealth(const TournamentGameInfo& last, float maximum);

class TournamentWall : public Wall {
 public:
  PROPS(TournamentWall, Wall)
  float neutralElementDefence() const override { return 0; }
  void firstFrame() override;
  void frame() override;

 protected:
  void InitStat() override;
  void fill() override;
  void OnHealthChanged(BaseHealth& health) override;

 private:
  void beginSaving();
  bool isSaveDame = false;
};
class TournamentBow : public Bow {
 public:
  PROPS(TournamentBow, Bow)
  void created() override;  // with its orbs, which help only here, like those of the wall
};
class TournamentHealthComponent : public HealthComponent {
 public:
  PROPS(TournamentHealthComponent, HealthComponent)
};

class TourDamageCalculator : public DamageCalculator {
 public:
  PROPS(TourDamageCalculator, DamageCalculator)
  HitResult calculate(Actor& defender, Actor& attacker, DamageSource& source) override;

 private:
  static constexpr float window = 2;  // seconds
  void open(bool& flag);
  bool isDecreaseEnemyDamage = false;              // blows are a tenth weaker
  bool isImmortal = false, firstImmortal = false;  // after the first critical hit, once a fight
};

// ---- The bars jump to their place while the fight begins, then they glide.
class HealthBar_Tournament : public HealthBarUI {
 public:
  PROPS(HealthBar_Tournament, HealthBarUI)
  PROP(Ref<ProgressBar>, _healthBar_Yellow);  // what was just lost
  void firstFrame() override;

 protected:
  void OnValueChanged(BaseHealth& health) override;

 private:
  bool isChangeByTween = false;
};
class ManaBar_Tournament : public ManaBarUI {
 public:
  PROPS(ManaBar_Tournament, ManaBarUI)
  PROP(Ref<ProgressBar>, _manaBar_Yellow);

 protected:
  void OnValueChanged(ManaComponent& mana) override;
};

}  // namespace Game::Combat
