#pragma once
// Monsters with a second attacker, which stands on an object of its own and shoots in their name.
#include "game/combat/behaviour/attacker.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

template <class Base> class Thrower : public Base {
 public:
  PROPS(Thrower, Base)
  PROP(Ref<RangeAttacker>, rangeAttacker);
  void created() override {
    Base::created();
    rangeAttacker->init(*this);
  }

 protected:
  IAttacker* second() const override { return rangeAttacker; }
};

}  // namespace Game::Combat
