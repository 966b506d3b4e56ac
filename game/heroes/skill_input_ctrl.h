#pragma once
// The player's finger while it aims with a hero's skill. There is one aim at a time, it belongs to one hero, and it ends
// exactly once: with a cast, or without one when anything comes between. Meanwhile the game runs at a quarter of its speed.
// Points are pixels of the screen; heroes and listeners get places in the world.
#include "engine/globals/signal.h"
#include "game/heroes/hero.h"

namespace Game {

class SkillInputCtrl : public Component {
 public:
  PROPS(SkillInputCtrl, Component)
  PROP(Ref<Node>, aoeTarget);  // marks the place on the field
  PROP(Maybe<Ref<Node>>, lineTarget);

  static SkillInputCtrl* Instance();  // of the running battle, or null

  bool OnTouchDown(Combat::Hero& hero, Vec2 point);  // false: the hero cannot cast, or the player aims already
  void OnTouching(Vec2 point);
  void OnTouchUpSuccess(Vec2 point);
  void OnTouchUpFailure(Vec2 point = {});
  void cast(Combat::Hero& hero, Vec2 point);  // also beside the aim of another one
  bool isAiming(const Combat::Hero& hero) const { return hero_ == &hero; }
  Combat::Hero* whoAims() const { return hero_.get(); }
  static bool wouldHit(const Combat::Hero& hero, Vec2 at);  // does any monster stand in the skill's reach?

  // Told after the hero itself.
  Signal<Combat::Hero&, Vec2> OnBeginCasting, OnCasting, OnCastSuccess, OnCastFailure;

  void created() override;
  void frame() override;
  void disabled() override;

 private:
  Node* marker() const;
  void mark(Vec2 at);  // pale where nobody would be hit
  Combat::Hero* finish();
  Ref<Combat::Hero> hero_;
  bool isAiming_ = false;
};

}  // namespace Game
