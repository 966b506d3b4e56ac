// Heroes whose skill falls on many places at once: Kana's arrows, Manas's tornados, Kai's thunder.
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/tree/routine.h"
#include "engine/ui/ui.h"
#include "game/combat/motion/path_finder.h"
#include "game/core/random_utils.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

// ---- Kana.
class SkillActiveKana : public Bullet {  // falls, sticks in the ground and fades
 public:
  PROPS(SkillActiveKana, Bullet)
  PROP(Ref<Image>, _spriteRenderer);
  PROP(Sprite, _spriteArrow0);  // in the air
  PROP(Sprite, _spriteArrow1);  // in the ground
  PROP(Ref<Effect>, _fxEplode);
  using Bullet::fire;
  void created() override {
    Bullet::created();
    // The end of the fall is the end of the move, whether or not the arrow hit somebody on the
    // way.
    if (mover()) mover()->onMoveComplete.add(this, [this] { land(); });
  }
  void fire(Actor& owner) override {
    // Sorted by where it will land, not by where it starts high above, so its depth is right from
    // the first moment of the fall.
    node().depth = targetPosition().y;
    Bullet::fire(owner);
    // From here on fire undoes what land did to the arrow: the sprite in the ground, the faded
    // picture and the collider switched off. Without this an arrow used again would be invisible
    // and harmless.
    _spriteRenderer->sprite = _spriteArrow0;
    _spriteRenderer->colour = colour();
    _spriteRenderer->alpha = 1;
    if (_collider2D) _collider2D->setOn(true);
  }

 protected:
  virtual Color colour() const { return {}; }

 private:
  // The collider goes off first, so an arrow in the ground hurts nobody. It then stands for one
  // second and fades during the next: two seconds after landing it is released.
  void land() {
    if (_collider2D) _collider2D->setOn(false);
    _fxEplode->restart();
    _spriteRenderer->sprite = _spriteArrow1;
    tween(*this, {.seconds = 1,
                  .ease = Ease::Linear,
                  .delay = 1,
                  .step = [image = _spriteRenderer.get()](float t) { image->alpha = 1 - t; },
                  .done = [this] { release(node()); }});
  }
};
REGISTER(SkillActiveKana)
class SkillActiveKana_Red : public SkillActiveKana {
 public:
  PROPS(SkillActiveKana_Red, SkillActiveKana)
  PROP(Color, colorDefault) = { 1, 0, 0, 1 };

 protected:
  Color colour() const override { return colorDefault; }
};
REGISTER(SkillActiveKana_Red)

class Hero_Kana : public Hero {
 public:
  PROPS(Hero_Kana, Hero)
  PROP(std::vector<PrefabOf<SkillActiveKana>>, skillActivePrefabs);

  // Single arrows, for whoever wants one: on some cell of the field, and near where the player let go, in somebody's name.
  Routine CreateArrow() {
    // The cell is drawn before the wait. Without a pathfinder, or when it finds no cell, a random
    // place is drawn after the wait instead.
    auto cell = pathfinder() ? pathfinder()->findNodeRandom(6, 2) : std::nullopt;
    co_await Seconds(random().range(0.f, 2.f));
    drop(*this, cell ? *cell : randomPlace());
    shake();
  }
  Routine RainArrow(Ref<Actor> owner) {
    co_await Seconds(random().range(0.f, 0.5f));
    // released_ is read after the wait, so an arrow still waiting follows a newer cast. Its place
    // lies within 1.5 of that point.
    drop(*owner, released_ + RandomUtils::InCircle(random(), 1.5f));
  }

 protected:
  Course course() const override { return {.isGreat = true}; }
  void strike(const std::string&) override {
    // The tier is looked up once here, so the whole rain uses the same prefab even if the tier
    // changes meanwhile.
    arrowRain(*this, PrefabOf<Bullet>(ofTier(skillActivePrefabs)));
    sound().play("Kana");
  }
  // Just remembers the point for RainArrow; the arrows of strike fall all over the field.
  void onCast(Vec2 at) override { released_ = at; }

 private:
  void drop(Actor& owner, Vec2 at) const {
    auto& arrow = take(ofTier(skillActivePrefabs), at + Vec2{0, 9});
    // The start and the target share their x, so the arrow falls straight down. The target has to
    // be set before fire, which takes the depth from it.
    arrow.setTargetPosition(at);
    arrow.fire(owner);
  }
  Vec2 released_;  // where the finger let go last
};
REGISTER(Hero_Kana)

PASSIVE(Kana_Passive_1, BowPassive<1>)
class Kana_Passive_2 : public NumberedPassive<2> {  // all heroes, while the field is crowded
 public:
  PROPS(Kana_Passive_2, NumberedPassive<2>)
  void lateFrame() override {
    if (!hasBegun() || !isLearned()) return;
    int many = 0;
    eachEnemyInView(hero(), [&](Actor&) { ++many; });
    // Changes the bonus when the state flips, not on each frame. From five monsters to six it is
    // given, a seventh changes nothing, and back at five it is taken away.
    if (bool isCrowded = many >= 6; std::exchange(isOn_, isCrowded) != isCrowded)
      hero().team().allies.each([&](Actor& ally) {
        // The allies may include others than heroes, who are passed over.
        if (ally.actorType == EActorType::Hero) isCrowded ? addTo(&ally) : removeFrom(&ally);
      });
  }

