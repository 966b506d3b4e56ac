/*
 * Reads conditions from text and lets them steer an entity's state. Decision::read() turns a
 * sentence into a list of terms, and holds() evaluates them against an actor. Each update,
 * BrainComponent first runs the core transitions; unless one of them settles the frame or the
 * brain is locked, it goes on to the list of the current state. States change through change(),
 * which leaves an already active state alone.
 */
#include "game/combat/behaviour/brain.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/move_component.h"
#include <algorithm>

namespace Game::Combat {
REGISTER(Brain)
REGISTER(BrainComponent)

bool holds(Condition condition, int skill, Actor& a) {
  auto target = [&] { return a.targetFinder ? a.targetFinder->current() : nullptr; };
  switch (condition) {
    case Condition::AI_HasAvailableSkillById: return a.skill && a.skill->isReady(skill);
    case Condition::AI_HasSkill: return a.skill && a.skill->isAnyReady();
    case Condition::AI_HasTarget: return target() != nullptr;
    case Condition::AI_IdleState: return a.state->is(State::StateIdle);
    case Condition::AI_IsAnimationComplete: return !a.animation || a.animation->isComplete();
    case Condition::AI_IsCastSkillState: return a.state->has(State::StateCastSkill) && a.state->is(State::StateCastSkill);
    case Condition::AI_IsDead:
      // Asking has a side effect: the first query at zero health marks the actor as dead, and
      // later healing does not undo it here.
      if (!a.isDie && a.currentHealth() <= 0) a.isDie = true;
      return a.isDie;
    case Condition::AI_IsInRangeAttack: {
      Actor* t = target();
      // Measures the horizontal distance only, so a target high above still counts as in range.
      return t && a.stat(StatKey::ATK_RANGE) >= std::abs(t->pivot().x - a.position().x);
    }
    case Condition::AI_IsMoving: return a.move && a.move->isMoving();
    // Not the plain opposite of AI_HasSkill: an actor without a skill component fails both, and so
    // does one that is busy with no skill ready.
    case Condition::AI_IsNoSkillAvailable: return a.skill && !a.skill->isAnyReady() && !a.skill->isBusy();
    case Condition::AI_IsSkillCasting: return false;
    case Condition::AI_IsSkillExcuting: return a.skill && a.skill->isBusy();
    case Condition::AI_IsSkillLocked: return a.skill && a.skill->isLocked();
    case Condition::AI_IsTargetVisible: {
      Actor* t = target();
      return t && t->isVisible();
    }
    case Condition::AI_IsVisible: return a.isVisible();
  }
  return false;
}

// Conditions and joining words must alternate, which wantsTerm tracks. On failure out keeps its
// old value, since the result is built in a local first.
bool Decision::read(std::string_view text, Decision& out) {
  Decision made;
  Join join = Join::First;
  bool isNot = false, wantsTerm = true;
  for (auto word : words(text)) {
    if (word == "not" && wantsTerm) isNot = !isNot;
    else if ((word == "and" || word == "or") && !wantsTerm) {
      join = word == "and" ? Join::And : Join::Or;
      wantsTerm = true;
    } else {
      int skill = 0;
      if (auto open = word.find('('); open != word.npos) {
        // For "AI_HasAvailableSkillById(1)" the bracket is at 24 of 27 characters, so one
        // character, the "1", is read as the skill.
        if (word.back() != ')' || !readNumber(word.substr(open + 1, word.size() - open - 2), skill)) return false;
        word = word.substr(0, open);
      }
      auto condition = enumOf<Condition>(word);
      if (!condition || !wantsTerm) return false;
      made.terms_.push_back({*condition, join, isNot, skill});
      isNot = wantsTerm = false;
    }
  }
  // Rejects empty text and a sentence that ends in "and", "or" or "not".
  if (wantsTerm) return false;
  out = std::move(made);
  return true;
}
bool Decision::holds(Actor& actor) const {
  bool result = false;
  for (auto& term : terms_) {
    bool value = Combat::holds(term.condition, term.skill, actor) != term.isNot;
    // "A or B and C" means (A or B) and C: with A true and C false the result is false. Without
    // terms it stays false.
    result = term.join == Join::First ? value : term.join == Join::And ? result && value : result || value;
  }
  return result;
}

void BrainComponent::init(Actor& owner) {
  ActorComponent::init(owner);
  owner.brain = this;
  if (_brain) mind_ = &_brain.model();
}
void BrainComponent::check(const Report& report) const {
  auto* owner = get<Actor>();
  if (!owner || !_brain || owner->states().empty()) return;
  auto known = owner->states();
  for (State state : leadsTo())
    if (state != State::StateDefault && std::find(known.begin(), known.end(), state) == known.end())
      report("_brain", "it leads to " + std::string(wordOf(state)) + ", which this entity does not know");
}
std::vector<State> BrainComponent::leadsTo() const {
  std::vector<State> states;
  auto add = [&](const Transition& transition) {
    for (auto& state : {transition._trueState, transition._falseState})
      if (state) states.push_back(*state);
  };
  // Reads the template itself rather than mind_, so it also works before init().
  const Brain& mind = _brain.model();
  for (auto& transition : mind._coreTransitions) add(transition);
  for (auto& list : mind._localTransitions)
    for (auto& transition : list._transitions) add(transition);
  return states;
}
bool BrainComponent::change(const std::optional<State>& state) {
  if (!state) return false;
  if (!actor().state->is(*state)) actor().state->to(*state);
  // True even when the state was already active, so a core transition that keeps the entity where
  // it is still counts as decided.
  return true;
}
bool BrainComponent::runCore() {
  for (auto& transition : mind_->_coreTransitions) {
    if (transition._decision.holds(actor())) {
      if (change(transition._trueState)) return true;
    } else if (change(transition._falseState)) return false;
  }
  return false;
}
void BrainComponent::onUpdate(float) {
  if (!mind_ || !actor().state || runCore() || isLocked_) return;
  // Read after the core list, which may have changed the state. The list is then chosen once, so
  // changes made inside the loop do not switch to another.
  State now = actor().state->current();
  for (auto& list : mind_->_localTransitions) {
    if (list._state != now) continue;
    for (auto& transition : list._transitions)
      change(transition._decision.holds(actor()) ? transition._trueState : transition._falseState);
    return;
  }
}

}  // namespace Game::Combat
