#pragma once
// The panel of an adventure stage: also its number, the monsters left, and the switches that replay a stage or go on to the
// next by themselves.
#include "game/battle/battle_panel.h"

namespace Game {

class Adventure_MainPanelController : public BattlePanelController {
 public:
  PROPS(Adventure_MainPanelController, BattlePanelController)
  PROP(Ref<LocalizedText>, _tmpStage);
  PROP(Ref<Text>, _tmpMonster);
  PROP(Ref<Node>, _btnAutoRepeat);
  PROP(Ref<Node>, _btnAutoNext);
  PROP(Ref<Node>, _btnPause);
  PROP(Ref<Image>, _imgAutoRepeat);
  PROP(Ref<Image>, _imgAutoNext);
  ACTION(OnButtonAutoRepeat);
  ACTION(OnButtonAutoNext);

  int MonsterDied() const { return _monsterDied; }
  void SetAutoRepeat(bool isEnable);  // one of the two at most is on
  void SetAutoNext(bool isEnable);

  void propertiesSet() override;
  void firstFrame() override;
  void pause() override;
  void OnGameStateChanged(GameStateEnum state) override;

 protected:
  virtual int stageNumber() const;
  virtual void ButtonAutoRepeat();
  virtual void ButtonAutoNext();

 private:
  void showMonstersLeft();
  Routine remindOfBow();
  int _totalMonster = 0, _monsterDied = 0;
};

}  // namespace Game
