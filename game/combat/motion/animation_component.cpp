/*
 * Joins a Figure or an Effect to the actor that owns it: calls go down to the figure, and its
 * starts, events and completions come back up as actor hooks, state calls and signals. init() must
 * run first, since it finds the figure and hooks the handlers. With an Effect figure_ stays null,
 * so playing, turning and flashing do nothing. checkAnimations stands apart and compares a list of
 * needed names with what a node has.
 */
#include "game/combat/motion/animation_component.h"
#include "engine/figures/effect.h"
#include "engine/figures/figure_data.h"
#include "engine/globals/time.h"
#include "engine/tree/schedule.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/stats/stat_component.h"

namespace Game::Combat {
REGISTER(SpineAnimationComponent)

void SpineAnimationComponent::init(Actor& owner) {
  ActorComponent::init(owner);
  // Only an animation in the owner's own branch of the tree becomes the owner's, and the first one
  // keeps the place. A projectile's lies elsewhere and just remembers who shot it.
  bool isOwn = owner.node().isInside(node()) || node().isInside(owner.node());
  if (isOwn && !owner.animation) owner.animation = this;
  // The handlers below are added once. They ask for actor() when they are called, so after a
  // second init() they report to the new owner.
  if (std::exchange(isSetUp_, true)) return;  // a projectile is used again by another shooter
  drawnRight_ = facesRight_ = owner.actorType == EActorType::Hero || owner.actorType == EActorType::Bow;
  figure_ = dynamic_cast<Figure*>(skeletonAnim.get());
  auto isMine = [this] { return actor().animation == this; };
  if (figure_) {
    figure_->onStart.add(this, [=, this](Figure&, const Figure::Entry& entry) {
      if (hasActor() && isMine()) actor().onAnimationStart(entry);
    });
    figure_->onEvent.add(this, [=, this](Figure&, const Figure::Entry& entry, const std::string& event) {
      if (!hasActor()) return;
      // For a projectile the shooter's hooks and state are passed over, else its animation would
      // drive the shooter. The signal below goes out either way.
      if (isMine()) {
        actor().onAnimationEvent(entry, event);
        if (actor().state) actor().state->animationEvent(entry);
      }
      onEvent.dispatch(actor(), entry, event);
    });
    figure_->onComplete.add(this, [=, this](Figure&, const Figure::Entry& entry) {
      if (!hasActor()) return;
      if (isMine()) {
        actor().onAnimationComplete(entry);
        if (actor().state) actor().state->animationComplete(entry);
      }
      onComplete.dispatch(actor(), entry);
    });
  } else if (auto* effect = dynamic_cast<Effect*>(skeletonAnim.get())) {  // one animation, named as the effect
    // An Effect has no entries, so one is made up with the effect's name, and listeners need not
    // tell the two kinds apart.
    effect->onEvent.add(this, [this, effect](Effect&, const std::string& event) {
      if (!hasActor()) return;
      Figure::Entry entry;
      entry.name = effect->effect;
      onEvent.dispatch(actor(), entry, event);
    });
    effect->onComplete.add(this, [this, effect](Effect&) {
      if (!hasActor()) return;
      Figure::Entry entry;
      entry.name = effect->effect;
      entry.hasCompleted = true;
      onComplete.dispatch(actor(), entry);
    });
  }
}
void SpineAnimationComponent::play(std::string_view name, bool loops) {
  if (figure_ && !figure_->isPlaying(name)) restart(name, loops);
}
void SpineAnimationComponent::restart(std::string_view name, bool loops) {
  if (!figure_) return;
  // The stat is read at each restart only: a change in the middle of an animation counts from the
  // next one, and a speed from setTimeScale lasts until then.
  if (actor().stats && actor().stats->has(StatKey::ANIM_SP)) figure_->speed = actor().stat(StatKey::ANIM_SP);
  figure_->restart(name, loops);
}
void SpineAnimationComponent::die() {
  auto name = actor().animationName(Anim::Die);
  auto* last = figure_ ? figure_->current() : nullptr;
  // Asked before restart() replaces the current entry. A fall of 1 second counts as lying once
  // more than 0.5 seconds have been played.
  bool lies = last && (isPlaying(actor().animationName(Anim::IdleFall)) ||
                       (isPlaying(actor().animationName(Anim::Fall)) && last->time > last->length / 2));
  restart(name, false);
  // A death of 2 seconds is moved on by 1.2.
  if (lies) figure_->advance(0.6f * figure_->length(name));  // by then all lie
}
bool SpineAnimationComponent::isPlaying(std::string_view name) const { return figure_ && figure_->isPlaying(name); }
bool SpineAnimationComponent::isComplete() const { return !figure_ || figure_->isComplete(); }
void SpineAnimationComponent::setTimeScale(float speed) {
  if (figure_) figure_->speed = speed;
}
void SpineAnimationComponent::flash() {
  // After a flash at 10.0 a blow at 10.1 is ignored, and one at 10.3 flashes again.
  if (!figure_ || clock().now < calmUntil_) return;
  calmUntil_ = clock().now + 0.2;  // under many blows it would glare
  figure_->white = actor().height > 2 ? 0.3f : 0.6f;
  after(0.06f, [this] { figure_->white = 0; }, this);
}
void SpineAnimationComponent::face(bool right) {
  facesRight_ = right;
  // A monster is drawn facing left, so it is mirrored when it faces right; a hero is the other way
  // round.
  if (figure_) figure_->flip = facesRight_ != drawnRight_;
}
void SpineAnimationComponent::onDisable() {
  if (!figure_) return;
  figure_->clear();
  figure_->white = 0;  // a keg may burst in the moment of a blow
}

void checkAnimations(const Node& node, std::string_view needed, const Component::Report& report) {
  auto* figure = node.getInChildren<Figure>();
  auto* effect = figure ? nullptr : node.getInChildren<Effect>();
  if (figure ? !FigureData::exists(figure->figure) : !effect || effect->effect.empty()) return;  // what others build upon
  const std::string& name = figure ? figure->figure : effect->effect;
  for (auto need : words(needed)) {
    // "skill+1,2" becomes the animation "skill" with the events "1" and "2". Without a plus only
    // the animation is looked for.
    auto parts = split(need, '+');
    if (figure && !figure->hasAnimation(parts[0])) {
      report({}, name + " has no animation \"" + std::string(parts[0]) + "\"");
      continue;
    }
    if (parts.size() < 2) continue;
    for (auto event : split(parts[1], ',')) {
      bool isThere = figure ? figure->hasEvent(parts[0], event) : false;
      // An event of an effect is the part after the last colon of a word. An empty name is content
      // with any event at all.
      if (effect)
        for (auto moment : words(effect->events)) isThere |= event.empty() || split(moment, ':').back() == event;
      if (!isThere) report({}, name + ": \"" + std::string(parts[0]) + "\" has no event " + std::string(event));
    }
  }
}

}  // namespace Game::Combat
