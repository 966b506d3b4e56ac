// Kado: while he stands still, his blade strikes one monster after the other, also when somebody holds him.
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "game/castle/bow.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/motion/angle.h"
#include "game/combat/motion/animation_component.h"
#include "game/heroes/passive.h"
#include "game/heroes/roster/skill_objects.h"

namespace Game::Combat {

// The animation drives the loop: its "attack" event deals the damage, and its completion hides the
// picture and picks the next victim, until FlashAttack finds none or the strikes are used up.
class SkillActiveKado : public Bullet {  // its picture, on a child, is switched on for each strike
 public:
  PROPS(SkillActiveKado, Bullet)
  using Bullet::fire;
  std::function<void()> onEnd;
  // Must be set before fire. Without it FlashAttack finds no victim and ends the skill at once.
  ITargetQuery* query = nullptr;

  void created() override {
    Bullet::created();
    animation()->onEvent.add(this, [this](Actor&, const Figure::Entry&, const std::string& event) {
      if (event == "attack") hit();
    });
    animation()->onComplete.add(this, [this](Actor&, const Figure::Entry&) {
      flash().setActive(false);
      FlashAttack();
    });
  }
  void fire(Actor& owner) override {
    Bullet::fire(owner);
    strikes_ = 0;
    FlashAttack();
  }
  // Drops onEnd uncalled, so a blade switched off halfway does not report an end to the hero.
  void disabled() override {
    Bullet::disabled();
    flash().setActive(false);
    onEnd = nullptr;
  }

 private:
  Node& flash() const { return animation()->skeletonAnim->node(); }
  void FlashAttack() {
    Actor* kado = owner();
    victim_ = nullptr;
    // Twenty strikes at most: the twentieth call still finds 19 here, the next finds 20 and takes
    // the way out below.
    if (kado && query && strikes_++ < 20) {
      query->forget();
      victim_ = query->choose(*kado, kado->team().enemies);
    }
    if (!victim_ || victim_->isDie) {
      // The exchange empties onEnd before the call, so it runs once at most.
      if (auto end = std::exchange(onEnd, nullptr)) end();
      return release(node());
    }
    float side = random().value() > 0.5f ? 1.f : -1.f;
    Vec2 at = victim_->position() + Vec2{side, random().range(0.f, victim_->height)};
    // Worked through for a victim whose centre lies straight above its position: side 1 gives way
    // (-1, y), side -1 gives (1, y). Multiplied by -side, both have x = 1, so the rotation merely
    // tilts the picture and the scale does the mirroring.
    Vec2 way = victim_->centerPoint() - at;  // the picture is drawn from the right
    node().setWorldPosition(at);
    node().scale = {side, 1};
    node().rotation = angleOf(way * -side);
    flash().setActive(true);
  }
  void hit() {
    sound().play("Kado");
    Actor* kado = owner();
    // The victim may have died between its choice and this event; then the sound is heard but no
    // damage is dealt.
    if (!kado || !victim_ || victim_->isDie) return;
    _damageDealer._source.setValue(kado->stat(StatKey::DMG) * _dmgMultiplier);
    _damageDealer.deal(*kado, *victim_);
  }
  int strikes_ = 0;
  Ref<Actor> victim_;
};
REGISTER(SkillActiveKado)

class Hero_Kado : public Hero {
 public:
  PROPS(Hero_Kado, Hero)
  PROP(std::vector<PrefabOf<SkillActiveKado>>, skillActivePrefabs);
  PROP(Ref<ITargetQuery>, _randomTarget);

 protected:
  Course course() const override { return {.isGreat = true}; }
  void strike(const std::string&) override {
    standOut(false);
    setColliderVisible(false);
    auto& blade = take(ofTier(skillActivePrefabs), position());
    blade_ = blade;
    blade.query = _randomTarget;
    // Has to be in place before fire, which looks for the first victim straight away and calls
    // this at once when there is none.
    blade.onEnd = [this] {
      setColliderVisible(true);
      if (isPlaying()) endSkill();  // else somebody has held him meanwhile
    };
    blade.fire(*this);
  }
  void onPlayed(std::string_view animationName) override {  // the last strike ends the skill
    if (animationName == course().cast) animation->play(Anim::Idle, true);
  }
  void OnGameStateChanged(GameStateEnum state) override {
    // The blade goes before the base class handles the result, so it strikes no further once the
    // battle is decided.
    if (isResult(state) && blade_) release(blade_->node());
    Hero::OnGameStateChanged(state);
  }

 private:
  Ref<SkillActiveKado> blade_;
};
REGISTER(Hero_Kado)

PASSIVE(Kado_Passive_1, BowPassive<1>)
class Kado_Passive_2 : public BowPassive<2> {  // and one more arrow with each shot
 public:
  PROPS(Kado_Passive_2, BowPassive<2>)
 protected:
  void Apply() override {
    // The extra arrow needs a bow of type Bow; the ordinary bonus of BowPassive is applied either
    // way.
    if (auto* bow = dynamic_cast<Bow*>(hero().bow())) bow->IncreaseArrow(1);
    BowPassive<2>::Apply();
  }
};
REGISTER(Kado_Passive_2)

}  // namespace Game::Combat
