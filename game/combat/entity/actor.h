#pragma once
// The one battle entity. Heroes, monsters, obstacles and the castle's bow and wall are Actors; what they can do sits in the
// components on the same node, which the Actor finds when it is created and then calls each frame in one fixed order.
//
// Placing an entity: take or make it, then battlefield().enter(actor, side, element).
// Death: the killing hit sets isDie; the dead state calls onActorDied, and after the death animation onDespawn, where the
// entity leaves the field: battlefield().leave(*this).
#include "engine/figures/figure.h"
#include "engine/globals/signal.h"
#include "engine/physics/physics.h"
#include "game/combat/element.h"
#include "game/combat/stats/stat.h"

namespace Game::Combat {

class Actor;
struct Team;
class StatComponent;
class SpineAnimationComponent;
class MoveComponent;
class StateComponent;
class BrainComponent;
class SkillComponent;
class DamageCalculator;
class BaseHealth;
class ManaComponent;
class StatusComponent;
class IAttacker;
class TargetFinder;
class RenderComponent;

enum class EActorType : std::int32_t { Bow, Wall, Hero, Enemy, Elite, Boss, Obstacle };

// Told when an entity enters the field (obstacles stay silent), before it stands in any list of a side.
struct ActorSpawnedSignal : Signal<Actor&> {};
// Told when a monster goes back to its pool after its death.
struct ActorDiedSignal : Signal<Actor&> {};

// What a part is to its entity. An entity has one of each, the first on its node. They are initialised in this order.
enum class Part : std::uint8_t {
  Render,
  Brain,
  Stat,
  Animation,
  Move,
  State,
  Skill,
  Damage,
  Health,
  Mana,
  Status,
  Attacker,
  TargetFinder,
  Count
};

// A part of an entity. `init` runs once, when the entity is created; the others follow the entity's own hooks.
class ActorComponent : public Component {
 public:
  PROPS(ActorComponent, Component)
  virtual Part part() const = 0;
  // overrides also put themselves into the entity's field
  virtual void init(Actor& owner) { actor_ = Ref<Actor>::lasting(&owner); }
  virtual void onEnable() {}
  virtual void onStart() {}
  virtual void onUpdate(float /*seconds*/) { idle_ = true; }  // a part that leaves this out is asked once
  virtual void onDisable() {}
  Actor& actor() const {
    if (!actor_) fail("\"" + node().name + "\" has no entity");
    return *actor_;
  }
  bool hasActor() const { return bool(actor_); }  // a shot may outlive its shooter

 private:
  friend class Actor;
  Ref<Actor> actor_;
  bool idle_ = false;
};

enum class State : std::uint8_t;  // state_component.h
enum class Anim : std::uint8_t {
  Born,
  Idle,
  Move,
  Fall,
  IdleFall,
  Die,
  Swap,
  Atk1,
  Atk2,
  Atk3,
  Skill1,
  Skill2,
  Skill3,
  Stun
};

class Actor : public Component, public HasExtent {
 public:
  PROPS(Actor, Component)
  PROP(EActorType, actorType) = EActorType::Enemy;
  PROP(Element, actorElement) = Element::None;
  PROP(int, line) = 0;      // the lane it stands in
  PROP(bool, isAi) = true;  // its target finder looks around by itself
  PROP(float, width) = 0.6f;
  PROP(float, height) = 1;

  bool isDie = false;
  std::uint32_t serial = 0;  // of this life: a pooled entity gets a new one at each spawn

  // ---- Its parts; null when the template has none.
  RenderComponent* render = nullptr;
  StatComponent* stats = nullptr;
  SpineAnimationComponent* animation = nullptr;
  MoveComponent* move = nullptr;
  StateComponent* state = nullptr;
  BrainComponent* brain = nullptr;
  SkillComponent* skill = nullptr;
  DamageCalculator* damage = nullptr;
  BaseHealth* health = nullptr;
  ManaComponent* mana = nullptr;
  StatusComponent* status = nullptr;
  IAttacker* attacker = nullptr;
  TargetFinder* targetFinder = nullptr;
  Collider* collider = nullptr;

  // ---- Its side.
  Team& team() const;  // the empty side before it joined one
  int teamId() const;
  std::uint32_t enemyLayers() const;
  std::uint32_t allyLayers() const;
  Actor* wall() const;  // of its own side, or null
  Actor* bow() const;
  void joinSide(Team& side, Element element = Element::None);  // None keeps its element
  virtual void onActorSpawned();
  virtual void onActorDied() {}
  virtual void onDespawn() {}

  // ---- What its animations tell, and its skills. This is where a kind of entity does its work.
  virtual void onAnimationStart(const Figure::Entry&) {}
  virtual void onAnimationEvent(const Figure::Entry&, const std::string& /*event*/) {}
  virtual void onAnimationComplete(const Figure::Entry&) {}
  virtual void onBeginCasting(int /*skill*/) {}

  // ---- What its class needs, checked when its template is loaded, and the states that it knows.
  // "idle atk1+ skill+1,2": animations; with any event, with events of these names.
  virtual std::string neededAnimations() const { return {}; }
  virtual std::vector<State> states() const { return {}; }
  void check(const Report& report) const override;

  // ---- Places, in world units.
  Vec2 position() const { return node().worldPosition(); }
  virtual Node& body() const { return node(); }  // the wall answers its barrier
  Vec2 pivot() const { return body().worldPosition(); }
  Vec2 centerPoint() const { return position() + Vec2{0, height / 2}; }
  Vec2 headPoint() const { return position() + Vec2{0, height}; }
  Vec2 extent() const override { return {width, height}; }

  // ---- Reading what may be missing.
  float stat(StatKey key) const;   // 0 without stats, too
  float currentHealth() const;     // 1 without health: such an entity cannot die
  float healthPercentage() const;  // 0 without health
  bool isVisible() const;          // in the view of the camera
  bool isThere() const { return isEnabled() && !isDie; }

  void lock(bool on);  // movement, states, brain, skills and statuses
  void setColliderVisible(bool on);
  Element defeatElemental() const { return defeatedBy(actorElement); }
  virtual std::string_view animationName(Anim what) const;  // states and skills play only by these

  // ---- Hooks; overrides call these first.
  void created() override;
  void enabled() override;
  void firstFrame() override;
  void frame() override;
  void disabled() override;
  void destroyed() override;

 private:
  ActorComponent* parts_[int(Part::Count)] = {};
  Team* team_ = nullptr;
};

}  // namespace Game::Combat
