#pragma once
// A new player's first battle. A great castle and four heroes that he does not own yet show him what is ahead of him; the
// panel explains wall, mana and bow before the monsters come.
#include "game/battle/adventure/adventure_main_panel.h"
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/adventure/game_adventure.h"
#include "game/save/records/hero_prefs.h"

namespace Game {

class TutorialScene : public GameAdventure {
 public:
  PROPS(TutorialScene, GameAdventure)
  PROP(std::vector<PrefsV1::HeroPrefs>, _defaultHeroes);
  int castleTier(int) const override { return 9; }
  void created() override;
  void firstFrame() override;

 protected:
  void OnGameStateChanged(GameStateEnum state) override;

 private:
  void strengthen();
};

class TutorialSpawner : public WaveSpawner {
 public:
  PROPS(TutorialSpawner, WaveSpawner)
  void firstFrame() override;
  void StopSpawn() override { stopRoutines(); }

 protected:
  int laneOf(const DB_Monster_Map_Model& entry, int drawn, int place) const override;
};

class Tutorial_MainPanelController : public Adventure_MainPanelController {
 public:
  PROPS(Tutorial_MainPanelController, Adventure_MainPanelController)
  PROP(Ref<Node>, _castleUI);
  PROP(Ref<Node>, _tutorialHp);
  PROP(Ref<Node>, _tutorialMp);
  PROP(Ref<Node>, _skipTutorial);
  ACTION(ButtonSkipTutorial);
  void firstFrame() override;
  void StageStartAnimation() override;
  void pause() override {}
  void OnGameStateChanged(GameStateEnum state) override;
};

}  // namespace Game
