#pragma once
// The fight for one place of the maze: the waves of the adventure, sent by the table of its kind and level, with the
// monsters that live there; the day's heroes, artifacts and wounds.
#include "game/battle/adventure/adventure_main_panel.h"
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/combat/field/map_controller.h"
#include "game/tables/db_artifact.h"

namespace Game {

struct PopupTournamentPause_Signal : Signal<> {};

class GameTournament : public GameModeController {
 public:
  PROPS(GameTournament, GameModeController)
  PROP(Ref<Node>, _pathfinder2D);
  void created() override;
  void firstFrame() override;
  void frame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;

 private:
  JobHandle counting_;  // seconds, into countTime
};

class TournamentGamePlayController : public GameplayController {
 public:
  PROPS(TournamentGamePlayController, GameplayController)
  PROP(Prefab, map);
  void CreateMap() override;
  void CreateHeroes() override;  // also those of today, and on places that the adventure has not opened yet
  Node& placeHero(const Prefab& prefab, const Hero& hero) override;
};

class TournamentMapController : public MapController {
 public:
  PROPS(TournamentMapController, MapController)
  PROP(Prefab, objCastle_tournament);

 protected:
  void CreateCastle() override;
};

class Tournament_MainPanel : public Adventure_MainPanelController {
 public:
  PROPS(Tournament_MainPanel, Adventure_MainPanelController)
  void firstFrame() override;
  void pause() override;

 protected:
  void ButtonAutoRepeat() override { _btnAutoRepeat->setActive(false); }
  void ButtonAutoNext() override { _btnAutoNext->setActive(false); }
};

class TournamentSpawner : public WaveSpawner {  // the table says when, where and how many; the place in the maze says who
 public:
  PROPS(TournamentSpawner, WaveSpawner)
  using Game_SpawnController::Spawn;
  Combat::Actor* Spawn(const Prefab& prefab, Combat::Element element, const DB_Map_Model& stage, Vec2 position,
                       bool increaseSpawnCounter) override;
  void firstFrame() override;

 protected:
  Combat::Actor* bring(const DB_Monster_Map_Model& entry, float x, float y, int lane) override;

 private:
  const DB_Artifact_Model *heartOfEarth_ = nullptr, *bloodGem_ = nullptr;
};

}  // namespace Game
