// Heroes whose skill reaches everybody at once, without an aim: Oro, Katti, Buro, Helena, Ahelaza.
#include "engine/figures/effect.h"
#include "engine/globals/time.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/status/status_component.h"
#include "game/core/random_utils.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"
#include "game/heroes/skill_input_ctrl.h"

namespace Game::Combat {

// ---- Oro and Katti strike all that is in view.
class SkillActiveOro : public FieldStrike {
 public:
  PROPS(SkillActiveOro, FieldStrike)
};
REGISTER(SkillActiveOro)

class Hero_Oro : public Hero {
 public:
  PROPS(Hero_Oro, Hero)
  PROP(std::vector<PrefabOf<SkillActiveOro>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.sound = "Oro", .isGreat = true}; }
  // Runs once for each event of the cast animation, so an animation with two events places two
  // strikes. Without a wall there is no place to put one.
  void strike(const std::string&) override {
    if (wall()) place(ofTier(skillActivePrefabs), wall()->position());
  }
};
REGISTER(Hero_Oro)
PASSIVE(Oro_Passive_1, WallManaPassive<1>)
PASSIVE(Oro_Passive_2, BowPassive<2>)

class Hero_Katti : public Hero {
 public:
  PROPS(Hero_Katti, Hero)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.sound = "Katti"}; }
  // The strike starts from the wall's position, not from the hero's, so where Katti stands makes
  // no difference to it.
  void strike(const std::string&) override {
    if (wall()) place(ofTier(skillActivePrefabs), wall()->position());
  }
};
REGISTER(Hero_Katti)
PASSIVE(Katti_Passive_1, WallPassive<1>)
PASSIVE(Katti_Passive_2, HeroesPassive<2>)

// ---- Buro frightens all monsters in view.
class Hero_Buro : public Hero {
 public:
  PROPS(Hero_Buro, Hero)
  PROP(std::vector<PrefabOf<BaseStatus>>, _statusPrefabs);

 protected:
  Course course() const override { return {.sound = "Buro"}; }
  void strike(const std::string&) override {
    // The hero is passed as the source of the status. Monsters that carry no status component are
    // left out.
    eachEnemyInView(*this, [this](Actor& monster) {
      if (monster.status) monster.status->add(this, ofTier(_statusPrefabs));
    });
  }
};
REGISTER(Hero_Buro)

PASSIVE(Buro_Passive_1, WallPassive<1>)
class Buro_Passive_2 : public NumberedPassive<2> {  // heals the wall when it is about to fall
 public:
  PROPS(Buro_Passive_2, NumberedPassive<2>)
  PROP(float, pause) = 15;  // seconds until it can do so again: else the wall could not fall at all
  void frame() override {
    // hasBegun must be asked first: frames may come before begin, and hero() follows a reference
    // that is still empty then.
    Actor* wall = hasBegun() && isLearned() ? hero().wall() : nullptr;
    // The countdown stands first in the condition so that it runs in every frame, whatever the
    // wall's health. left_ starts at 0, so the first rescue needs no wait. A wall of 1000 is
    // healed at 100 or less, by 300 if the value is 0.3.
    if ((left_ -= dt()) > 0 || !wall || wall->isDie || !wall->health || wall->healthPercentage() > 0.1f) return;
    left_ = pause;
    wall->health->heal(wall->health->max() * value());
  }

 private:
  float left_ = 0;
};
REGISTER(Buro_Passive_2)

// ---- Helena wards the wall.
class Hero_Helena : public Hero {
 public:
  PROPS(Hero_Helena, Hero)
  PROP(std::vector<PrefabOf<BaseStatus>>, _statusPrefabs);

 protected:
  Course course() const override { return {.sound = "Helena"}; }
  void strike(const std::string&) override {
    // The status goes on the wall with Helena as its source, and its strength follows from the
    // tier of her skill.
    if (wall() && wall()->status) wall()->status->add(this, ofTier(_statusPrefabs));
  }
};
REGISTER(Hero_Helena)

