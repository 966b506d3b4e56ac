#pragma once
// Tells whether an entity is in the view of the camera; it may sit on the part of it that is drawn. Decided from bounds once
// a frame, and when it is switched on, so that fresh objects know it before their first frame.
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class RenderComponent : public ActorComponent {
 public:
  PROPS(RenderComponent, ActorComponent)
  Part part() const override { return Part::Render; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    owner.render = this;
  }
  bool isVisible() const;
  std::function<void(bool)> onVisible;
  void lateFrame() override;
  void enabled() override {
    frame_ = 0;
    told_ = false;
  }

 private:
  mutable std::uint64_t frame_ = 0;
  mutable bool isVisible_ = false;
  bool told_ = false;
};

}  // namespace Game::Combat
