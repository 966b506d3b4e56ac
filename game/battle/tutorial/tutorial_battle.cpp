/*
 * Runs the adventure mode with fixed content: stage 0 on Easy, a wall and a bow with inflated
 * stats, and heroes built from a list in the scene. The scene prepares the castle and the heroes
 * when the state turns to Start, the spawner takes its monsters from a table of its own, and the
 * panel holds back the start animation until its last notice is done. Skipping stops the spawner,
 * locks the actors of both sides and leaves for the level map.
 */
#include "game/battle/tutorial/tutorial_battle.h"
#include "engine/platform/sound.h"
#include "engine/tree/schedule.h"
#include "game/battle/gameplay_controller.h"
#include "game/castle/bow.h"
#include "game/castle/wall.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/vitals/health.h"
#include "game/heroes/hero.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/ui/scene_loader.h"

namespace Game {
REGISTER(TutorialScene)
REGISTER(TutorialSpawner)
REGISTER(Tutorial_MainPanelController)

using Combat::StatKey;
using Tag = ScriptTutorial::Tag;

// ---- The battle.
void TutorialScene::created() {
  // Written before the base's created(), so whatever looks up the stage from there on finds this
  // one.
  auto& adventure = *player().AdventurePrefs;
  adventure.CurrentDifficulty = DifficultyType::Easy;
  adventure.CurrentStageId = 0;
  GameAdventure::created();
}
void TutorialScene::firstFrame() {
  GameModeController::firstFrame();
  signal<Combat::ActorSpawnedSignal>().add(this, [this](Combat::Actor& actor) {
    auto* hero = dynamic_cast<Combat::Hero*>(&actor);
    if (!hero) return;
    float cooldown = hero->_id == "Fara" ? 6 : hero->_id == "Kana" || hero->_id == "Kado" || hero->_id == "Oro" ? 8 : 0;
    // Fara gets 6, the three others named get 8, and anyone else keeps the cooldown he came with.
    // The Ref is tested later because the hero may be gone when the two seconds are over.
    if (cooldown > 0)
      after(
          2,
          [hero = Ref<Combat::Hero>(hero), cooldown] {
            if (hero) hero->stats->setBase(StatKey::CD_SKILL, cooldown);
          },
          this);
  });
}
void TutorialScene::OnGameStateChanged(GameStateEnum state) {
  if (state == GameStateEnum::Start) {
    strengthen();
    _pathfinder2D->setActive(true);
    sound().play("game_start");
    std::vector<GameplayController::Hero> team;
    // Each hero is copied into a new record, so what the battle does to it leaves the scene's list
    // as it was.
    for (auto& hero : _defaultHeroes) team.push_back(std::make_shared<PrefsV1::HeroPrefs>(hero));
    Gameplay->CreateTutorialHeroes(team);
  }
  GameAdventure::OnGameStateChanged(state);
}
// For this battle alone: nothing of it is the player's.
void TutorialScene::strengthen() {
  if (Bow) Bow->stats->setBase(StatKey::DMG, 2999);
  if (!Wall) return;
  Wall->stats->setBase(StatKey::ARMOR, 1'000'000);
  Wall->stats->setBase(StatKey::HP, 1'000'000);
  Wall->stats->setBase(StatKey::MP, 100'000);
  // Comes after the new HP and MP, so that it fills up to them.
  Wall->fill();
}

// ---- Its monsters.
void TutorialSpawner::firstFrame() {
  WaveSpawner::firstFrame();
  auto* stage = loadTable<DB_Map>("DB_Map_Tutorial").Get(0);
  if (!stage) fail("the first battle has no monsters");
  setStage(*stage);
}
int TutorialSpawner::laneOf(const DB_Monster_Map_Model& entry, int drawn, int place) const {
  // Places 0, 1 and 2 give lanes 0, 3 and 6.
  return entry.Id.starts_with('E') ? 3 * place : drawn;  // elites need room
}

// ---- Its panel.
void Tutorial_MainPanelController::firstFrame() {
  Adventure_MainPanelController::firstFrame();
  liftAbove(*_skipTutorial, ScreenFrame::Tutorial + 1);  // who knows the game need not listen
  TutorialController::Instance().asks(
      *this, {{.step = Tag::NoticeHp, .target = Ref<Node>(HealthBar().node()), .place = _tutorialHp},
              {.step = Tag::NoticeMp, .target = Ref<Node>(ManaBar().node()), .place = _tutorialMp},
              {.step = Tag::NoticeControl},
              {.step = Tag::NoticeStart, .then = [this] { Adventure_MainPanelController::StageStartAnimation(); }}});
}
void Tutorial_MainPanelController::StageStartAnimation() {
  // NoticeStart's .then calls the base directly and so does not depend on this test. If the notice
  // was completed earlier, the animation runs at once.
  if (TutorialController::Instance().IsComplete(Tag::NoticeStart)) Adventure_MainPanelController::StageStartAnimation();
}
void Tutorial_MainPanelController::OnGameStateChanged(GameStateEnum state) {
  Adventure_MainPanelController::OnGameStateChanged(state);
  if (isResult(state)) _skipTutorial->setActive(false);
}
void Tutorial_MainPanelController::ButtonSkipTutorial() {
  _skipTutorial->setActive(false);
  GameComponent().Spawner->StopSpawn();
  // endFirstBattle() runs first, as the argument, and returns the gold to set.
  player().SetCurrency(EnumCurrency::Gold, TutorialController::Instance().endFirstBattle());
  for (auto* team : {&Combat::battlefield().monsters, &Combat::battlefield().castle})
    team->allies.each([](Combat::Actor& actor) { actor.lock(true); });
  FirebaseHandler::Instance()->TutorialSkip();
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}

}  // namespace Game
