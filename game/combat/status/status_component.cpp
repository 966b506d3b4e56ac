/*
 * Lets timed statuses into an entity, runs them each frame and ends them. A new one is taken
 * inactive from the pool, refreshed from its template, listed, announced and then started. Ending
 * runs through stop(), whoever asks for it, and gives the node back. A stopped status stays in the
 * list until onUpdate() has finished its walk, which is why the counts ask whether it still runs.
 */
#include "game/combat/status/status_component.h"
#include "engine/globals/random.h"
#include "engine/templates/pool.h"
#include "engine/ui/ui.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/status/statuses.h"

namespace Game::Combat {
REGISTER(StatusComponent)
REGISTER(StatusDamageEffect)
REGISTER(PlacementAtCenter)
REGISTER(PlacementOnHead)
REGISTER(PlacementIconCastle)

// ---- One status.
void BaseStatus::start(Actor& actor, Actor* source) {
  actor_ = actor;
  source_ = source;
  left_ = duration;
  isRunning_ = true;
  if (auto* placement = get<StatusPlacement>()) placement->place(node(), actor);
  begin();
}
void BaseStatus::update(float seconds) {
  if (!isRunning_) return;
  if (endsWithDeath() && actor().isDie) return stop();
  execute(seconds);
  // execute() may have stopped it already. A duration of 1 with frames of 0.4 leaves 0.6, 0.2 and
  // then -0.2, so it ends in the third frame.
  if (isRunning_ && _expirable && (left_ -= seconds) <= 0) stop();
}
void BaseStatus::stop() {
  // Cleared before end() runs, so a stop() that comes from within end() returns here and the node
  // is released once.
  if (!std::exchange(isRunning_, false)) return;
  Ref<BaseStatus> self = this;
  contained(node().name, [this] {
    if (actor_) end();
  });
  // Asked again, because end() may have taken the status itself away.
  if (self) release(node());
}

void PlacementAtCenter::place(Node& status, Actor& actor) { status.position += _offset + Vec2{0, actor.height / 2}; }
void PlacementOnHead::place(Node& status, Actor& actor) { status.position += _offset + Vec2{0, actor.height}; }
void PlacementIconCastle::place(Node& status, Actor&) {
  Node* icon = battlefield().castleIcon;
  if (!icon) return;
  status.setParent(*icon);
  status.scale = {1, 1};
  status.position = _offset;
  if (icon->box()) status.position += Vec2{icon->box()->size.x, -icon->box()->size.y} * (0.5f / Node::unit);  // its middle
}

void StatusDamageEffect::apply(Actor& attacker, Actor& defender) {
  if (defender.status && _statusPrefab && random().value() <= _chance)
    defender.status->add(&attacker, _statusPrefab, _forced);
}

// ---- Those of an entity.
void StatusComponent::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.status = this;
  // Counted like granted ones: a status that withdraws its own immunity later leaves these in
  // force.
  for (Status kind : _immunes) setImmune(kind, true);
}
void StatusComponent::setImmune(Status kind, bool on) {
  auto& times = immune_[int(kind)];
  if (on) ++times;
  else if (times > 0) --times;
}
BaseStatus* StatusComponent::add(Actor* source, const PrefabOf<BaseStatus>& prefab, bool forced,
                                 const StatModifier* instead) {
  if (isLocked_) return nullptr;
  if (!prefab) {
    logError("Status Prefab is null " + (source ? source->node().name : std::string()));
    return nullptr;
  }
  const BaseStatus& model = prefab.model();
  Status kind = model.kind();
  if (!forced && isImmune(kind)) return nullptr;
  // Unforced, so a permanent one of the same class stays and the new one runs beside it. Without
  // _override, a _maxStack of 2 refuses the third from the same source, and the default 0 refuses
  // the first.
  if (model._override) clear(kind, false);
  else if (count(kind, source) >= model._maxStack) return nullptr;
  auto& status = takeInactive(prefab, &actor().body()).need<BaseStatus>();
  status.node().position = {};
  status.node().sortsByY = false;  // its picture lies before the figure, however high it is placed
  // A pooled status may carry values from its last use, so it is renewed before it becomes active.
  status.renew(model, instead);
  status.node().setActive(true);
  // Listed before start(), so whatever begin() clears by class can include this very status.
  all_.push_back(status);
  onStatusAdded.dispatch(actor(), source, status);
  status.start(actor(), source);
  return &status;
}
// Statuses may end others, and be added, while the list is walked: by place, from the youngest, and tidied later.
void StatusComponent::clear(bool forced) {
  for (std::size_t i = all_.size(); i-- > 0;)
    if (i < all_.size() && all_[i] && (forced || !all_[i]->_permanent)) all_[i]->stop();
}
void StatusComponent::clear(Status kind, bool forced) {
  for (std::size_t i = all_.size(); i-- > 0;)
    if (i < all_.size() && all_[i] && all_[i]->kind() == kind && (forced || !all_[i]->_permanent)) all_[i]->stop();
}
int StatusComponent::count(Status kind) const {
  int many = 0;
  for (auto& s : all_) many += s && s->isRunning() && s->kind() == kind;
  return many;
}
int StatusComponent::count(Status kind, const Actor* source) const {
  int many = 0;
  for (auto& s : all_) many += s && s->isRunning() && s->kind() == kind && s->source() == source;
  return many;
}
void StatusComponent::onUpdate(float seconds) {
  if (isLocked_ || all_.empty()) return;
  // One added during the walk lands behind the index and gets its first update in the next frame.
  for (std::size_t i = all_.size(); i-- > 0;)
    if (i < all_.size() && all_[i]) all_[i]->update(seconds);
  std::erase_if(all_, [](const Ref<BaseStatus>& s) { return !s || !s->isRunning(); });
}

}  // namespace Game::Combat
