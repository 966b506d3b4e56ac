/*
 * Runs a hero through a battle: the first frame gives it its numbers, passives and button, and
 * from then on it attacks through skill 0 until the player's aim takes over. The aimed skill is a
 * small state machine in phase_: beginAim, cast and endSkill lead from Free through Aiming and
 * Casting back to Free, driven by the aim and by animation callbacks. Changes of the actor's state
 * arrive in onStateChanged, which moves a running skill to Cut when isOwnChange_ is not set.
 * beginAim locks the skill component, so each way out has to unlock it.
 */
#include "game/heroes/hero.h"
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/behaviour/skill_component.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/camera_effect.h"
#include "game/combat/field/map_controller.h"
#include "game/combat/motion/animation_component.h"
#include "game/combat/motion/path_finder.h"
#include "game/combat/stats/stat_component.h"
#include "game/core/layers.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/passive.h"
#include "game/heroes/screen_darken_window.h"
#include "game/heroes/skill_input_ctrl.h"
#include "game/tables/dataconnector.h"
#include <filesystem>

namespace Game::Combat {
REGISTER(Hero)

// ---- Coming.
std::vector<State> Hero::states() const {
  return {State::StateIdle,       State::StateLock,       State::StateCastSkill0,
          State::StateCastSkill1, State::StateCastSkill2, State::StateCastSkill3};
}
void Hero::created() {
  if (auto* figure = get<Figure>(); figure && figure->figure.empty()) figure->setFigure(_id);
  Actor::created();
}
// The order matters: InitStat reads actorElement, and the passives change stats that InitStat has
// added. The first change to idle comes before the listener, so onStateChanged does not hear it.
// Without a running battle the hero gets no button, hence the check of buttonSkill_ later.
void Hero::firstFrame() {
  Actor::firstFrame();
  home_ = position();
  if (Prefs) actorElement = elementOf(Prefs->Elemental);
  InitStat();
  skill->add(0);
  for (auto& passive : _passives) passive->begin(*this);
  state->to(State::StateIdle);
  state->changed.add(this, [this](Actor&) { onStateChanged(); });
  signal<SelectActorTargetSignal>().add(this, [this](Actor& target) {
    if (targetFinder) chosen_ = target;
  });
  auto* battle = runningBattle();
  if (!battle) return;
  if (battle->GameState) battle->GameState->OnStateChange.add(this, &Hero::OnGameStateChanged);
  buttonSkill_ = battle->makeButton(*this);
}
// chosen_ is emptied as it is handed over, so a tap sets the target once. Only the horizontal
// distance counts: with a range of 8 and the hero at x -6, a monster at x 3 is 9 away and waits;
// at x 2 it is taken.
void Hero::frame() {
  // Whom the player taps is fought as soon as it is in reach, and until then whoever is.
  if (chosen_ && !chosen_->isDie && std::abs(chosen_->pivot().x - position().x) <= stat(StatKey::ATK_RANGE))
    targetFinder->setTarget(std::exchange(chosen_, Ref<Actor>()).get());
  Actor::frame();
}
void Hero::destroyed() {
  if (auto* hand = aim(); hand && hand->isAiming(*this)) hand->OnTouchUpFailure();
  Actor::destroyed();
}
SkillInputCtrl* Hero::aim() const { return SkillInputCtrl::Instance(); }

void Hero::check(const Report& report) const {
  Actor::check(report);
  auto& name = node().name;  // "Kai", "Kai_lv2"
  // "Kai_lv2" is cut to "Kai"; a name without "_lv" is compared whole.
  if (_id != name.substr(0, name.find("_lv"))) return report("_id", "it must be the template's name");
  if (!tables().DB_Heroes->Get(_id)) report("_id", "there is no hero \"" + _id + "\"");
  if (std::string clip(course().sound); !clip.empty() && !std::filesystem::exists(dataPath("sounds/" + clip + ".ogg")))
    report({}, "there is no sound \"" + clip + "\"");
  for (int skill : {1, 2}) {
    auto isIt = [&](auto& passive) {
      // Passives of an element do not count, and neither does an empty entry: the cast gives null
      // for both.
      auto* own = dynamic_cast<BasePassiveSkill*>(passive.get());
      return own && own->skillId() == skill;
    };
    if (std::ranges::none_of(_passives, isIt)) report({}, "it has no passive " + std::to_string(skill));
  }
  auto ask = [&](std::string_view animation) {
    if (auto* figure = get<Figure>();
        figure && !animation.empty() && !figure->figure.empty() && !figure->hasAnimation(animation))
      report("figure", figure->figure + " has no animation \"" + std::string(animation) + "\"");
  };
  ask(course().cast);
  ask(course().aim);
}

// ---- The attack, whenever the brain casts skill 0.
void Hero::onBeginCasting(int id) {
  // Read anew at each cast, so a changed attack speed shows from the next attack on.
  stats->setBase(StatKey::ANIM_SP, stat(StatKey::ATK_SP));
  if (id == 0) animation->play(Anim::Atk1, false);
}
void Hero::onAnimationStart(const Figure::Entry& entry) {
  if (course().isGreat && phase_ == Phase::Casting && entry.name == course().cast) standOut(true);
}
void Hero::onAnimationEvent(const Figure::Entry& entry, const std::string& event) {
  if (entry.name == animationName(Anim::Atk1)) {
    sound().play("shot_" + lower(wordOf(actorElement)), 0.7f);
    attacker->attack(1);
  } else if (phase_ == Phase::Casting && entry.name == (course().strikes.empty() ? course().cast : course().strikes))
    strike(event);
}
void Hero::onAnimationComplete(const Figure::Entry& entry) {
  if (entry.name == animationName(Anim::Atk1)) {
    skill->endCasting(0);
    stats->setBase(StatKey::ANIM_SP, 1);
    toIdle();
  } else if (phase_ == Phase::Casting) onPlayed(entry.name);
}

// ---- The skill.
bool Hero::canCast() const {
  // The phase alone is not enough: a hero stunned between two skills is still Free.
  return phase_ == Phase::Free && !state->is(State::StateDefault) && !state->is(State::StateLock);
}
void Hero::beginAim() {
  phase_ = Phase::Aiming;
  // The attack broken off below may not reach onAnimationComplete, so its speed is undone here.
  stats->setBase(StatKey::ANIM_SP, 1);
  skill->lock(true);
  skill->interruptAll();
}
void Hero::moveAim(Vec2) {
  if (phase_ == Phase::Aiming && !course().aim.empty()) animation->play(course().aim, true);
}
// After a cut this does nothing, since onStateChanged leaves Aiming before it tells the aim;
// endSkill would otherwise push a held hero back to idle.
void Hero::failAim() {
  if (phase_ == Phase::Aiming) endSkill();
}
void Hero::cast(Vec2 at) {
  if (phase_ != Phase::Aiming) return;
  // Set before the animation starts, because onAnimationStart and onAnimationEvent pass over the
  // skill's animation in any other phase.
  phase_ = Phase::Casting;
  auto played = course();
  if (!played.sound.empty()) sound().play(played.sound);
  play(played.cast);
  onCast(at);
}
void Hero::onPlayed(std::string_view animation) {
  if (animation == course().cast) endSkill();
}
void Hero::endSkill() {
  standOut(false);
  phase_ = Phase::Free;
  skill->lock(false);
  toIdle();
}

// ---- What comes between. Whoever holds the hero lets it go in the end; it is then free, whatever its skill had locked.
void Hero::toIdle() {
  // Tells onStateChanged that the coming change is no interruption. It must be down again
  // afterwards, or the next stun would pass for the hero's own change and cut nothing.
  isOwnChange_ = true;
  contained(_id, [this] { state->to(State::StateIdle); });
  isOwnChange_ = false;
}
// Handles an interruption in two steps. A stun during Casting sets Cut, calls cutShort and leaves
// the skill locked; the later change out of StateLock sets Free and unlocks it. If the
// interrupting state is neither StateLock nor StateDefault, both steps happen in the same call.
void Hero::onStateChanged() {
  bool isHeld = state->is(State::StateLock) || state->is(State::StateDefault);
  if (buttonSkill_) isHeld ? buttonSkill_->Lock() : buttonSkill_->Unlock();
  Phase before = phase_;
  bool isCut = !isOwnChange_ && (before == Phase::Aiming || before == Phase::Casting);
  if (isCut) phase_ = Phase::Cut;
  if (auto* hand = aim(); (isCut || isHeld) && hand && hand->isAiming(*this)) hand->OnTouchUpFailure();
  if (isCut) {
    // During Aiming neither onCast nor strike has run yet, so there is nothing for cutShort to put
    // right.
    if (before == Phase::Casting) cutShort();
    standOut(false);
  }
  if (phase_ == Phase::Cut && !state->is(State::StateDefault) && !state->is(State::StateLock)) {
    phase_ = Phase::Free;
    skill->lock(false);
  }
  if (!isOwnChange_ && state->is(State::StateIdle)) skill->interruptAll();  // its animation is gone, so it would never end
}
void Hero::OnGameStateChanged(GameStateEnum result) {
  if (!isResult(result)) return;
  lock(true);
  // This goes through onStateChanged as a foreign change, so a skill still under way is cut and
  // the button locked.
  state->to(State::StateDefault);
}

// ---- What skills need.
void Hero::play(std::string_view name, bool loops) { animation->restart(name, loops); }
void Hero::goHome() {
  node().setWorldPosition(home_);
  animation->face(true);
}
void Hero::shake(int vibrato) { shakeBattle(vibrato); }
void Hero::standOut(bool on) {
  // endSkill and onStateChanged call this whether or not the hero stands out; without a real
  // change the layer stays and no signal goes out.
  if (std::exchange(standsOut_, on) == on) return;
  setLayer(node(), on ? Layer::Hero : Layer::Player);
  if (bool isRova = course().isRova; isRova || Runtime::current().sceneName() == "tutorial")
    signal<ScreenDarkenSignal>().dispatch({on, isRova});
}
Vec2 Hero::randomPlace() {
  auto* grid = pathfinder();
  Vec2 at;
  for (int tries = 0; tries < 50; tries++) {
    if (auto* battle = runningBattle(); battle && battle->Map) at = battle->Map->RandomPointInBox();
    else at = {random().range(-2.f, 7.f), random().range(-2.f, 2.f)};
    if (!grid || grid->inBounds(at)) return at;
  }
  // grid cannot be null here: without one, the first try has already returned.
  if (auto cell = grid->findNodeFixStuck()) return *cell;  // the map's box lies off its grid
  return at;
}
// Counts the candidates, then walks them again to the drawn one. Both passes must apply the same
// tests, and chosen-- must stay last so that only candidates are counted: with a draw of 1, the
// first candidate lowers it to 0 and the second is returned.
Actor* randomEnemyInView(const Actor& actor, const Actor* except) {
  int many = 0;
  eachEnemyInView(actor, [&](Actor& a) { many += &a != except; });
  int chosen = many > 0 ? random().range(0, many) : 0;
  return actor.team().enemies.first([&](Actor& a) { return &a != except && a.isThere() && a.isVisible() && chosen-- == 0; });
}

}  // namespace Game::Combat
