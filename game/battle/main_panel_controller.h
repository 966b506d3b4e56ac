#pragma once
// The panel of a battle: bars of the wall, progress, gold, the heroes' skills, pause and automatic play. Each mode has its
// own.
#include "engine/templates/template.h"
#include "engine/ui/screens.h"
#include "game/battle/coin_group.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/vitals/bars.h"

namespace Game {

class ButtonSkillHero;
class PoolController;
class PoolObject;

class Game_MainPanelController : public Panel<> {
 public:
  PROPS(Game_MainPanelController, ScreenController)
  PROP(Ref<Node>, _skillPanel);
  PROP(Prefab, _skillButtonTemplate);
  PROP(Ref<Combat::HealthBarUI>, _healthBarUI);
  PROP(Ref<Combat::ManaBarUI>, _manaBarUI);
  PROP(Ref<Text>, _tmpGold);
  PROP(Ref<ProgressBar>, _levelProgress);
  PROP(Maybe<Ref<Node>>, _stageStart);
  PROP(Ref<CoinGroup>, _coinGroup);
  PROP(Ref<Node>, _iconCastleTrans);

  ProgressBar& LevelProgress() const { return *_levelProgress; }
  Node& IconCastleTransform() const { return *_iconCastleTrans; }
  Combat::HealthBarUI& HealthBar() const { return *_healthBarUI; }
  Combat::ManaBarUI& ManaBar() const { return *_manaBarUI; }
  Vec2 coinPlace() const;  // of the counter, in the world

  virtual void OnGameStateChanged(GameStateEnum state);
  virtual void ShowBloodWarning();
  virtual void StageStartAnimation();  // the banner; at its end the battle starts
  virtual void StartLevelProgress();
  virtual void CollectCoin(int coinValue);
  virtual void CollectValanCoin(int) {}
  virtual void CollectSoul() {}
  virtual ButtonSkillHero* CreateButton(Combat::Actor& actor);
  virtual void SetSpriteAutoButton() {}
  virtual void pause() {}  // opens the pause window of the mode
  ACTION(ButtonPause);
  ACTION(ButtonAuto);

  void firstFrame() override;
  void frame() override;

 protected:
  IGameComponent& GameComponent() const { return *gameComponent_; }
  void scaleBanner(float from, float to);

 private:
  Routine showBanner();
  IGameComponent* gameComponent_ = nullptr;
  Ref<PoolController> _warningPool;
  Ref<PoolObject> _warningObject;
  TweenHandle _tweenProgress;
  bool isHurried_ = false;
};

}  // namespace Game
