#pragma once
// Everything that an entity does on a cooldown: skill 0 is its normal attack, 1 to 3 are special ones. A cast: the state
// calls cast(n) -> the entity's onBeginCasting plays an animation -> its event does the work -> its completion calls
// endCasting(n), which starts the cooldown. An interrupted skill is ready again at once.
#include "game/combat/behaviour/locks.h"
#include "game/combat/entity/actor.h"

namespace Game::Combat {

class SkillComponent : public ActorComponent, public Lockable {
 public:
  PROPS(SkillComponent, ActorComponent)
  Part part() const override { return Part::Skill; }
  void init(Actor& owner) override {
    ActorComponent::init(owner);
    owner.skill = this;
  }

  // A cooldown of 0: 1 / ATK_SP for heroes, CD_SKILL for all others, read anew each frame. The first cast waits for it, too.
  void add(int id, float cooldown = 0);  // one that is there already stays
  bool has(int id) const { return find(id) != nullptr; }
  bool cast(int id);  // false: not ready, or another one runs
  void endCasting(int id);
  void interruptCurrent();
  void interruptAll();  // also forgets which ones were ready
  void startCooldown(int id);
  bool isReady(int id) const;  // can be cast now, and was seen ready since the last interruption
  bool isAnyReady() const;
  bool isBusy() const;  // some skill runs
  bool isExecuting(int id) const {
    auto* s = find(id);
    return s && s->isExecuting;
  }
  void lock(bool on) override { isLocked_ = on; }  // cooldowns go on
  bool isLocked() const { return isLocked_; }
  float cooldown(int id) const;  // in seconds
  void setCooldown(int id, float seconds);
  Signal<int, Actor&> onEndCasting;

  void onEnable() override;
  void onUpdate(float seconds) override;

 private:
  struct Skill {
    int id;
    float cooldown, timer = 0;
    bool isCooling = true, isExecuting = false, isReady = false;
    bool canCast() const { return !isCooling && !isExecuting; }
    void stop() {
      timer = 0;
      isCooling = isExecuting = false;
    }
    void cool() {
      timer = 0;
      isCooling = true;
      isExecuting = false;
    }
  };
  const Skill* find(int id) const;
  Skill* find(int id) { return const_cast<Skill*>(std::as_const(*this).find(id)); }
  float seconds(const Skill& skill) const;
  std::vector<Skill> skills_;
  int current_ = -1;
  bool isLocked_ = false;
};

}  // namespace Game::Combat
