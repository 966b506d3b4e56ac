/*
 * Turns the artifacts owned today into effects in a fight. In its first frame a carrier walks the
 * owned list, looks each id up in the artifact table and applies the row according to its own
 * actor type: as a changed number, a status on its shots, a timer, or a listener to health or
 * hits. This happens once, so an artifact gained later does not reach a carrier that has already
 * started. The tournament passive works apart from that: it asks for two rare artifacts at its
 * start and acts when a hero's skill completes.
 */
#include "game/tournament/artifacts.h"
#include "engine/globals/random.h"
#include "engine/tree/schedule.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/castle/bow.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/status/status_component.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/roster/skill_objects.h"
#include "game/save/records/tournament_every_day.h"
#include "game/tables/dataconnector.h"
#include "game/tournament/controller.h"
#include "game/tournament/game_tournament.h"
#include "game/tournament/tournament_wall.h"

namespace Game {

// Ids without a row in the table are passed over, so the test gets a real row. When several match,
// the order of the list decides; null means that none did.
template <class Test> static const DB_Artifact_Model* firstOwned(Test&& test) {
  for (auto& owned : player().tournamentTournamentEveryDay->lstArtifact)
    if (auto* row = tables().DB_Artifact->GetArtifactModel(owned.id); row && test(*row)) return row;
  return nullptr;
}
const DB_Artifact_Model* ownedArtifact(ArtifactType type) {
  return firstOwned([=](auto& row) { return row.artifactType == type; });
}
// Both conditions must hold for the same row; the pointer found, or null, becomes the answer.
bool ownsArtifact(ArtifactType type, ArtifactRarity rarity) {
  return firstOwned([=](auto& row) { return row.artifactType == type && row.artifactRarity == rarity; });
}

namespace Combat {
REGISTER(TourStatusDamageEffect)
REGISTER(TourStatusDeBuffArmorEffect)
REGISTER(ArtifactBuffPassive)
REGISTER(PrimitiveArtifactPassive)

void TourStatusDamageEffect::apply(Actor& attacker, Actor& defender) {
  // exchange returns the old flag, so the stat is read at the first hit and kept; later changes of
  // it do not count. _chance has to be set before the base class applies the status.
  if (!std::exchange(isGetChance, true)) _chance = attacker.stat(chance());
  StatusDamageEffect::apply(attacker, defender);
}

// ---- Heroes, bow and wall.
void ArtifactBuffPassive::firstFrame() {
  actor_ = need<Actor>();
  for (auto& owned : player().tournamentTournamentEveryDay->lstArtifact)
    if (auto* row = tables().DB_Artifact->GetArtifactModel(owned.id)) apply(*row);
}
// The base itself is rewritten, so shares compound: two artifacts of 0.1 turn a base of 100 into
// 110 and then 121.
void ArtifactBuffPassive::raise(StatKey key, float share) {
  actor_->stats->setBase(key, actor_->stats->base(key) * (1 + share));
}
void ArtifactBuffPassive::add(StatKey key, float amount) {
  actor_->stats->setStat(key, actor_->stats->base(key) + amount, -Stat::largest);
}

void ArtifactBuffPassive::apply(const DB_Artifact_Model& artifact) {
  using enum ArtifactType;
  bool isHero = actor_->actorType == EActorType::Hero, isBow = actor_->actorType == EActorType::Bow,
       isWall = actor_->actorType == EActorType::Wall;
  // A bow or a wall does not match here, whatever its element.
  auto is = [&](Element element) { return isHero && actor_->actorElement == element; };
  float value = artifact.value;
  switch (artifact.artifactType) {
    case Leafsong: return isHero ? raise(StatKey::DMG, value) : void();
    // The negative share lowers the number: a value of 0.1 turns 20 into 18.
    case Bloodrage: return isHero ? raise(StatKey::CD_SKILL, -value) : void();
    case Carnyx: return is(Element::Fire) ? raise(StatKey::DMG, value) : void();
    case ChaosCube: return is(Element::Metal) ? raise(StatKey::DMG, value) : void();
    case Cinderbolt: return is(Element::Wood) ? raise(StatKey::DMG, value) : void();
    case DarkCore: return is(Element::Earth) ? raise(StatKey::DMG, value) : void();
    case CrystalTear: return is(Element::Water) ? raise(StatKey::DMG, value) : void();
    case EtherealVeil: return is(Element::Primitive) ? raise(StatKey::DMG, value) : void();
    case EarthenTalisman: return is(Element::Primitive) ? raise(StatKey::CRIT_MUL, value) : void();
    case NexusOfInsanity: return isHero ? add(StatKey::Enemy_Below_HP, value) : void();
    case EbonyGlobe: return isBow ? raise(StatKey::CRIT_MUL, value) : void();
    case EffigyOfThePanther: return isBow ? raise(StatKey::DMG, value) : void();
    case EmeraldQuill: return isWall ? raise(StatKey::ARMOR, value) : void();
    case PhylacteryOfShadows: return isWall ? add(StatKey::Decrease_Enemy_Damage, value) : void();
    case Deathrattle: return giveBack(value);
    case GoldenBelt:
      if (!is(Element::Primitive)) return;
      // The effect added next takes ARMOR_MUL as its chance at the first hit, so the number must
      // be in place by then. BookOfDreams does the same with BLEEDING_CHANCE.
      add(StatKey::ARMOR_MUL, value);
      return rideOnShots(node().add<TourStatusDeBuffArmorEffect>(), maze().objEffectDebuffArmor);
    case BookOfDreams:
      if (!isHero) return;
      add(StatKey::BLEEDING_CHANCE, value);
      return rideOnShots(node().add<TourStatusDamageEffect>(), maze().objEffectBleeding);
    case PaleMoon: return isBow ? slowWhoeverIsHit() : void();
    // The value becomes a period: 0.05 gives one of 5.
    case FinalBreath: return isBow ? rainArrows(value * 100) : void();
    case MaidenIsKiss:  // the passive below
    case MoltenOrb:     // the fountain
    case RavenIsShadow:
    case RazorClaw:  // the wall
    case BloodGem:
    case HeartOfEarth: return;  // the spawner
  }
}

// Watches the health and returns a share of what was lost. With a share of 0.1, a fall from 100 to
// 80 is a loss of 20 and ends at 82.
void ArtifactBuffPassive::giveBack(float share) {
  if (!actor_->health) return;
  lastHealth_ = actor_->currentHealth();
  actor_->health->changed.add(this, [this, share](BaseHealth& health) {
    float loss = lastHealth_ - health.current();
    // Stored before setCurrent, which may raise changed again: such an inner call sees a gain, 80
    // to 82, and stops there. It is also kept up to date outside the fight, so an old loss is not
    // given back later.
    lastHealth_ = health.current();
    bool isFighting = runningBattle()->GameState->CurrentState() == GameStateEnum::Start;
    // A carrier whose health has reached zero is not brought back.
    if (loss > 0 && health.current() > 0 && isFighting) health.setCurrent(health.current() + loss * share);
  });
}
// An actor whose attacker is not a RangeAttacker keeps the effect as a component, but no shot
// carries it.
void ArtifactBuffPassive::rideOnShots(TourStatusDamageEffect& effect, const PrefabOf<BaseStatus>& status) {
  effect._applyOrder = 0;
  effect._statusPrefab = status;
  if (auto* shooter = dynamic_cast<RangeAttacker*>(actor_->attacker)) shooter->shotEffects.push_back(effect);
}
void ArtifactBuffPassive::slowWhoeverIsHit() {
  signal<OnHitSignal>().add(this, [](const HitEvent& hit) {
    if (isMonster(hit.defender.actorType) && hit.defender.status)
      hit.defender.status->add(&hit.attacker, maze().objEffectSlow);
  });
}
void ArtifactBuffPassive::rainArrows(float period) {
  // A value of zero means no rain, not a timer without a pause.
  if (period <= 0) return;
  auto arrow = PrefabOf<Bullet>::load("skills/skillkana_red");
  auto rain = [this, arrow] {
    // The state is asked at each turn, so nothing falls before the fight has started or once it
    // has left that state.
    if (runningBattle()->GameState->CurrentState() == GameStateEnum::Start) arrowRain(*actor_, arrow);
  };
  every(period, rain, this, period);
}

// ---- After Rova's great skill.
void PrimitiveArtifactPassive::start() {
  // Outside the tournament nothing is subscribed and both flags stay false.
  if (!dynamic_cast<GameTournament*>(runningBattle())) return;
  hasArtifactBuffDamage = ownsArtifact(ArtifactType::BookOfDreams, ArtifactRarity::Rare);
  hasArtifact = hero().actorElement == Element::Primitive && ownsArtifact(ArtifactType::MaidenIsKiss, ArtifactRarity::Rare);
  signal<HeroSkillComplete>().add(this, &PrimitiveArtifactPassive::SkillComplete);
}
void PrimitiveArtifactPassive::SkillComplete(Actor& actor) {
  // hasArtifact is tested first, so no random number is drawn without it. The status below does
  // not depend on this roll.
  if (hasArtifact && random().range(0, 10) <= 4 && hero().ButtonSkill()) hero().ButtonSkill()->SetCooldownComplete();
  if (!hasArtifactBuffDamage) return;
  actor.team().allies.each([&](Actor& ally) {
    if (ally.actorType == EActorType::Hero && ally.status) ally.status->add(&ally, objDamageEffPrimitive);
  });
}

}  // namespace Combat
}  // namespace Game
