#pragma once
// Walking, and being pushed. States ask for one step a frame; pushes are tweens that no lock stops. The speed is MOVE_SP.
#include "engine/motion/tween.h"
#include "game/combat/behaviour/locks.h"
#include "game/combat/entity/actor.h"

namespace Game::Combat {

inline bool isSamePoint(Vec2 a, Vec2 b) {
  Vec2 d = a - b;
  return dot(d, d) <= 1e-4f;
}

class MoveComponent : public ActorComponent, public Lockable {
 public:
  PROPS(MoveComponent, ActorComponent)
  Part part() const override { return Part::Move; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    owner.move = this;
  }

  void step(Vec2 direction);  // a longer direction is a faster step
  void stepTo(Vec2 point);    // never past it
  TweenHandle slide(Vec2 to, float seconds, std::function<void()> done = nullptr, Ease ease = Ease::Linear);
  void stop() { isMoving_ = false; }
  bool isMoving() const { return isMoving_; }  // from the first step on
  Vec2 direction() const { return direction_; }
  void lock(bool on) override { isLocked_ = on; }
  bool isLocked() const { return isLocked_; }
  std::function<void()> onTargetReached;

 private:
  bool isLocked_ = false, isMoving_ = false;
  Vec2 direction_;
};

// Choosing and walking a path over the field: the roaming of monsters (path finding implements it on the same node).
struct Roaming {
  virtual ~Roaming() = default;
  virtual void chooseWay(Actor& actor) = 0;     // from where it stands to somewhere else
  virtual std::optional<Vec2> nextPoint() = 0;  // none: it has arrived, or there is no way
  virtual void passPoint() = 0;
  virtual void forgetWay() = 0;
};

}  // namespace Game::Combat
