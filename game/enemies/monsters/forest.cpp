// The forest's own.
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "game/combat/behaviour/attacker.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

MONSTER(Enemy_Tr_I, Enemy)
MONSTER(Enemy_Tr_III, Enemy)
MONSTER(Enemy_Tr_IV, Enemy)

class Enemy_Tr_II : public Enemy {  // bursts with its only blow
 public:
  PROPS(Enemy_Tr_II, Enemy)
  PROP(Prefab, _explodePrefab);
  void perform(const Move&) override {
    if (_explodePrefab) take(_explodePrefab, position());
    sound().play("boom");
    // The screen shakes before the blow is dealt.
    shake(60);
    attacker->attack(1);
    // Its own death comes last, so the blow is dealt while it still lives.
    health->setCurrent(0);
  }
  void onAnimationComplete(const Figure::Entry& entry) override {  // whatever healed it meanwhile
    // moves()[0] is the blow itself, so the end of any other animation, such as walking, costs it
    // nothing.
    if (entry.name == moves()[0].animation) health->setCurrent(0);
  }
};
REGISTER(Enemy_Tr_II)

}  // namespace Game::Combat
