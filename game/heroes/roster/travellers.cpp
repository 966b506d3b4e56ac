// Heroes who leave the wall for their skill: Frank jumps, Kazumi dashes, Rova glides. Whatever comes between brings them
// back. Luci stays, and sends her bats.
#include "engine/platform/sound.h"
#include "engine/tree/routine.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/status/status_component.h"
#include "game/combat/status/statuses.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

// Turns a speed into a duration, so near and far targets are reached at the same pace: 51 units at
// 25.5 take two seconds.
static TweenHandle glide(Node& node, Vec2 to, float speed, std::function<void()> done) {
  return moveToWorld(node, to,
                     {.seconds = distance(node.worldPosition(), to) / speed, .ease = Ease::Linear, .done = std::move(done)});
}

class Traveller : public Hero {
 public:
  PROPS(Traveller, Hero)
  bool canBeHeld() const override { return false; }

 protected:
  void comeBack() {
    // The tween is stopped before going home, or it would go on pulling the hero towards the
    // target. The collider, switched off by the onCast of each subclass, is switched on again
    // last.
    way_.kill();
    goHome();
    setColliderVisible(true);
  }
  void cutShort() override {
    // Routines have to stop too: Frank's would otherwise go on placing blows from where he stands
    // after his return.
    stopRoutines();
    comeBack();
  }
  TweenHandle way_;
};

// ---- Frank: eight blows on the ground, one each half second.
class Hero_Frank : public Traveller {
 public:
  PROPS(Hero_Frank, Traveller)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);
  PROP(float, durationApplyDamage) = 0.5f;
  // Divided by durationApplyDamage it gives the number of blows: 4 / 0.5 = 8.
  PROP(float, time) = 4;
  PROP(float, offsetY) = -1.2f;
  Rect reach() const override { return {-1.2f, -1.9f, 2.4f, 3.2f}; }

 protected:
  Course course() const override { return {.cast = "jump", .sound = "Frank"}; }
  void onCast(Vec2 at) override {
    // The jump ends 1.2 below the point let go. For y = 2 he lands at 0.8, and his blows are
    // placed 0.48 lower, at 0.32.
    target_ = at + Vec2{0, offsetY};
    // Cleared for each cast, since a skill cut short in the field leaves it true and the first
    // jump would then count as the way back.
    isOut_ = false;
    setColliderVisible(false);
  }
  void onPlayed(std::string_view animationName) override {
    if (animationName != "jump") return;
    // "jump" is played twice, and isOut_ tells the two apart. The first time it is false: he is
    // put on the target and the blows begin. The second time it is true: he goes home and the
    // skill ends.
    if (std::exchange(isOut_, !isOut_)) {
      comeBack();
      return endSkill();
    }
    node().setWorldPosition(target_);
    play("skill1", true);
    start(ActiveSkill());
  }

 private:
  Routine ActiveSkill() {
    for (int left = int(time / durationApplyDamage); left > 0; left--) {
      place(ofTier(skillActivePrefabs), position() - Vec2{0, 0.48f});
      co_await Seconds(durationApplyDamage);
    }
    play("jump");
  }
  Vec2 target_;
  bool isOut_ = false;
};
REGISTER(Hero_Frank)

PASSIVE(Frank_Passive_1, BowPassive<1>)
class Frank_Passive_2 : public NumberedPassive<2> {  // his skill leaves a status on whom it hits
 public:
  PROPS(Frank_Passive_2, NumberedPassive<2>)
  PROP(std::vector<PrefabOf<BaseStatus>>, statusPrefabs);

 protected:
  void start() override {
    // Counts his own skill hits on a defender who still lives and can carry a status. LevelSkill
    // picks the prefab; a level beyond the list leaves no status.
    signal<OnHitSignal>().add(this, [this](const HitEvent& hit) {
      if (&hit.attacker == &hero() && isLearned() && !hit.defender.isDie && hit.defender.status && hit.source._isSkill &&
          LevelSkill() < int(statusPrefabs.size()))
        hit.defender.status->add(&hero(), statusPrefabs[std::size_t(LevelSkill())]);
    });
  }
};
REGISTER(Frank_Passive_2)

// ---- Kazumi: a dash to the aim, one great blow, and back.
class SkillActiveKazumi : public Component {  // marks what belongs to her skill
 public:
  PROPS(SkillActiveKazumi, Component)
};
REGISTER(SkillActiveKazumi)

