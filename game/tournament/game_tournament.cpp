/*
 * Runs one fight for a place of the maze, from the choice of place and heroes to the settled
 * result. The place, its monsters and the heroes are shared through maze(): the mode fills in
 * whichever list is still empty, and the spawner, the panel and the hero setup read them. The
 * spawner takes the course of the waves from a table but the monsters from the place's own list.
 * When no monster is left and the progress is full the mode calls win(), and a result state then
 * stops the clock, settles and opens the result screen.
 */
#include "game/tournament/game_tournament.h"
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/castle/bow.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/heroes/element_controller.h"
#include "game/progression/daily_quest_controller.h"
#include "game/save/game_data.h"
#include "game/tournament/artifacts.h"
#include "game/tournament/controller.h"

namespace Game {
REGISTER(GameTournament)
REGISTER(TournamentGamePlayController)
REGISTER(TournamentMapController)
REGISTER(Tournament_MainPanel)
REGISTER(TournamentSpawner)

// Whoever starts this scene by itself fights for the first place that is open to him.
static void chooseAnyFight() {
  auto& prefs = *player().tournamentPrefs;
  if (!prefs.tournamentInfo.isInitNode) prefs.DrawMaze();
  auto& at = prefs.tournamentInfo;
  // Stops after the first level that has a fight, or where FindNode knows no further level. The
  // inner loop does not stop at a find, so with monsters in places 0 and 2, place 2 is taken.
  for (int level = at.level; maze().lstTournamentEnemySelected.empty() && prefs.FindNode(at.floor, level, 0); level++)
    for (int place = 0; place < 3; place++) {
      auto& node = *prefs.FindNode(at.floor, level, place);
      if (node.lstMonster.empty()) continue;
      maze().tournamentNodeSelected = {at.floor, level, place, TournamentNodeType(node.nodeType)};
      maze().lstTournamentEnemySelected = node.lstMonster;
    }
}

// ---- The mode.
void GameTournament::created() {
  GameModeController::created();
  ElementController::Instance()->areAllPlacesOpen = true;
  Gameplay->CreateMap();
  sound().music("bgm_gameplay", 0.5f);
}
void GameTournament::firstFrame() {
  if (maze().lstTournamentEnemySelected.empty()) chooseAnyFight();
  // Filled only when empty, so a team that was handed over stays. CreateHeroes looks heroes up in
  // this copy alone.
  if (maze().copyHeroPrefs.empty()) maze().copyHeroPrefs = heroesOfToday();
  GameModeController::firstFrame();
  heroesComeTo(_pathfinder2D);
  countTime = 0;
  counting_ = every(1, [this] { ++countTime; }, this, 1);
}
void GameTournament::frame() {
  // Both are needed: between two waves the field can be empty while the progress is still below 1.
  if (allMonstersDied() && MainPanel()->LevelProgress().value >= 1) win();
}
void GameTournament::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) {
    beginFight();
    DailyQuestController::Instance().TournamentJoined();
  }
  if (!isResult(state)) return;
  // The clock stops before countTime goes to settleVictory, so the time is final.
  counting_.cancel();
  bool isWon = state == GameStateEnum::Win;
  isWon ? settleVictory(countTime) : settleDefeat();
  UIFrame().showScreen(isWon ? ScreenIds::PopupTournamentWin : ScreenIds::PopupTournamentLose);
}

// ---- Map and heroes.
void TournamentGamePlayController::CreateMap() { map.make(*_worldTranform).setSiblingIndex(0); }
// An empty slot, or a hero whose id is not in the day's copy, is passed over, and the other slots
// still get theirs.
void TournamentGamePlayController::CreateHeroes() {
  for (auto& slot : player().SelectHeroPrefs->SlotHeroPrefs)
    if (auto hero = slot.IsEmpty() ? nullptr : findBy(maze().copyHeroPrefs, &PrefsV1::HeroPrefs::Id, slot.HeroId))
      appear(hero);
}
Node& TournamentGamePlayController::placeHero(const Prefab& prefab, const Hero& hero) {
  Node& made = GameplayController::placeHero(prefab, hero);
  made.add<Combat::ArtifactBuffPassive>();
  return made;
}
void TournamentMapController::CreateCastle() {
  makeCastle(objCastle_tournament);
  // Ten stages share a region: stages 1 to 10 give 0, stage 11 gives 1. A castle without a token
  // of that name stays as it is.
  int region = (player().AdventurePrefs->CurrentStageId - 1) / 10;
  if (Node* token = CastleObject->find("eff_" + std::to_string(region))) token->setActive(true);
}

