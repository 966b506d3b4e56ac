#pragma once
// The kinds of statuses. Control statuses lock movement or skills, set a state, and keep out those that would fight with
// them; stat statuses change one stat while they run; bleedings also hurt each second.
#include "engine/motion/tween.h"
#include "game/combat/stats/stat.h"
#include "game/combat/status/status.h"

namespace Game::Combat {

class PlacementAtCenter : public StatusPlacement {
 public:
  PROPS(PlacementAtCenter, StatusPlacement)
  void place(Node& status, Actor& actor) override;
};
class PlacementOnHead : public StatusPlacement {
 public:
  PROPS(PlacementOnHead, StatusPlacement)
  void place(Node& status, Actor& actor) override;
};
class PlacementIconCastle : public StatusPlacement {  // on the castle's icon of the battle's panel
 public:
  PROPS(PlacementIconCastle, StatusPlacement)
  void place(Node& status, Actor& actor) override;
};

#define STATUS(Class, Base) \
  PROPS(Class, Base)        \
  Status kind() const override { return Status::Class; }

// ---- Control.
class ControlStatus : public BaseStatus {
 public:
  PROPS(ControlStatus, BaseStatus)
 protected:
  bool endsWithDeath() const override { return true; }
  void keepOut(std::initializer_list<Status> kinds);  // ends those that run; immune until letIn
  void letIn(std::initializer_list<Status> kinds);
  void lockSkills(bool on);  // locking also interrupts
  void lockMovement(bool on);
  void toIdle();               // unless dead
  Vec2 towardsSource() const;  // horizontal share of the direction
};
class Stun : public ControlStatus {
 public:
  STATUS(Stun, ControlStatus)
 protected:
  void begin() override;
  void end() override;
  virtual Status rival() const { return Status::Freeze; }  // kept out, as knockbacks are
  virtual State pose() const;
};
class Freeze : public Stun {
 public:
  STATUS(Freeze, Stun)
 protected:
  Status rival() const override { return Status::Stun; }
};
class Falldown : public ControlStatus {
 public:
  STATUS(Falldown, ControlStatus)
 protected:
  void begin() override;
  void end() override;

 private:
  TweenHandle push_;
};
class Knockback : public ControlStatus {
 public:
  STATUS(Knockback, ControlStatus)
  PROP(float, _knockbackValue) = 0.8f;

 protected:
  void begin() override;
  void end() override;
  virtual Vec2 target() const;

 private:
  TweenHandle push_;
};
class Knockback2 : public Knockback {  // always to the right
 public:
  STATUS(Knockback2, Knockback)
 protected:
  Vec2 target() const override;
};
class Lock : public ControlStatus {
 public:
  STATUS(Lock, ControlStatus)
 protected:
  void begin() override;
  void end() override { toIdle(); }
};
class LockAttack : public ControlStatus {
 public:
  STATUS(LockAttack, ControlStatus)
 protected:
  void begin() override;
  void end() override;
};
class LockMovement : public BaseStatus {  // only counted, cleared and kept out
 public:
  STATUS(LockMovement, BaseStatus)
};
class Trance : public ControlStatus {
 public:
  STATUS(Trance, ControlStatus)
 protected:
  void begin() override;
  void end() override;
};

class ManaRegen : public BaseStatus {  // fills the wall's mana
 public:
  STATUS(ManaRegen, BaseStatus)
  PROP(float, _period) = 1;
  PROP(float, _amount) = 0;

 protected:
  void begin() override;
  void execute(float seconds) override;

 private:
  void fill();
  float timer_ = 0;
};

// ---- Stats.
class StatStatus : public BaseStatus {
 public:
  STATUS(StatStatus, BaseStatus)
  PROP(ModifierData, _modifierData);

 protected:
  void renew(const BaseStatus& model, const StatModifier* instead) override;
  void begin() override;
  void end() override;
};
class Slow : public StatStatus {
 public:
  STATUS(Slow, StatStatus)
};
class DebuffArmor : public StatStatus {
 public:
  STATUS(DebuffArmor, StatStatus)
};
class DecreaseDmgTaken : public StatStatus {
 public:
  STATUS(DecreaseDmgTaken, StatStatus)
};
class IncreaseDmgTaken : public StatStatus {
 public:
  STATUS(IncreaseDmgTaken, StatStatus)
};
class ReduceAtkSpeed : public StatStatus {
 public:
  STATUS(ReduceAtkSpeed, StatStatus)
};

class Bleeding : public StatStatus {  // the modifier's value is also the share of the source's damage that each hit takes
 public:
  STATUS(Bleeding, StatStatus)
  PROP(float, _period) = 1;
  DamageDealer damageDealer;

 protected:
  void begin() override;
  void execute(float seconds) override;

 private:
  void hurt();
  float timer_ = 0;
};
struct Growth {  // "0.2 PercentAdd"
  StatModifier modifier;
  static bool read(std::string_view text, Growth& out);
};
class Manas_Bleeding : public Bleeding {  // hurts more and more
 public:
  STATUS(Manas_Bleeding, Bleeding)
  PROP(Growth, _dpsModifier);
  PROP(float, _dpsPeriod) = 1;

 protected:
  void begin() override;
  void execute(float seconds) override;

 private:
  float growTimer_ = 0;
};
class BleedingBloodGem : public Bleeding {  // its change of a stat stays
 public:
  STATUS(BleedingBloodGem, Bleeding)
 protected:
  void end() override {}
};

}  // namespace Game::Combat
