#pragma once
// Whom an entity fights. The finder looks again every 0.2 s; how it chooses is the work of a query on the same node. A
// chosen target is kept until it dies. Distances count along x only.
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class ActorList;
enum class Tag : std::uint8_t { Any, Wall, Player };

class ITargetQuery : public Component {
 public:
  PROPS(ITargetQuery, Component)
  Actor* choose(const Actor& self, const ActorList& candidates);  // the remembered one, else a new one
  void remember(Actor* target) { target_ = target; }
  void forget() { target_ = nullptr; }

 protected:
  virtual Actor* search(const Actor& self, const ActorList& candidates) const = 0;

 private:
  Ref<Actor> target_;
};
class ClosestTargetQuery : public ITargetQuery {
 public:
  PROPS(ClosestTargetQuery, ITargetQuery)
  PROP(bool, _usingTagFilter) = false;
  PROP(Tag, _tagFilter) = Tag::Any;

 protected:
  Actor* search(const Actor& self, const ActorList& candidates) const override;
};
class TagTargetQuery : public ITargetQuery {  // the last of that tag
 public:
  PROPS(TagTargetQuery, ITargetQuery)
  PROP(Tag, _tagFilter) = Tag::Any;

 protected:
  Actor* search(const Actor& self, const ActorList& candidates) const override;
};
class FocusSingleTargetQuery : public TagTargetQuery {
 public:
  PROPS(FocusSingleTargetQuery, TagTargetQuery)
};
class RadiusTargeteQuery : public ITargetQuery {  // the last that is visible
 public:
  PROPS(RadiusTargeteQuery, ITargetQuery)
 protected:
  Actor* search(const Actor& self, const ActorList& candidates) const override;
};
class RandomTargetQuery : public ITargetQuery {  // any that is visible
 public:
  PROPS(RandomTargetQuery, ITargetQuery)
 protected:
  Actor* search(const Actor& self, const ActorList& candidates) const override;
};
class SingleTargetQuery : public ITargetQuery {  // only whom it was given
 public:
  PROPS(SingleTargetQuery, ITargetQuery)
 protected:
  Actor* search(const Actor&, const ActorList&) const override { return nullptr; }
};

class TargetFinder : public ActorComponent {
 public:
  PROPS(TargetFinder, ActorComponent)
  Part part() const override { return Part::TargetFinder; }
  PROP(float, _scanEnemyInRangePeriod) = 0.2f;
  PROP(bool, _isUpdatingTargetEnemy) = false;

  Actor* current() const { return current_.get(); }
  Vec2 position;       // for those who walk to a point
  void update();       // looks now
  void forceUpdate();  // the query forgets its target; the next look chooses anew
  void reset() { current_ = nullptr; }
  void setTarget(Actor* target);  // the player's choice, an obstacle in the way

  void init(Actor& owner) override;
  void onEnable() override {
    current_ = nullptr;
    forceUpdate();
  }
  void onStart() override { update(); }
  void onUpdate(float seconds) override;

 private:
  ITargetQuery* query_ = nullptr;
  Ref<Actor> current_;
  float timer_ = 0;
};

}  // namespace Game::Combat
