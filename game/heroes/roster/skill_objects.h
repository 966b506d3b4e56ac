#pragma once
// What skills put on the field. All are Bullets; templates in data/templates/skills give them their pictures, boxes and
// power.
#include "game/combat/projectiles/bullet.h"
#include "game/heroes/hero.h"

namespace Game::Combat {

// Hits whatever is in its box from one event of its picture to another, and is gone when that has played.
class TimedStrike : public Bullet {
 public:
  PROPS(TimedStrike, Bullet)
  using Bullet::fire;
  void fire(Actor& owner) override;
  void created() override;
  std::string neededAnimations() const override { return "*+1,2"; }

 protected:
  virtual void heard(const std::string& event);
  void setBox(bool on);
};

// Hits each monster in view once, wherever it stands.
class FieldStrike : public Bullet {
 public:
  PROPS(FieldStrike, Bullet)
  using Bullet::fire;
  void fire(Actor& owner) override;
};

// 61 arrows from above, all over the field, within two seconds.
void arrowRain(Actor& shooter, const PrefabOf<Bullet>& arrow);

}  // namespace Game::Combat
