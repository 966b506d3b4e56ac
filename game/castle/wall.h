#pragma once
// The castle's wall: what the monsters strike at. It holds the mana of all heroes, mends itself, and shows how it stands.
// When it falls the battle is lost.
#include "engine/figures/effect.h"
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/game_state_controller.h"

namespace Game::Combat {

class Wall : public Actor, public HasElementDefence {
 public:
  PROPS(Wall, Actor)
  PROP(Ref<Node>, _barrier);  // where attackers strike
  PROP(Ref<Image>, bgCastle);
  PROP(std::vector<Sprite>, sprCastles);  // three looks for each tier: whole, damaged, ruined
  PROP(Ref<Effect>, fire_1);
  PROP(Ref<Effect>, fire_2);
  PROP(Ref<Effect>, fire_3);
  PROP(Ref<Figure>, flagAnim);
  PROP(Maybe<Ref<Node>>, _front);     // the middle of what is struck at
  PROP(Maybe<Prefab>, _hitEffect);    // where a blow lands
  PROP(Maybe<Prefab>, _breakEffect);  // when it looks worse than before
  PROP(Maybe<Prefab>, _fallEffect);

  int tier = 0, level = 0;
  Node& body() const override { return *_barrier; }
  float neutralElementDefence() const override { return 1; }

  void created() override;
  void firstFrame() override;
  void struck(const Actor& by);  // chips fly where the blow lands
  virtual void fill();           // health and mana to the maximum that the stats give now

 protected:
  virtual void InitStat();
  virtual void OnHealthChanged(BaseHealth& health);
  virtual void CastleState(float hpPercent);

 private:
  void show(int look);
  void fall();
  Vec2 front() const { return _front ? _front->worldPosition() : pivot(); }
  int currentCastle_ = 0;  // 1 whole, 2 damaged, 3 ruined
  int tenths_ = 10;        // of its health; a crack is heard for each that is lost
  double lastChips_ = 0;
  JobHandle mending_;
};

}  // namespace Game::Combat
