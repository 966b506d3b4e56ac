#pragma once
// Monsters that affixes make stronger: elites, and bosses.
#include "game/enemies/clone.h"
#include "game/progression/counters.h"

namespace Game::Combat {

class Elite : public Clone {
 public:
  PROPS(Elite, Clone)
 protected:
  void InitStat() override;
};

class Boss : public Enemy {
 public:
  PROPS(Boss, Enemy)
  PROP(bool, isAnnounced) = true;  // the field shakes under its first steps; not for what another one calls
  void onActorDied() override;

 protected:
  void InitStat() override;
  virtual std::optional<BossAchievement> achievement() const { return {}; }  // that its death counts for
};

}  // namespace Game::Combat
