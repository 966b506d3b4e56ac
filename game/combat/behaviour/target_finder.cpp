/*
 * Picks an enemy for an actor and holds on to it. TargetFinder decides when to look and passes the
 * enemies of the actor's team to its query, which returns the target it remembers or searches for
 * a new one. Both keep a reference: the query's memory makes the choice last, while current_ is
 * what others read.
 */
#include "game/combat/behaviour/target_finder.h"
#include "engine/globals/random.h"
#include "game/combat/entity/team.h"

namespace Game::Combat {
REGISTER(ClosestTargetQuery)
REGISTER(TagTargetQuery)
REGISTER(FocusSingleTargetQuery)
REGISTER(RadiusTargeteQuery)
REGISTER(RandomTargetQuery)
REGISTER(SingleTargetQuery)
REGISTER(TargetFinder)

static bool hasTag(const Actor& actor, Tag tag) { return tag == Tag::Any || actor.body().tag == wordOf(tag); }

Actor* ITargetQuery::choose(const Actor& self, const ActorList& candidates) {
  if (!target_) target_ = search(self, candidates);
  return target_;
}
Actor* ClosestTargetQuery::search(const Actor& self, const ActorList& candidates) const {
  Actor* closest = nullptr;
  float best = 0, x = self.position().x;
  candidates.each([&](Actor& a) {
    if (!a.isThere() || (_usingTagFilter && !hasTag(a, _tagFilter))) return;
    float away = std::abs(a.pivot().x - x);
    // The first candidate is taken whatever its distance, and on a tie the earlier one stays.
    if (closest && away >= best) return;
    closest = &a;
    best = away;
  });
  return closest;
}
Actor* TagTargetQuery::search(const Actor&, const ActorList& candidates) const {
  Actor* last = nullptr;
  candidates.each([&](Actor& a) {
    if (!a.isDie && hasTag(a, _tagFilter)) last = &a;
  });
  return last;
}
Actor* RadiusTargeteQuery::search(const Actor&, const ActorList& candidates) const {
  Actor* last = nullptr;
  candidates.each([&](Actor& a) {
    if (a.isThere() && a.isVisible()) last = &a;
  });
  return last;
}
Actor* RandomTargetQuery::search(const Actor&, const ActorList& candidates) const {
  int many = 0;
  candidates.each([&](Actor& a) { many += a.isThere() && a.isVisible(); });
  int chosen = many > 0 ? random().range(0, many) : 0;
  // chosen counts down only on candidates that pass the tests before it, so a 2 skips two of them
  // and takes the third. The tests must match those of the count above.
  return candidates.first([&](Actor& a) { return a.isThere() && a.isVisible() && chosen-- == 0; });
}

void TargetFinder::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.targetFinder = this;
  query_ = get<ITargetQuery>();
}
void TargetFinder::update() {
  const ActorList& enemies = actor().team().enemies;
  // With no enemies the query is not asked, but it keeps its memory.
  current_ = query_ && enemies.size() > 0 ? query_->choose(actor(), enemies) : nullptr;
}
void TargetFinder::forceUpdate() {
  if (query_) query_->forget();
}
void TargetFinder::setTarget(Actor* target) {
  current_ = nullptr;
  if (!query_) return;
  // choose() in update() then returns this target without a search; a null one makes it search.
  query_->remember(target);
  update();
}
void TargetFinder::onUpdate(float seconds) {
  if (!_isUpdatingTargetEnemy || !actor().isAi || actor().isDie) return;
  if ((timer_ += seconds) >= _scanEnemyInRangePeriod) {
    timer_ = 0;
    update();
  }
  // Only the query forgets here. current_ still names the dead target until the next scan replaces
  // it.
  if (current_ && current_->isDie) forceUpdate();
}

}  // namespace Game::Combat