 private:
  bool isOn_ = false;
};
REGISTER(Kana_Passive_2)

// ---- Manas.
class Hero_Manas : public Hero {
 public:
  PROPS(Hero_Manas, Hero)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);

 protected:
  void strike(const std::string&) override {
    std::optional<Vec2> last;
    for (int i = 0; i < 21; i++) {
      Vec2 at = randomPlace();
      // Draws again while the place is nearer than 3 to the one before, 50 times at most, so that
      // a small field cannot hold up the game; after that the last draw is taken. Earlier places
      // are not compared, so a tornado may land close to the last but one.
      for (int tries = 0; last && distance(*last, at) < 3 && tries < 50; tries++) at = randomPlace();
      place(ofTier(skillActivePrefabs), at);
      last = at;
    }
  }
};
REGISTER(Hero_Manas)

PASSIVE(Manas_Passive_1, WallPassive<1>)
class Manas_Passive_2 : public NumberedPassive<2> {  // after her critical hits the next hit of each other hero is better
 public:
  PROPS(Manas_Passive_2, NumberedPassive<2>)
 protected:
  void start() override {
    // Two things happen on hits by heroes: a critical hit of the owner gives the bonus to the
    // other heroes, and a hit of another hero takes one bonus from that hero again. Her hits that
    // are not critical change nothing.
    signal<OnHitSignal>().add(this, [this](const HitEvent& hit) {
      if (hit.attacker.actorType != EActorType::Hero || !isLearned()) return;
      if (&hit.attacker != &hero()) takeOne(hit.attacker);
      else if (hit.result->critical)
        hero().team().allies.each([this](Actor& ally) {
          if (ally.actorType == EActorType::Hero && &ally != &hero()) addTo(&ally);
        });
    });
  }

 private:
  // Removes a copy of the modifier that names this passive as its source; modifierData itself
  // stays as it is. An attacker without this stat is left alone.
  void takeOne(Actor& from) {
    StatModifier given = modifierData.modifier;
    given.source = this;
    if (auto* stat = from.stats->find(modifierData.stat.key)) stat->remove(given);
  }
};
REGISTER(Manas_Passive_2)

// ---- Kai.
class SkillActiveKai : public TimedStrike {
 public:
  PROPS(SkillActiveKai, TimedStrike)
};
REGISTER(SkillActiveKai)

class Hero_Kai : public Hero {
 public:
  PROPS(Hero_Kai, Hero)
  PROP(std::vector<PrefabOf<SkillActiveKai>>, _thunderPrefabs);
  // The same 5 by 7 field over which CreateThunder scatters its strikes: 2.5 to either side and
  // 3.5 up and down. Change both together.
  Rect reach() const override { return {-2.5f, -3.5f, 5, 7}; }

 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A"}; }
  void onCast(Vec2 at) override { center_ = at; }
  void strike(const std::string&) override {
    // The centre is handed over by value, so thunder still waiting keeps its place when the next
    // cast moves center_.
    for (int i = 0; i < 30; i++) start(CreateThunder(center_));
    sound().play("Kai");
  }

 private:
  Routine CreateThunder(Vec2 at) {
    co_await Seconds(random().range(0.f, 0.5f));
    shake(30);
    // The depth is that of the centre, not of the single strike, so the thirty of one cast are
    // sorted as one group.
    place(ofTier(_thunderPrefabs), at + Vec2{random().range(-2.5f, 2.5f), random().range(-3.5f, 3.5f)}).node().depth = at.y;
  }
  Vec2 center_;
};
REGISTER(Hero_Kai)

class Kai_Passive_1 : public NumberedPassive<1> {  // weakens every monster that comes
 public:
  PROPS(Kai_Passive_1, NumberedPassive<1>)
 protected:
  void start() override {
    // Asked once, when the passive starts: if it is not learned by then, neither signal is
    // listened to.
    if (!isLearned()) return;
    auto isMonster = [](const Actor& a) {
      return a.actorType == EActorType::Enemy || a.actorType == EActorType::Elite || a.actorType == EActorType::Boss;
    };
    signal<ActorSpawnedSignal>().add(this, [=, this](Actor& a) {
      if (isMonster(a)) addTo(&a);
    });
    // Taken off at death, so an actor that is spawned again does not carry the old one beside the
    // new.
    signal<ActorDiedSignal>().add(this, [=, this](Actor& a) {
      if (isMonster(a)) removeFrom(&a);
    });
  }
};
REGISTER(Kai_Passive_1)
PASSIVE(Kai_Passive_2, WallManaPassive<2>)

}  // namespace Game::Combat