// ---- The panel.
void Tournament_MainPanel::firstFrame() {
  Adventure_MainPanelController::firstFrame();
  auto& at = maze().tournamentNodeSelected;
  // Floors count from 0 and are shown from 1, while the level is shown as stored: floorID 0 with
  // levelID 3 ends in "1 - 3".
  _tmpStage->set(translate("Tournament/floor_name") + " " + std::to_string(at.floorID + 1) + " - " +
                 std::to_string(at.levelID));
}
void Tournament_MainPanel::pause() { signal<PopupTournamentPause_Signal>().dispatch(); }

// ---- Monsters.
static std::string tableOf(TournamentNodeType type) {
  if (type == TournamentNodeType::boss) return "DB_Map_Boss";
  std::string kind = type == TournamentNodeType::darkside ? "DarkSide" : "BattleField";
  return "DB_Map_" + kind + "_0" + std::to_string(random().range(1, 6));
}
void TournamentSpawner::firstFrame() {
  WaveSpawner::firstFrame();
  auto& at = maze().tournamentNodeSelected;
  // Each floor starts ten rows further on: level 3 of floor 2 reads row 23.
  setStage(loadTable<DB_Map_Tournament>(tableOf(at.nodeSelected)).Get(at.levelID + at.floorID * 10));
  heartOfEarth_ = ownedArtifact(ArtifactType::HeartOfEarth);
  bloodGem_ = ownedArtifact(ArtifactType::BloodGem);
}
// The entry's Id only tells whether a leader is meant: "B" at a boss, "E" on the dark side. The
// leader is the last of the list, so of four monsters the leader gets index 3 and the others draw
// from 0 to 2. Other fights draw from the whole list.
Combat::Actor* TournamentSpawner::bring(const DB_Monster_Map_Model& entry, float x, float y, int lane) {
  auto& all = maze().lstTournamentEnemySelected;
  if (all.empty()) return nullptr;
  auto type = maze().tournamentNodeSelected.nodeSelected;
  bool hasLeader = type == TournamentNodeType::darkside || type == TournamentNodeType::boss;
  bool isLeader = entry.Id == (type == TournamentNodeType::boss ? "B" : "E");
  int last = int(all.size()) - 1;
  int place = !hasLeader ? random().range(0, last + 1) : isLeader ? last : random().range(0, last);
  auto& who = all[std::size_t(place)];
  auto* actor = Game_SpawnController::Spawn(who.id, Combat::elementOf(wordOf(who.elemental)), stage(), x, y, lane);
  if (actor && heartOfEarth_) {  // a used monster keeps its base numbers, and loses what was added to them
    // The share is negated: 0.2 in the table takes a fifth off through PercentAdd.
    auto weaken = [&](Combat::StatKey key, float share) {
      actor->stats->addModifier(key, {-share, Combat::StatModType::PercentAdd}, this);
    };
    weaken(Combat::StatKey::MOVE_SP, heartOfEarth_->value);
    weaken(Combat::StatKey::ARMOR, heartOfEarth_->value2);
  }
  return actor;
}
Combat::Actor* TournamentSpawner::Spawn(const Prefab& prefab, Combat::Element element, const DB_Map_Model& stage,
                                        Vec2 position, bool increaseSpawnCounter) {
  auto* actor = WaveSpawner::Spawn(prefab, element, stage, position, increaseSpawnCounter);
  if (actor && bloodGem_)
    after(
        1.5f,
        [monster = Ref<Combat::Actor>(actor)] {
          // The bow is looked up when the delay is over, not at the spawn; by then the battle may
          // have ended or the monster died, and the effect is left out.
          auto* bow = runningBattle() ? runningBattle()->Bow.get() : nullptr;
          if (monster && !monster->isDie && monster->status && bow)
            monster->status->add(bow, maze().objEffectBleedingBloodGem, true);
        },
        this);
  return actor;
}

}  // namespace Game
