// Heroes who place something where the player's finger lets go: Chin, Gluto, Semu, Taz, Tina, Tunka. And Tifani, whose kegs
// stand before the wall wherever that was.
#include "engine/platform/sound.h"
#include "engine/tree/routine.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/path_finder.h"
#include "game/combat/obstacles/obstacle.h"
#include "game/combat/status/status_component.h"
#include "game/core/random_utils.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

// Common ground for the heroes below who place one object where onCast is told to. A subclass
// changes the animations and sound through course, the object through its prefabs, and overrides
// onCast when one plain object is not enough.
class Placer : public Hero {
 public:
  PROPS(Placer, Hero)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A"}; }
  void onCast(Vec2 at) override { place(ofTier(skillActivePrefabs), at); }
};

// ---- Chin: one Kuta, or two.
class Hero_Chin : public Placer {
 public:
  PROPS(Hero_Chin, Placer)
  PROP(float, kutaDistance) = 3.5f;  // from the first to the second; the field must have room for both
  // Chin_Passive_2 raises this to 2. onCast merely asks whether it is below 2, so a larger number
  // would not bring a third.
  int KutaNumber = 1;

 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A", .sound = "Chin"}; }
  void onCast(Vec2 at) override {
    Placer::onCast(at);
    if (KutaNumber < 2) return;
    // Tries above the first, then below it. Let go at y = 1, the second stands at 4.5, or at -2.5
    // if 4.5 is out of bounds; if neither fits, the first stays alone. Without a pathfinder the
    // upper place is taken unchecked.
    for (float away : {kutaDistance, -kutaDistance}) {
      Vec2 second = at + Vec2{0, away};
      if (pathfinder() && !pathfinder()->inBounds(second)) continue;
      return Placer::onCast(second);
    }
  }
};
REGISTER(Hero_Chin)
PASSIVE(Chin_Passive_1, BowPassive<1>)
class Chin_Passive_2 : public NumberedPassive<2> {
 public:
  PROPS(Chin_Passive_2, NumberedPassive<2>)
 protected:
  void Apply() override {
    if (auto* chin = dynamic_cast<Hero_Chin*>(&hero())) chin->KutaNumber = 2;
  }
};
REGISTER(Chin_Passive_2)

// ---- Gluto.
class SkillActiveGluto : public TimedStrike {
 public:
  PROPS(SkillActiveGluto, TimedStrike)
  std::string neededAnimations() const override { return "*+attack,end"; }

 protected:
  // Does not call the inherited version, so "1" and "2" mean nothing here and the box follows
  // "attack" and "end" instead.
  void heard(const std::string& event) override {
    if (event == "attack") {
      start(EnableAttackBox());
      Hero::shake(100);
    } else if (event == "end") setBox(false);
  }

 private:
  // The box is open for a twentieth of a second, so the blow catches those inside at that moment
  // rather than whoever walks in later.
  Routine EnableAttackBox() {
    setBox(true);
    co_await Seconds(0.05f);
    setBox(false);
  }
};
REGISTER(SkillActiveGluto)

class Hero_Gluto : public Placer {
 public:
  PROPS(Hero_Gluto, Placer)
 protected:
  Course course() const override { return {.cast = "skill_B", .aim = "skill_A"}; }
};
REGISTER(Hero_Gluto)
PASSIVE(Gluto_Passive_1, GuardPassive<1>)
PASSIVE(Gluto_Passive_2, BowPassive<2>)

// ---- Semu: the ice rings at each hit.
class Hero_Semu : public Placer {
 public:
  PROPS(Hero_Semu, Placer)
 protected:
  // Uses take and fire instead of the inherited place, because the sound has to be hung on the ice
  // before it flies.
  void onCast(Vec2 at) override {
    auto& ice = take(ofTier(skillActivePrefabs), at);
    ice.onHitTarget = [](Bullet&, Actor&) { sound().play("Semu"); };
    ice.fire(*this);
  }
};
REGISTER(Hero_Semu)
PASSIVE(Semu_Passive_1, WallManaPassive<1>)
class Semu_Passive_2 : public NumberedPassive<2> {  // the wall stands firm when little of it is left
 public:
  PROPS(Semu_Passive_2, NumberedPassive<2>)
  void lateFrame() override {
    // No wall is looked at until the passive has begun and is learned; until then isOn_ keeps its
    // state.
    Actor* wall = hasBegun() && isLearned() ? hero().wall() : nullptr;
    if (!wall) return;
    // Acts when the wall crosses the limit, not on each frame, or the bonus would be added again
    // and again. With 1000 health it comes at 200 and goes at 201.
    if (bool isLow = wall->healthPercentage() <= 0.2f; std::exchange(isOn_, isLow) != isLow)
      isLow ? addTo(wall) : removeFrom(wall);
  }

 protected:
  // Empty, so the inherited start does not run and the bonus is left to lateFrame.
  void start() override {}

