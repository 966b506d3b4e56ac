/*
 * Passes each game event on to the controllers that count it, and keeps no counts of its own.
 * Events arrive in two ways: through signals, which listenForCounters connects to the helpers
 * above it, or through direct calls to the public functions at the end. Each handler decides which
 * of the daily quests, achievements, battle pass and summon event hear of it.
 */
#include "game/progression/counters.h"
#include "game/progression/achievement_controller.h"
#include "game/progression/battle_pass_controller.h"
#include "game/progression/daily_quest_controller.h"
#include "game/progression/event_summon_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

namespace {
DailyQuestController& daily() { return DailyQuestController::Instance(); }
AchievementController& achievements() { return AchievementController::Instance(); }
BattlePassController& pass() { return BattlePassController::Instance(); }
EventSummonController& event() { return EventSummonController::Instance(); }

// The types do not overlap: an elite counts as an elite only, not also as a monster. A boss gets
// no achievement here, because that needs to know which boss it was and comes with
// BossKilledSignal.
void countKill(Combat::EActorType type) {
  switch (type) {
    case Combat::EActorType::Enemy:
      daily().MonsterKilled();
      achievements().Monsters();
      pass().KillMonster(1);
      event().MonsterKilled(1);
      break;
    case Combat::EActorType::Elite:
      daily().EliteKilled();
      achievements().Elites();
      break;
    case Combat::EActorType::Boss:
      daily().BossKilled();
      pass().KillBoss(1);
      break;
    default: break;
  }
}
void countBossAchievement(BossAchievement boss) {
  switch (boss) {
    case BossAchievement::Shiva: return achievements().Shiva();
    case BossAchievement::PhantomHunter: return achievements().PhantomHunter();
    case BossAchievement::Artina: return achievements().Artina();
    case BossAchievement::LavaKing: return achievements().LavaKing();
    case BossAchievement::TreeOfLife: return achievements().TreeOfLife();
  }
}
// The daily quest and the pass count before the chapter is looked at, so a chapter outside 0 to 4
// still counts for them and merely earns no achievement.
void countStage(int chapter) {
  daily().StageCompleted();
  pass().ClearStage(1);
  switch (chapter) {
    case 0: return achievements().ForestOfDeath();
    case 1: return achievements().TombOfTheKing();
    case 2: return achievements().FearOfTheSea();
    case 3: return achievements().LavaCave();
    case 4: return achievements().TheDarkLabyrinth();
  }
}
// Adds the amount and not the occasion: 250 gold puts 250 on the achievement. Other currencies are
// ignored.
void countEarned(EnumCurrency tag, int value) {
  if (tag == EnumCurrency::Gold) achievements().BigBang(value);
  if (tag == EnumCurrency::Gem) achievements().DeepPocket(value);
}
// Heroes of other rarities count for neither collection.
void countNewHero(const PrefsV1::HeroPrefs& hero) {
  if (hero.RarityType == RarityType::Rare) achievements().HeroCollection();
  if (hero.RarityType == RarityType::Legendary) achievements().MasterCollection();
}
}  // namespace

// The owner is registered with every listener. Connecting a second time would risk counting each
// event twice.
void listenForCounters(Component& owner) {
  signal<MonsterKilledSignal>().add(&owner, countKill);
  signal<BossKilledSignal>().add(&owner, countBossAchievement);
  signal<StageWonSignal>().add(&owner, countStage);
  signal<BowAwakenedSignal>().add(&owner, [](int tier) { achievements().BowUp(tier); });
  signal<WallAwakenedSignal>().add(&owner, [](int tier) { achievements().WallUp(tier); });
  signal<CardTriedSignal>().add(&owner, [] { pass().UpgradeProphecyCard(1); });
  signal<CurrencyEarnedSignal>().add(&owner, countEarned);
  signal<HeroGeneratedSignal>().add(&owner, countNewHero);
}

void countDungeonWon(Dungeon dungeon) {
  switch (dungeon) {
    case Dungeon::Gold:
      daily().DungeonGoldCompleted();
      pass().CompleteDungeonGold(1);
      event().GoldDungeonCompleted(1);
      break;
    case Dungeon::Material:
      daily().DungeonMaterialCompleted();
      pass().CompleteDungeonMaterial(1);
      event().MaterialDungeonCompleted(1);
      break;
    // Fragment dungeons count for the battle pass alone.
    case Dungeon::Fragment: pass().CompleteDungeonFragment(1); break;
  }
}
void countRealmBattle(bool isWon) {
  // Counts lost battles too; only the achievement below needs a win.
  pass().CompleteDarkRift(1);
  if (isWon) achievements().BeStronger();
}
// Adds one per call, so a summon of ten cards needs ten calls to count as ten.
void countHeroRevealed() {
  daily().HeroSummon();
  achievements().SummonHeroes();
  pass().SummonHero(1);
  event().SummonHero(1);
}
void countHeroImproved() {
  daily().HeroLevelUp();
  pass().UpgradeHero(1);
}
void countHeroesFused() {
  achievements().FusionHeroes();
  pass().FusionHero(1);
}

}  // namespace Game
