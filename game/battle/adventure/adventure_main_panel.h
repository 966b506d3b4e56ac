#pragma once
// The panel of an adventure stage: also its number, the monsters left, double speed, and the switches that replay a stage or
// go on to the next by themselves.
#include "game/battle/main_panel_controller.h"

namespace Game {

class Adventure_MainPanelController : public Game_MainPanelController {
 public:
  PROPS(Adventure_MainPanelController, Game_MainPanelController)
  PROP(Ref<LocalizedText>, _tmpStage);
  PROP(Ref<Text>, _tmpMonster);
  PROP(Ref<Image>, _imgAutoButton);
  PROP(Sprite, _onAutoSprite);
  PROP(Sprite, _offAutoSprite);
  PROP(Ref<Node>, _btnSpeedX2);
  PROP(Ref<Node>, _btnAutoRepeat);
  PROP(Ref<Node>, _btnAutoNext);
  PROP(Ref<Node>, _btnPause);
  PROP(Ref<Image>, _imgSpeedX2);
  PROP(Ref<Image>, _imgAutoRepeat);
  PROP(Ref<Image>, _imgAutoNext);
  ACTION(OnButtonSpeedX2);
  ACTION(OnButtonAutoRepeat);
  ACTION(OnButtonAutoNext);

  int MonsterDied() const { return _monsterDied; }
  void SetAutoRepeat(bool isEnable);  // one of the two at most is on
  void SetAutoNext(bool isEnable);

  void propertiesSet() override;
  void firstFrame() override;
  void pause() override;
  void SetSpriteAutoButton() override;
  ButtonSkillHero* CreateButton(Combat::Actor& actor) override;

 protected:
  virtual int stageNumber() const;
  virtual void ButtonSpeedX2();
  virtual void ButtonAutoRepeat();
  virtual void ButtonAutoNext();
  void SetTimeScale(float timeScale);

 private:
  void showMonstersLeft();
  int _totalMonster = 0, _monsterDied = 0;
};

// The speed that the player has chosen and may use: 1, or that of his VIP level.
float chosenGameSpeed();
bool isAutoFeatureShown();  // automatic play and double speed

}  // namespace Game