 private:
  bool isOn_ = false;
};
REGISTER(Semu_Passive_2)

// ---- Taz, Tina, Tunka.
class SkillActiveTaz : public Bullet {
 public:
  PROPS(SkillActiveTaz, Bullet)
};
REGISTER(SkillActiveTaz)
class Hero_Taz : public Placer {
 public:
  PROPS(Hero_Taz, Placer)
 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A", .sound = "Taz"}; }
};
REGISTER(Hero_Taz)
PASSIVE(Taz_Passive_1, BowPassive<1>)
PASSIVE(Taz_Passive_2, HeroesPassive<2>)

class Hero_Tina : public Placer {
 public:
  PROPS(Hero_Tina, Placer)
};
REGISTER(Hero_Tina)
PASSIVE(Tina_Passive_1, WallManaPassive<1>)
PASSIVE(Tina_Passive_2, WallPassive<2>)

class SkillActiveTunka : public TimedStrike {
 public:
  PROPS(SkillActiveTunka, TimedStrike)
 protected:
  void heard(const std::string& event) override {
    // The inherited version opens and closes the box; the shake comes on top, at the moment the
    // box opens.
    TimedStrike::heard(event);
    if (event == "1") Hero::shake(100);
  }
};
REGISTER(SkillActiveTunka)
class Hero_Tunka : public Placer {
 public:
  PROPS(Hero_Tunka, Placer)
 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A", .sound = "Tunka"}; }
};
REGISTER(Hero_Tunka)
PASSIVE(Tunka_Passive_1, BowPassive<1>)
PASSIVE(Tunka_Passive_2, BowPassive<2>)

// ---- Tifani.
class SkillActiveTifani : public Obstacle {  // stands in a lane, bursts, and dazes those around it
 public:
  // Stands idle for _lifeSeconds, then plays "attack". An event within that animation switches the
  // collider on, and its completion dazes, shows the explosion and removes the keg.
  PROPS(SkillActiveTifani, Obstacle)
  PROP(float, _lifeSeconds) = 4;
  PROP(PrefabOf<BaseStatus>, _tranceStatus);
  PROP(Prefab, _explodePrefab);
  std::string neededAnimations() const override { return "idle attack+"; }
  void onActorSpawned() override {
    Obstacle::onActorSpawned();
    // Off while the keg waits; onAnimationEvent switches it on during the burst. A keg used again
    // would otherwise start with it on.
    setColliderVisible(false);
    if (health) health->setCurrent(health->max());  // it may have been hurt in an earlier life
    animation->play(Anim::Idle, true);
    start(WaitUntilTimeUp());
  }
  void onAnimationEvent(const Figure::Entry& entry, const std::string&) override {
    // Goes by the animation's name and not by the event's, so whichever event "attack" holds will
    // do.
    if (entry.name == "attack") setColliderVisible(true);
  }
  void onAnimationComplete(const Figure::Entry& entry) override {
    if (entry.name != "attack") return;
    // The circle's centre lies half a unit above the keg's position. With a radius of 1.5 it
    // reaches from 1 below that position to 2 above it.
    auto found = physics().overlapCircle(position() + Vec2{0, 0.5f}, 1.5f, enemyLayers(), 4);
    for (Collider* collider : found)
      if (auto* monster = collider->get<Actor>(); monster && monster->status) monster->status->add(this, _tranceStatus);
    if (_explodePrefab) take(_explodePrefab, position());
    sound().play("boom", 0.7f);
    onDespawn();
  }

 private:
  Routine WaitUntilTimeUp() {
    co_await Seconds(_lifeSeconds);
    animation->play("attack", false);
  }
};
REGISTER(SkillActiveTifani)

class Hero_Tifani : public Hero {
 public:
  PROPS(Hero_Tifani, Hero)
  PROP(std::vector<PrefabOf<SkillActiveTifani>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A", .sound = "Tifani"}; }
  // The place of the finger is not used: the lanes are drawn by lot.
  void onCast(Vec2) override {
    auto* battle = runningBattle();
    if (!battle || !battle->Map) return;
    auto& lanes = battle->Map->GetAllSpawnPoint();
    // Six different indices into lanes. On a map that cannot give six, nothing is placed.
    auto drawn = RandomUtils::RandomNotRepeat(0, int(lanes.size()), 6);
    if (!drawn) return;  // too few of them
    for (int line : *drawn) {
      // All kegs stand in one column, 1.92 to the right of the barrier; the height comes from the
      // spawn point of the lane, whose index SpawnObstacle gets as well.
      Vec2 at{battle->Map->Barrier()->worldPosition().x + 1.92f, lanes[std::size_t(line)]->worldPosition().y};
      SpawnObstacle(ofTier(skillActivePrefabs), at, line);
    }
  }
};
REGISTER(Hero_Tifani)
PASSIVE(Tifani_Passive_1, BowPassive<1>)
PASSIVE(Tifani_Passive_2, WallHealthPassive<2>)

}  // namespace Game::Combat
