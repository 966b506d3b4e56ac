#pragma once
// Monsters that affixes make stronger: elites, and bosses.
#include "game/enemies/boss_counter.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

class Elite : public Enemy {
 public:
  PROPS(Elite, Enemy)
  PROP(std::string, _cloneId);  // whose figure it shares
  std::string_view SpineId() const override { return _cloneId; }

 protected:
  void InitStat() override;
};

class Boss : public Enemy {
 public:
  PROPS(Boss, Enemy)
  void onActorDied() override;

 protected:
  void InitStat() override;
  virtual std::optional<BossAchievement> achievement() const { return {}; }  // that its death counts for
};

}  // namespace Game::Combat
