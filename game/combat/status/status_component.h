#pragma once
// The statuses of one entity. Classes are compared exactly: immunity to Knockback does not cover Knockback2.
#include "game/combat/behaviour/locks.h"
#include "game/combat/status/status.h"

namespace Game::Combat {

class StatusComponent : public ActorComponent, public Lockable {
 public:
  PROPS(StatusComponent, ActorComponent)
  Part part() const override { return Part::Status; }
  PROP(std::vector<Status>, _immunes);

  // Null when it was refused: locked, immune (unless forced), or too many of them.
  // A stat status changes its stat by `instead`, when given: passives bring their own strength.
  BaseStatus* add(Actor* source, const PrefabOf<BaseStatus>& prefab, bool forced = false,
                  const StatModifier* instead = nullptr);
  void clear(bool forced);
  void clear(Status kind, bool forced);
  int count(Status kind) const;
  int count(Status kind, const Actor* source) const;
  void setImmune(Status kind, bool on);  // counted: granted twice, it lasts until it was withdrawn twice
  bool isImmune(Status kind) const { return immune_[int(kind)] > 0; }
  void lock(bool on) override { isLocked_ = on; }  // refuses new ones; the running ones stand still
  bool isLocked() const { return isLocked_; }
  Signal<Actor&, Actor*, BaseStatus&> onStatusAdded;  // before it begins

  void init(Actor& owner) override;
  void onUpdate(float seconds) override;
  void onDisable() override { clear(true); }

 private:
  std::vector<Ref<BaseStatus>> all_;  // oldest first
  std::array<std::int8_t, std::size_t(Status::Count)> immune_{};
  bool isLocked_ = false;
};

}  // namespace Game::Combat
