// Felinn: a ring of thorns flies to her target, and from there on from monster to monster.
#include "engine/platform/sound.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

class SkillActiveFelinn : public Bullet {  // sends the rings and counts them
 public:
  PROPS(SkillActiveFelinn, Bullet)
  PROP(std::vector<PrefabOf<Bullet>>, _ringPrefabs);
  PROP(int, _maxTarget) = 3;  // jumps after the first ring
  using Bullet::fire;
  void fire(Actor& owner) override {
    Bullet::fire(owner);
    jumps_ = 0;
    SpawnRing(position(), target(), nullptr);
  }
  void frame() override {  // who a ring was meant for may have fallen, or it ended beyond the edge: another one comes
    Bullet::frame();
    if (Actor* next = isEnabled() && !ring_ && owner() ? randomEnemyInView(*owner()) : nullptr)
      SpawnRing(position(), next, nullptr);
  }

 private:
  void SpawnRing(Vec2 at, Actor* to, Actor* from) {
    auto* felinn = dynamic_cast<Hero*>(owner());
    if (!felinn || _ringPrefabs.empty()) return release(node());
    Bullet& ring = take(felinn->ofTier(_ringPrefabs), at);
    ring_ = ring;
    if (from) ring.setFilter(*from);
    ring.onHitTarget = [self = Ref<SkillActiveFelinn>(this)](Bullet&, Actor& hit) {
      if (self) self->jump(hit);
    };
    ring._damageDealer.copyFrom(_damageDealer);
    ring.fire(*felinn, to);
  }
  void jump(Actor& from) {
    Actor* next = owner() && jumps_ < _maxTarget ? randomEnemyInView(*owner(), &from) : nullptr;
    if (!next) return release(node());
    ++jumps_;
    SpawnRing(from.position(), next, &from);
  }
  int jumps_ = 0;
  Ref<Bullet> ring_;  // that flies now
};
REGISTER(SkillActiveFelinn)

class Hero_Felinn : public Hero {
 public:
  PROPS(Hero_Felinn, Hero)
  PROP(std::vector<PrefabOf<SkillActiveFelinn>>, skillActivePrefabs);
  PROP(Ref<Node>, firePoint);

 protected:
  void strike(const std::string&) override {
    sound().play("Felinn");
    take(ofTier(skillActivePrefabs), firePoint->worldPosition()).fire(*this, targetFinder->current());
  }
};
REGISTER(Hero_Felinn)
PASSIVE(Felinn_Passive_1, BowPassive<1>)
PASSIVE(Felinn_Passive_2, BowPassive<2>)

}  // namespace Game::Combat
