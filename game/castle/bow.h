#pragma once
// The castle's great bow. In automatic play it shoots at the nearest monster, or at the one that the player taps; else
// towards the finger, for as long as that is down.
#include "engine/platform/input.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/status/status.h"
#include "game/save/game_data.h"

namespace Game::Combat {

class Bow : public Actor {
 public:
  PROPS(Bow, Actor)
  PROP(DamageDealer, damageDealer);  // of every arrow
  PROP(Ref<Node>, _graphic);
  PROP(Ref<Node>, _attackPoint);
  PROP(PrefabOf<BaseStatus>, _knockbackStatus);
  PROP(float, angleDeviation) = 3.5f;  // degrees between two arrows
  PROP(Prefab, effect);                // hangs on the bow

  int tier = 0, level = 0;
  int numberArrow = 1;                                       // a shot
  void IncreaseArrow(int amount) { numberArrow += amount; }  // cards and passives, after MapSignal
  void Fire(float angle);
  void RotateAndFire();                     // at the current target
  float AngleBetween(Vec2 position) const;  // degrees, from the attack point
  // The first one on the field: another thumb may rest on the castle, or aim a skill.
  const Touch* aimingFinger() const;
  static std::vector<float> fan(int arrows);  // degrees from the aim, in the order of the shots

  void created() override;
  void firstFrame() override;
  void frame() override;
  std::string_view animationName(Anim what) const override {
    return what == Anim::Atk1 ? "atk" : Actor::animationName(what);
  }

 protected:
  virtual void InitState();
  virtual void InitSkill() {}
  virtual void OnMapSpawned();

 private:
  void OnTouching(Vec2 position);
  void InstantiateArrow(float angle);
  void OnHitTarget(Actor& target);
  bool chooseTapped();  // true: the tap was for the bow, or for a screen
  void aim(float angle);
  void markTarget(const Actor& target);
  Prefab arrow_;
  float attackTimer_ = 0;
  bool stop_ = false;
  Ref<Node> guiTarget_;
};

}  // namespace Game::Combat
