#pragma once
// The controller of a battle scene, one for each way to fight. The services of the battle find each other through it; it
// makes the screens, and shows what a hit did.
//
// How a battle begins: the services are created, then the mode, which makes screens and map. First frames: the mode listens,
// the spawner reads its stage, the panel starts the banner; last the map makes the castle and tells MapSignal, at which the
// heroes come. The banner ends after 2.5 s and sets the state Start.
#include "engine/templates/pool.h"
#include "engine/tree/camera.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/game_state_controller.h"
#include "game/heroes/skill_input_ctrl.h"
#include "game/ui/scene_screens.h"

namespace Game {

class Game_MainPanelController;

class GameModeController : public BaseBehaviour, public IGameComponent {
 public:
  PROPS(GameModeController, BaseBehaviour)
  PROP(Maybe<Ref<Camera>>, _mainCamera);
  PROP(Maybe<Ref<Camera>>, _heroCamera);
  PROP(std::vector<std::string>, defaultUISettings);  // the screens of the battle
  PROP(Maybe<Ref<SkillInputCtrl>>, _skillInputCtrl);
  PROP(Prefab, _floatingTextHealth);
  PROP(Prefab, _criticalText);
  PROP(Prefab, _missText);

  static GameModeController* Instance();  // of the running battle, or null
  ScreenFrame& UIFrame() const { return *_uiFrame; }
  Game_MainPanelController* MainPanel() const { return _mainPanel; }
  Game::SkillInputCtrl* SkillInputCtrl() const { return _skillInputCtrl; }
  int countTime = 0;
  float startTimePlayGame = 0, endTimePlayGame = 0;
  float TotalTimeGamePlay() const { return endTimePlayGame - startTimePlayGame; }

  void showBars(Combat::Actor& wall) override;
  ButtonSkillHero* makeButton(Combat::Actor& hero) override;
  void collectCoin(int value) override;

  void created() override;
  void firstFrame() override;
  int startPriority() const override { return -10; }

 protected:
  virtual void OnGameStateChanged(GameStateEnum) {}
  void beginFight();  // Start: the clock, the progress and the spawner
  bool allMonstersDied() const;
  void win();                         // unless the battle is decided already
  void landCoins();                   // those in the air count, too
  void heroesComeTo(Ref<Node> grid);  // as soon as the castle stands

 private:
  void OnHitCombat(const Combat::HitEvent& hit);
  void warnOfFall();  // red edges at blows on a ruined wall
  Ref<ScreenFrame> _uiFrame;
  Ref<Game_MainPanelController> _mainPanel;
  double warnAgain_ = 0;
};

}  // namespace Game
