#pragma once
// Skeletons that raise a shield for a while: blows do nothing meanwhile, shots do.
#include "game/enemies/enemy.h"

namespace Game::Combat {

class ShieldBearer : public Enemy {
 public:
  PROPS(ShieldBearer, Enemy)
  PROP(Prefab, _blockText);
  PROP(float, shieldDuration) = 3;
  MOVES({}, {1, "skill1", Strike::None, 6})

  void firstFrame() override;
  void frame() override;
  void onActorSpawned() override;
  void onActorDied() override;
  void onBeginCasting(int skill) override;
  void onAnimationStart(const Figure::Entry& entry) override;
  void onAnimationComplete(const Figure::Entry& entry) override;

 protected:
  std::string_view poses() const override { return "idle move die fall idle_fall idle_skill"; }

 private:
  void setShield(bool on);
  float shieldTimer_ = 0;
  bool shieldEnabled_ = false;
};

}  // namespace Game::Combat
