#pragma once
// The animation of an entity or a projectile: one track whose speed follows the stat ANIM_SP. What the figure tells goes to
// the entity, then to its state, then to whoever listens here.
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class SpineAnimationComponent : public ActorComponent {
 public:
  PROPS(SpineAnimationComponent, ActorComponent)
  Part part() const override { return Part::Animation; }
  PROP(Ref<Animated>, skeletonAnim);  // a Figure, or an Effect that counts as one with a single animation

  void play(std::string_view name, bool loops);  // goes on when it plays already
  void restart(std::string_view name, bool loops);
  void play(Anim what, bool loops) { play(actor().animationName(what), loops); }
  void restart(Anim what, bool loops) { restart(actor().animationName(what), loops); }
  void die();  // whoever has fallen does not stand up first
  bool isPlaying(std::string_view name) const;
  bool isComplete() const;  // true without an animation, too
  void setTimeScale(float speed);
  Figure* figure() const { return figure_; }
  void flash();  // white for a moment: it was hit

  // Entities are never turned or mirrored themselves. Figures are drawn facing right by heroes and left by monsters.
  bool facesRight() const { return facesRight_; }
  void face(bool right);
  void faceTowards(float worldX) { face(worldX > actor().position().x); }

  Signal<Actor&, const Figure::Entry&> onComplete;
  Signal<Actor&, const Figure::Entry&, const std::string&> onEvent;

  void init(Actor& owner) override;
  void onDisable() override;

 private:
  Figure* figure_ = nullptr;
  bool facesRight_ = false, drawnRight_ = false, isSetUp_ = false;
  double calmUntil_ = 0;
};

// Tells what the figure or effect on the object, or below it, lacks of "idle atk1+ skill+1,2" (Actor::neededAnimations);
// "*" is the one animation of an effect.
void checkAnimations(const Node& node, std::string_view needed, const Component::Report& report);

}  // namespace Game::Combat
