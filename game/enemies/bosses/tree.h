#pragma once
// A giant tree. While its two saplings live, a shield keeps blows from it; without them it is stunned until it has lost a
// fifth of its health, and then grows new ones.
#include "game/combat/projectiles/bullet.h"
#include "game/combat/status/statuses.h"
#include "game/enemies/thrower.h"

namespace Game::Combat {

class LabyrinthTreeStun : public Stun {
 public:
  STATUS(LabyrinthTreeStun, Stun)
 protected:
  State pose() const override;
};

class BulletLabyrinthTree : public Bullet {  // hurts its target as soon as it is fired
 public:
  PROPS(BulletLabyrinthTree, Bullet)
  using Bullet::fire;
  void fire(Actor& owner) override;
};

template <class Base> class Tree : public Thrower<Base> {
 public:
  PROPS(Tree, Thrower<Base>)
  PROP(PrefabOf<Enemy>, miniTreePrefab);
  PROP(Ref<Node>, pointMini1);
  PROP(Ref<Node>, pointMini2);
  PROP(Ref<Node>, ray1);
  PROP(Ref<Node>, ray2);
  PROP(Ref<Node>, shield);
  PROP(PrefabOf<BaseStatus>, stunStatus);
  PROP(Ref<StatusDamageEffect>, _lockEffect);
  MOVES({.animation = "skill1", .strike = Strike::Own}, {1, "skill2", Strike::Own, 10})

  void created() override;
  void frame() override;
  void onActorSpawned() override;
  void onActorDied() override;
  void SetImmune();  // to blows while a sapling lives; else it is stunned

 protected:
  void perform(const Move& move) override;
  virtual void callForHelp() {}  // its second skill
  std::string_view poses() const override { return "idle stun die"; }

 private:
  void grow();
  void show(bool on);
  Ref<Enemy> saplings_[2];
  Ref<BaseStatus> stun_;
  float healthBefore_ = 0;
  bool isStunned_ = false;
};

}  // namespace Game::Combat