class Hero_Kazumi : public Traveller {
 public:
  PROPS(Hero_Kazumi, Traveller)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs);
  PROP(Prefab, _cherryBlossom);
  Rect reach() const override { return {-1.4f, -0.8f, 8, 2.4f}; }  // the blade flies on

 protected:
  Course course() const override { return {.cast = "start", .aim = "start", .strikes = "skill"}; }
  void onCast(Vec2 at) override {
    target_ = at;
    setColliderVisible(false);
  }
  // Each animation leads to the next: "start" to the glide, whose end plays "skill"; after "skill"
  // she is put back home and plays "end" there, which closes the skill.
  void onPlayed(std::string_view animationName) override {
    if (animationName == "start") MoveToTarget();
    else if (animationName == "skill") {
      comeBack();
      play("end");
    } else if (animationName == "end") endSkill();
  }
  void strike(const std::string& event) override {
    if (event != "attack") return;
    sound().play("Kazumi");
    place(ofTier(skillActivePrefabs), centerPoint() + Vec2{1, -1});
  }

 private:
  void MoveToTarget() {
    sound().play("Kazumi_move");
    play("move", true);
    way_ = glide(node(), target_, 25.5f, [this] {
      take(_cherryBlossom, position() + Vec2{1.2f, 3.5f});
      play("skill");
    });
  }
  Vec2 target_;
};
REGISTER(Hero_Kazumi)

PASSIVE(Kazumi_Passive_1, BowPassive<1>)
class Kazumi_Passive_2 : public NumberedPassive<2> {  // the bow's hits on the dying are critical more often
 public:
  PROPS(Kazumi_Passive_2, NumberedPassive<2>)
  PROP(Growth, _modifierApply);
  void frame() override {
    // Takes the bonus back once the weak victim is dead or gone, without waiting for the bow's
    // next hit.
    if (isOn_ && (!victim_ || victim_->isDie)) drop();
  }

 protected:
  void start() override {
    // Listens before the hit is dealt, so the raised chance can count for this very hit.
    signal<OnBeforeHitSignal>().add(this, [this](const HitEvent& hit) {
      if (hit.attacker.actorType != EActorType::Bow || hit.defender.actorType != EActorType::Enemy || !isLearned()) return;
      // value() is the share of health at which the bonus begins. If it were 0.3, a hit on a
      // monster at 25% would bring the bonus and one at 60% would take it away again.
      if (hit.defender.healthPercentage() > value()) return drop();
      victim_ = hit.defender;
      isOn_ = true;
      if (Actor* bow = hero().bow(); bow && bow->stats)
        bow->stats->addModifier(StatKey::CRIT_CHANCE, _modifierApply.modifier, this);
    });
  }

 private:
  void drop() {
    // Does nothing when no bonus is on, so it may be called for each healthy victim.
    if (std::exchange(isOn_, false)) removeFrom(hero().bow());
  }
  Ref<Actor> victim_;
  bool isOn_ = false;
};
REGISTER(Kazumi_Passive_2)

// ---- Luci: her bats hover for three seconds. She herself stays.
class SkillActiveLuci : public Bullet {
 public:
  PROPS(SkillActiveLuci, Bullet)
};
REGISTER(SkillActiveLuci)

class Hero_Luci : public Hero {
 public:
  PROPS(Hero_Luci, Hero)
  PROP(std::vector<PrefabOf<SkillActiveLuci>>, skillActivePrefabs);

 protected:
  Course course() const override { return {.cast = "skill1_B", .aim = "skill1_A"}; }
  void onCast(Vec2 at) override { target_ = at; }
  void onPlayed(std::string_view animationName) override {
    // The end of the cast animation sends the bats. Their routine plays "skill1_C" when they are
    // back, and the end of that closes the skill.
    if (animationName == "skill1_B") {
      sound().play("Luci");
      start(TranformBats());
    } else if (animationName == "skill1_C") endSkill();
  }
  void OnGameStateChanged(GameStateEnum state) override {
    // The routine is stopped before the bats are released, because it would go on steering them.
    if (isResult(state)) stopRoutines();
    if (isResult(state) && bats_) release(bats_->node());
    Hero::OnGameStateChanged(state);
  }

 private:
  Routine TranformBats() {
    // The routine keeps its own reference, so it stays with these bats even if bats_ is set anew;
    // bats_ serves to release them when the battle ends.
    Ref<SkillActiveLuci> bats = bats_ = place(ofTier(skillActivePrefabs), position() + Vec2{0, 1});
    // Off on the way out and on the way back: they hit during the three seconds of hovering.
    bats->_collider2D->setOn(false);
    hasHealed_ = false;
    bats->onHitTarget = [this](Bullet&, Actor&) {
      // The first hit of a cast heals and the rest are ignored, however many monsters are struck.
      // A wall with 1000 health at most gains 50.
      if (std::exchange(hasHealed_, true)) return;
      if (wall() && wall()->health) wall()->health->heal(wall()->health->max() * 0.05f);
    };
    auto out = glide(bats->node(), target_, 25, nullptr);
    co_await Until([out] { return !out.isPlaying(); });
    bats->_collider2D->setOn(true);
    co_await Seconds(3);
    bats->_collider2D->setOn(false);
    auto back = glide(bats->node(), home() + Vec2{0, 1}, 25, nullptr);
    co_await Until([back] { return !back.isPlaying(); });
    release(bats->node());
    // The skill may have ended while the bats were away; then the closing animation is not played.
    if (isPlaying()) play("skill1_C");
  }
  Ref<SkillActiveLuci> bats_;
  Vec2 target_;
  bool hasHealed_ = false;  // in this cast
};
REGISTER(Hero_Luci)
PASSIVE(Luci_Passive_1, GuardPassive<1>)
PASSIVE(Luci_Passive_2, WallHealthPassive<2>)

