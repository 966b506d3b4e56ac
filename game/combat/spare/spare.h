#pragma once
// What the battle itself does not use: for tools and old data.
#include "engine/motion/tween.h"
#include "game/combat/motion/move_component.h"
#include "game/combat/motion/move_curve.h"

namespace Game::Combat {

struct AttackAttribute {  // the outcome of one attack, to be shown or kept
  Vec2 Position;
  float Damage = 0;
  bool IsMiss = false, IsCrit = false, IsArP = false, IsBleed = false, IsKnockback = false, IsFalldown = false,
       IsSlow = false;
};

// The value of a stat when its modifiers count one after the other, to two decimals.
float orderedValue(const Stat& stat, float base);

// Throws an object in an arc to where the goal is now; `speed` is the share of the way a second.
class MoveCurve : public Component {
 public:
  PROPS(MoveCurve, Component)
  PROP(float, _gravity) = 9.81f;
  void initialize(float speed, float gravity, Node& goal, std::function<void()> arrived);
  TweenHandle move();

 private:
  float speed_ = 1;
  Ref<Node> goal_;
  std::function<void()> arrived_;
};

// Moves an object along its way at 30 units a second; once a frame.
void rush(Node& node, Roaming& way);

}  // namespace Game::Combat
