#pragma once
// Lasting effects that a hero brings into battle. Its strength is found once, from the player's levels, when the hero
// starts. Most add one stat to the bow, the wall or the heroes, and need only a line:
//   PASSIVE(Kana_Passive_1, BowPassive<1>)
// Others override Apply, which is only called when the passive has been learned, and listen in `start`.
#include "game/combat/damage/damage.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/vitals/health.h"
#include "game/heroes/hero.h"

namespace Game::Combat {

class BasePassive : public Component {
 public:
  PROPS(BasePassive, Component)
  PROP(ModifierData, modifierData);  // which stat it changes, and how; the value comes from the books

  void begin(Hero& hero);
  virtual bool isLearned() const = 0;
  int LevelSkill() const { return levelSkill_; }
  virtual int skillId() const = 0;  // its place in the hero's skills, or in the talents of its element

 protected:
  virtual int findLevel() = 0;  // and the value of the modifier
  virtual void start() { use(); }
  virtual void Apply() {}
  void use() {
    if (isLearned()) Apply();
  }
  Hero& hero() const { return *hero_; }
  bool hasBegun() const { return bool(hero_); }  // frames may come before, or when its hero could not start
  float value() const { return modifierData.modifier.value; }
  void addTo(Actor* target) {
    if (target && target->stats) target->stats->addModifier(modifierData, this);
  }
  void removeFrom(Actor* target) {
    if (target && target->stats) target->stats->removeFrom(this);
  }
  enum class Whom : std::uint8_t { Heroes, All };
  void addToTeam(Whom whom);  // in the next frame, when all of it have their numbers

 private:
  int levelSkill_ = -1;
  Ref<Hero> hero_;
};

class BasePassiveSkill : public BasePassive {  // of one hero
 public:
  PROPS(BasePassiveSkill, BasePassive)
  bool isLearned() const override { return LevelSkill() >= 0; }

 protected:
  int findLevel() override;
};
class BasePassiveElement : public BasePassive {  // of all heroes of an element
 public:
  PROPS(BasePassiveElement, BasePassive)
  bool isLearned() const override { return LevelSkill() > 0; }

 protected:
  int findLevel() override;
  virtual Element element() const = 0;
  bool isMine(const Actor& attacker) const { return &attacker == &hero() && attacker.actorElement == element(); }
};

#define PASSIVE(Class, ...)          \
  class Class : public __VA_ARGS__ { \
   public:                           \
    PROPS(Class, __VA_ARGS__)        \
  };                                 \
  REGISTER(Class)

// ---- The usual ones, by the hero's skill row.
template <int id> class NumberedPassive : public BasePassiveSkill {
 public:
  PROPS(NumberedPassive, BasePassiveSkill)
  int skillId() const override { return id; }
};
template <int id> class BowPassive : public NumberedPassive<id> {
 public:
  PROPS(BowPassive, NumberedPassive<id>)
 protected:
  void Apply() override { this->addTo(this->hero().bow()); }
};
template <int id> class WallPassive : public NumberedPassive<id> {
 public:
  PROPS(WallPassive, NumberedPassive<id>)
 protected:
  void Apply() override { this->addTo(this->hero().wall()); }
};
template <int id> class WallHealthPassive : public WallPassive<id> {  // and the wall is whole again
 public:
  PROPS(WallHealthPassive, WallPassive<id>)
 protected:
  void Apply() override {
    WallPassive<id>::Apply();
    Actor* wall = this->hero().wall();
    if (!wall || !wall->health || !wall->stats || !wall->stats->has(StatKey::HP)) return;
    wall->health->setMax(wall->stat(StatKey::HP));
    wall->health->setCurrent(wall->health->max());
  }
};
template <int id> class WallManaPassive : public WallPassive<id> {  // and the wall's mana is full
 public:
  PROPS(WallManaPassive, WallPassive<id>)
 protected:
  void Apply() override {
    WallPassive<id>::Apply();
    Actor* wall = this->hero().wall();
    if (!wall || !wall->mana || !wall->stats || !wall->stats->has(StatKey::MP)) return;
    wall->mana->setMax(wall->stat(StatKey::MP));
    wall->mana->setCurrent(wall->mana->max());
  }
};
template <int id> class HeroesPassive : public NumberedPassive<id> {  // all heroes on the wall
 public:
  PROPS(HeroesPassive, NumberedPassive<id>)
 protected:
  void Apply() override { this->addToTeam(BasePassive::Whom::Heroes); }
};
bool shoots(const Actor& actor);
template <int id> class GuardPassive : public NumberedPassive<id> {  // the wall, while monsters shoot at it
 public:
  PROPS(GuardPassive, NumberedPassive<id>)
 protected:
  void start() override {
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      bool isShot =
          hit.attacker.actorType == EActorType::Enemy && hit.defender.actorType == EActorType::Wall && shoots(hit.attacker);
      if (isShot) this->use();
      else if (std::exchange(isOn_, false)) this->removeFrom(this->hero().wall());
    });
  }
  void Apply() override {
    this->addTo(this->hero().wall());
    isOn_ = true;
  }

 private:
  bool isOn_ = false;
};

}  // namespace Game::Combat