// ---- Rova: glides into the field and strikes it with her fans; each fourth strike is greater.
class Hero_Rova : public Traveller {
 public:
  PROPS(Hero_Rova, Traveller)
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs_1);
  PROP(std::vector<PrefabOf<Bullet>>, skillActivePrefabs_2);
  PROP(Ref<Node>, aim);  // her shots begin where it is: on the target
  void onBeginCasting(int id) override {
    Traveller::onBeginCasting(id);
    // Set once as the cast begins; nothing here moves it after the target later. Without a target
    // it stays where it was.
    if (Actor* target = targetFinder->current()) aim->setWorldPosition(target->position());
  }

 protected:
  Course course() const override { return {.isGreat = true, .isRova = true}; }
  void onCast(Vec2) override {
    setColliderVisible(false);
    strikes_ = 0;
    sound().play("RovaSkill_Move");
    // She stops 7 to the right of the wall's pivot, but no further right than 2. A pivot at -6
    // gives 1; one at -4 would give 3 and is cut to 2. Without a wall it is 2.
    float x = wall() ? std::min(2.f, wall()->pivot().x + 7) : 2;  // the wider the screen, the further left the fight
    way_ = glide(node(), {x, -1}, 12, nullptr);
  }
  void strike(const std::string& event) override {
    if (event == "rung") shake();
    if (event != "attack") return;
    standOut(false);
    // Counted before it is tested, so the 4th and 8th strikes of a cast are the greater ones.
    // onCast sets the count back to zero.
    bool isGreat = ++strikes_ % 4 == 0;
    place(ofTier(isGreat ? skillActivePrefabs_2 : skillActivePrefabs_1), position());
    sound().play(isGreat ? "RovaSkill_2" : "RovaSkill_1");
  }
  void onPlayed(std::string_view animationName) override {
    if (animationName != course().cast) return;
    comeBack();
    endSkill();
    // Hands on the result held back during the skill. It calls the base version after endSkill,
    // past the override below that would check again whether she is playing.
    if (ended_) Hero::OnGameStateChanged(*ended_);
    signal<HeroSkillComplete>().dispatch(*this);
  }
  void OnGameStateChanged(GameStateEnum state) override {  // she finishes what she has begun
    // A result that comes while she is playing is stored in ended_ and passed on by onPlayed;
    // other states go straight to the base class.
    if (!isResult(state) || !isPlaying()) return Hero::OnGameStateChanged(state);
    ended_ = state;
  }

 private:
  int strikes_ = 0;
  std::optional<GameStateEnum> ended_;
};
REGISTER(Hero_Rova)

class RovaPassive_1 : public NumberedPassive<1> {  // everybody on the castle's side, when she is of fire or metal
 public:
  PROPS(RovaPassive_1, NumberedPassive<1>)
 protected:
  void Apply() override {
    // The element is looked at when the passive is applied; a hero of another element gives the
    // team nothing.
    if (hero().actorElement == Element::Fire || hero().actorElement == Element::Metal) addToTeam(Whom::All);
  }
};
REGISTER(RovaPassive_1)
class RovaPassive_2 : public NumberedPassive<2> {  // whom she has felled bleeds and limps
 public:
  PROPS(RovaPassive_2, NumberedPassive<2>)
  PROP(PrefabOf<BaseStatus>, bleedingStatus);
  PROP(std::vector<PrefabOf<BaseStatus>>, slowStatus);

 protected:
  void start() override {
    signal<OnStandUpAfterFall>().add(this, [this](Actor& who, Actor* by) {
      // Goes on only if she caused the fall and the monster is alive and can carry a status. A
      // level beyond slowStatus is turned away here too, so then there is no bleeding either.
      if (by != &hero() || !isLearned() || LevelSkill() >= int(slowStatus.size()) || !who.status || who.isDie) return;
      who.status->add(&hero(), bleedingStatus);
      who.status->add(&hero(), slowStatus[std::size_t(LevelSkill())]);
    });
  }
};
REGISTER(RovaPassive_2)

}  // namespace Game::Combat
