// Fara: her shots jump on to further monsters; her skill lets fire rain on the whole field.
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/tree/routine.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

class SkillActiveFara : public TimedStrike {
 public:
  PROPS(SkillActiveFara, TimedStrike)
};
REGISTER(SkillActiveFara)

class Hero_Fara : public Hero {
 public:
  PROPS(Hero_Fara, Hero)
  PROP(std::vector<PrefabOf<SkillActiveFara>>, _fireBallPrefabs);
  // BulletFara::jump compares its own count with this, so at 1 a shot that hits its target can go
  // on to one further monster. Fara_Passive_2 overwrites it with its value, decimals cut off: 2.9
  // gives 2.
  int MaxTarget = 1;  // jumps of a shot

 protected:
  Course course() const override { return {.isGreat = true}; }
  void strike(const std::string&) override {
    // Starts 101 routines at once; the spread over time comes from the random wait in
    // CreateSingleBall, so about fifty balls land per second.
    for (int i = 0; i < 101; i++) start(CreateSingleBall(randomPlace()));
  }

 private:
  Routine CreateSingleBall(Vec2 at) {
    co_await Seconds(random().range(0.f, 2.f));
    place(ofTier(_fireBallPrefabs), at);
    shake();
    if (random().value() < 0.06f) sound().play("Fara");
  }
};
REGISTER(Hero_Fara)

class BulletFara : public Bullet {
 public:
  PROPS(BulletFara, Bullet)
  using Bullet::fire;
  void created() override {
    Bullet::created();
    // The end of the move releases the bullet only when nothing was hit. After a hit, jump decides
    // whether it flies on or goes.
    if (mover())
      mover()->onMoveComplete.add(this, [this] {
        if (!hasHit_) release(node());
      });
  }
  // fire leaves this count alone, so firing the same bullet again while it is enabled wins it no
  // further jumps.
  void enabled() override { jumps_ = 0; }
  void fire(Actor& owner) override {
    hasHit_ = false;
    if (!target()) return release(node());
    onHitTarget = [this](Bullet&, Actor& who) { jump(who); };
    Bullet::fire(owner);
  }

 private:
  void jump(Actor& from) {
    hasHit_ = true;
    auto* fara = dynamic_cast<Hero_Fara*>(owner());
    // Without a Hero_Fara as owner, without jumps left or without another monster this is null,
    // and the bullet is released.
    Actor* next = fara && jumps_ < fara->MaxTarget ? randomEnemyInView(*fara, &from) : nullptr;
    if (!next) return release(node());
    ++jumps_;
    Bullet::fire(*fara, next);
  }
  int jumps_ = 0;
  bool hasHit_ = false;
};
REGISTER(BulletFara)

PASSIVE(Fara_Passive_1, BowPassive<1>)
class Fara_Passive_2 : public NumberedPassive<2> {
 public:
  PROPS(Fara_Passive_2, NumberedPassive<2>)
 protected:
  void Apply() override {
    if (auto* fara = dynamic_cast<Hero_Fara*>(&hero())) fara->MaxTarget = int(value());
  }
};
REGISTER(Fara_Passive_2)

}  // namespace Game::Combat