PASSIVE(Helena_Passive_1, WallHealthPassive<1>)
class Helena_Passive_2 : public NumberedPassive<2> {  // her skill may give back mana
 public:
  PROPS(Helena_Passive_2, NumberedPassive<2>)
 protected:
  // Replaces the usual start, so nothing is applied at once; isLearned is asked in the listener
  // instead.
  void start() override {
    auto* aim = SkillInputCtrl::Instance();
    if (!aim) return;
    aim->OnCastSuccess.add(this, [this](Hero& caster, Vec2) {
      Actor* wall = hero().wall();
      // The signal tells of casts by any hero, so the caster is compared first. The chance, which
      // is value(), is drawn only for her own casts and only once the passive is learned.
      if (&caster == &hero() && isLearned() && MathUtils::RandomBoolean(value()) && wall && wall->mana)
        wall->mana->consume(wall->mana->max() * 0.1f);
    });
  }
};
REGISTER(Helena_Passive_2)

// ---- Ahelaza: a wave over the field, or a barrier before the wall.
class SkillActiveAhelaza : public FieldStrike {
 public:
  PROPS(SkillActiveAhelaza, FieldStrike)
  void created() override {
    FieldStrike::created();
    // The object lives as long as its animation: the end of any entry gives the node back.
    if (animation()) animation()->onComplete.add(this, [this](Actor&, const Figure::Entry&) { release(node()); });
  }
};
REGISTER(SkillActiveAhelaza)

class Skill_Ahelaza : public Bullet {  // the wall is immune to blows while it stands
 public:
  PROPS(Skill_Ahelaza, Bullet)
  PROP(Prefab, _blockText);
  PROP(Maybe<Ref<Effect>>, particle);
  using Bullet::fire;
  void created() override {
    Bullet::created();
    // Reports a blow only if it fell on the wall this barrier wards and came from an attacker that
    // does not shoot. The mark stands at the attacker's height, one unit to the right of the
    // barrier: a barrier at x -4 and a monster at y 0.5 give (-3, 0.5).
    signal<OnImmuneHitSignal>().add(this, [this](Actor& defender, Actor& attacker) {
      if (wards_ == &defender && attacker.attacker && !shoots(attacker))
        tell({node().worldPosition().x + 1, attacker.position().y});
    });
  }
  // The ward is set at each firing and taken back in disabled; the two must stay a pair, or the
  // wall would keep its immunity after the barrier is gone.
  void fire(Actor& owner) override {
    Bullet::fire(owner);
    if (particle) particle->restart();
    ward(owner.wall(), true);
  }
  void disabled() override {
    Bullet::disabled();
    // wards_ is passed as a plain pointer, so ward can empty the member first and still reach the
    // wall to lift the immunity.
    ward(wards_, false);
  }

 protected:
  void touched(Collider& other) override {  // stops no shots; they leave a spark
    auto* shot = other.get<Bullet>();
    Actor* shooter = shot ? shot->owner() : nullptr;
    // Needs a standing ward, and a shooter hostile to the owner's team, so the heroes' own shots
    // pass without a spark.
    if (wards_ && shooter && owner() && owner()->team().isEnemy(shooter->teamId()) && _hitEffect)
      take(_hitEffect, shot->position());
  }

 private:
  // Without a wall wards_ stays empty, which also silences the immune listener and touched.
  void ward(Actor* wall, bool on) {
    wards_ = on ? wall : nullptr;
    if (wall && wall->damage) wall->damage->setImmune(MethodType::MELEE, on);
  }
  void tell(Vec2 at) {
    if (_blockText) take(_blockText, at);
    if (_hitEffect) take(_hitEffect, at);
  }
  // The wall under protection; empty whenever the barrier is not in force.
  Ref<Actor> wards_;
};
REGISTER(Skill_Ahelaza)

class Hero_Ahelaza : public Hero {
 public:
  PROPS(Hero_Ahelaza, Hero)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.sound = "Ahelaza"}; }
  void strike(const std::string&) override {
    // Placed one unit to the left of the wall's position: a wall at x -5 gives -6. The offset of 1
    // in Skill_Ahelaza::tell leads back to the wall's x as long as the barrier has not moved.
    if (wall()) place(ofTier(skillActivePrefabs), wall()->position() - Vec2{1, 0});
  }
};
REGISTER(Hero_Ahelaza)
PASSIVE(Ahelaza_Passive_1, WallHealthPassive<1>)
PASSIVE(Ahelaza_Passive_2, WallPassive<2>)

}  // namespace Game::Combat
