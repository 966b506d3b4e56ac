#pragma once
// What makes an entity change its state. A brain is data (data/templates/brains): conditions, and the states that they lead
// to. The core list runs first, also while the entity is locked; a condition that holds there ends the frame's decisions.
// Then all transitions of the current state's list run, and the last one that holds wins.
#include "engine/templates/template.h"
#include "game/combat/behaviour/state_component.h"

namespace Game::Combat {

enum class Condition : std::uint8_t {
  AI_HasAvailableSkillById,
  AI_HasSkill,
  AI_HasTarget,
  AI_IdleState,
  AI_IsAnimationComplete,
  AI_IsCastSkillState,
  AI_IsDead,
  AI_IsInRangeAttack,
  AI_IsMoving,
  AI_IsNoSkillAvailable,
  AI_IsSkillCasting,
  AI_IsSkillExcuting,
  AI_IsSkillLocked,
  AI_IsTargetVisible,
  AI_IsVisible,
};
bool holds(Condition condition, int skill, Actor& actor);

// "AI_IsInRangeAttack and not AI_HasAvailableSkillById(1)": strictly from left to right, all of them asked.
class Decision {
 public:
  static bool read(std::string_view text, Decision& out);
  bool holds(Actor& actor) const;

 private:
  enum class Join : std::uint8_t { First, And, Or };
  struct Term {
    Condition condition;
    Join join;
    bool isNot;
    int skill;
  };
  std::vector<Term> terms_;
};

struct Transition {
  Decision _decision;
  std::optional<State> _trueState, _falseState;
};
struct TransitionByState {
  State _state = State::StateIdle;
  std::vector<Transition> _transitions;
};
class Brain : public Component {
 public:
  PROPS(Brain, Component)
  PROP(std::vector<Transition>, _coreTransitions);
  PROP(std::vector<TransitionByState>, _localTransitions);
};

class BrainComponent : public ActorComponent, public Lockable {
 public:
  PROPS(BrainComponent, ActorComponent)
  Part part() const override { return Part::Brain; }
  PROP(PrefabOf<Brain>, _brain);
  void init(Actor& owner) override;
  void onUpdate(float seconds) override;
  void check(const Report& report) const override;
  std::vector<State> leadsTo() const;  // of its template, which must be there
  void lock(bool on) override { isLocked_ = on; }
  bool isLocked() const { return isLocked_; }

 private:
  bool change(const std::optional<State>& state);
  bool runCore();
  const Brain* mind_ = nullptr;
  bool isLocked_ = false;
};

}  // namespace Game::Combat
