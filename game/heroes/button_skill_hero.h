#pragma once
// The button of a hero's skill on the battle's panel. A tap casts skills that need no aim; others are dragged onto the
// field, and letting go over a button or near the start takes it back. The wall's mana pays.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {
namespace Combat {
class Actor;
class Hero;
}  // namespace Combat

class ButtonSkillHero : public TouchTarget {
 public:
  PROPS(ButtonSkillHero, TouchTarget)
  PROP(Ref<Node>, _shine);         // it can be cast
  PROP(Ref<Node>, _lock);          // the hero is held
  PROP(Ref<Node>, _baseCooldown);  // with the next two
  PROP(Ref<Image>, _imgFilled);
  PROP(Ref<Text>, _tmpCooldown);
  PROP(Ref<Node>, _castRing);  // spreads at a cast
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<NineSlice>, _uiEffect);  // bright or dim

  void OnInit(Combat::Actor& actor);  // a hero; it begins cooling down
  void SetCooldownComplete();         // within 0.15 s
  void Lock() { freeze(true); }
  void Unlock() { freeze(false); }
  bool isCooling() const { return isCooling_; }
  bool isReady() const;  // a press would be taken
  bool isOfUse() const;  // and there is somebody to strike
  Signal<> OnCooldownCompleted;

  void pressed(const TouchEvent& e) override;
  bool wantsDrag(Vec2) const override { return true; }
  void dragBegan(const TouchEvent& e) override { dragged(e); }
  void dragged(const TouchEvent& e) override;
  void released(const TouchEvent& e, bool inside) override;
  void frame() override;
  void disabled() override;

 private:
  float cooldown() const;
  float manaCost() const;
  bool canPay() const;
  bool isAiming() const;
  void pay();  // and cool down
  void freeze(bool on);
  void startCooldown(bool isCast);
  void showCooldown();
  void showPower();  // bright when the wall can pay
  void dim(bool on);

  Ref<Combat::Hero> hero_;
  int touch_ = 0;
  bool isCooling_ = false, isShining_ = false, isFrozen_ = false, isDrag_ = false;
  float timer_ = 0;
  int shown_ = -1;  // seconds
};

}  // namespace Game
