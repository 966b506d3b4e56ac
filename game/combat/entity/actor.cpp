/*
 * Binds the components on a node into one fighting entity and passes the node's life cycle on to
 * them. created() sorts them into parts_, one for each kind, and the later calls go through that
 * table in the fixed order of frameOrder. Questions about stats, health and side are answered here
 * too, with a default where the part or the team is absent, so that callers need no tests of their
 * own.
 */
#include "game/combat/entity/actor.h"
#include "engine/globals/time.h"
#include "game/combat/behaviour/locks.h"
#include "game/combat/entity/render_component.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/vitals/health.h"

namespace Game::Combat {
REGISTER(Actor)

// Each frame the parts of an entity run in this order; stats and visibility have no frame of their own.
static constexpr Part frameOrder[] = {Part::Animation, Part::Move,     Part::State,       Part::Brain,
                                      Part::Skill,     Part::Damage,   Part::Health,      Part::Mana,
                                      Part::Status,    Part::Attacker, Part::TargetFinder};

void Actor::created() {
  if (!collider) collider = get<Collider>();
  node().eachInChildren<RenderComponent>([this](RenderComponent& r) {
    if (!render) r.init(*this);
  });
  // The outer loop goes by kind, so parts are initialised in the order of Part, not in that of the
  // components on the node. The first component of a kind wins; others of the same kind are never
  // initialised here.
  for (int kind = int(Part::Brain); kind < int(Part::Count); kind++)
    for (auto& c : node().components())
      if (auto* part = dynamic_cast<ActorComponent*>(c.get()); part && int(part->part()) == kind) {
        parts_[kind] = part;
        part->init(*this);
        break;
      }
}
void Actor::enabled() {
  static std::uint32_t lastSerial = 0;
  // The counter is shared by all actors, so a reused entity gets a new number each time it is
  // enabled. The number is set before the parts hear of it.
  serial = ++lastSerial;
  for (Part kind : frameOrder)
    if (auto* part = parts_[int(kind)]) part->onEnable();
}
void Actor::firstFrame() {
  for (Part kind : frameOrder)
    if (auto* part = parts_[int(kind)]) part->onStart();
}
void Actor::frame() {
  float seconds = dt();
  // A part with idle_ set misses only its frames; it still gets onEnable(), onStart() and
  // onDisable().
  for (Part kind : frameOrder)
    if (auto* part = parts_[int(kind)]; part && !part->idle_) part->onUpdate(seconds);
}
void Actor::disabled() {
  for (Part kind : frameOrder)
    if (auto* part = parts_[int(kind)]) part->onDisable();
}

void Actor::destroyed() { battlefield().leave(*this); }

void Actor::check(const Report& report) const {
  checkAnimations(node(), neededAnimations(), report);
  // A lookup by the base class yields one actor for the node, so an additional one finds another
  // than itself and reports it.
  if (node().get<Actor>() != this) report({}, "a second fighter on this object: derive its class from that of the base");
}

// ---- Its side.
Team& Actor::team() const { return team_ ? *team_ : noTeam(); }
int Actor::teamId() const { return team().id; }
std::uint32_t Actor::enemyLayers() const { return team().enemyLayers; }
std::uint32_t Actor::allyLayers() const { return team().allyLayers; }
Actor* Actor::wall() const { return team().wall; }
Actor* Actor::bow() const { return team().bow; }
void Actor::joinSide(Team& side, Element element) {
  team_ = &side;
  // None leaves the element that the entity already has.
  if (element != Element::None) actorElement = element;
}
void Actor::onActorSpawned() { signal<ActorSpawnedSignal>().dispatch(*this); }

// ---- Reading.
float Actor::stat(StatKey key) const { return stats ? stats->value(key) : 0; }
// Without a health part this gives 1 but the percentage gives 0, so such an entity passes a test
// for low percentage.
float Actor::currentHealth() const { return health ? health->current() : 1; }
float Actor::healthPercentage() const { return health ? health->percentage() : 0; }
bool Actor::isVisible() const { return render && render->isVisible(); }

void Actor::lock(bool on) {
  // The cast yields null both for an absent part and for one that is not Lockable, and either is
  // skipped.
  for (Part kind : {Part::Move, Part::State, Part::Brain, Part::Skill, Part::Status})
    if (auto* part = dynamic_cast<Lockable*>(parts_[int(kind)])) part->lock(on);
}
void Actor::setColliderVisible(bool on) {
  if (collider) collider->setOn(on);
}
std::string_view Actor::animationName(Anim what) const {
  // Indexed by the value of Anim, so the order must match that enum. StateComponent compares these
  // names with those of finished animations to decide on its next state.
  static constexpr std::string_view names[] = {"born", "idle", "move", "fall",   "idle_fall", "die",    "swap",
                                               "atk1", "atk2", "atk3", "skill1", "skill2",    "skill3", "stun"};
  return names[int(what)];
}

}  // namespace Game::Combat
