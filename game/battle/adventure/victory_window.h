#pragma once
// After a won stage: stars by the wall's health, the first-clear gems, what the battle brought, new features, the stage's
// prize.
#include "game/battle/adventure/result_window.h"

namespace Game {

struct DB_Map_Reward_Model;

class Adventure_VictoryWindowController : public AdventureResultWindow {
 public:
  PROPS(Adventure_VictoryWindowController, AdventureResultWindow)
  PROP(Ref<Figure>, _star1);
  PROP(Ref<Figure>, _star2);
  PROP(Ref<Figure>, _star3);
  PROP(Prefab, _starParticle);
  PROP(Ref<Node>, Loot);  // comes after the stars
  PROP(Ref<Node>, _btnGroup);
  PROP(Ref<Node>, _btnNext);
  PROP(Ref<Node>, _btnAdReward);
  PROP(Ref<Text>, _tmpAdGold);
  PROP(Ref<Node>, _homeButton);
  PROP(Prefab, _uiEquipmentItemDefault);
  ACTION(ButtonRestart);
  ACTION(ButtonNext);
  ACTION(ButtonHome);
  ACTION(ButtonAds);
  void back() override { ButtonHome(); }

  static int starsFor(float wallHealth) { return wallHealth >= 0.7f ? 3 : wallHealth >= 0.4f ? 2 : 1; }
  void created() override;
  void firstFrame() override;

 protected:
  void settle() override;
  void result() override;
  void showLoot() override;
  void DisplayButtons() override;
  void ShowAds() override;

 private:
  Routine show(bool goesOnThen);  // the stars one by one, then the loot
  void goOn();
  void CheckAuto();
  bool CheckTutorial();
  void recordStage();
  void report();
  void fitLoot();
  int adGold();  // what a short break is worth
  bool canTouch() const { return isClosable_ && _btnGroup->active(); }
  int stageNumber_ = 0;  // over all difficulties
  int stars_ = 0;
  std::vector<std::string> features_;           // that this victory has opened
  const DB_Map_Reward_Model* prize_ = nullptr;  // that it has brought
};

}  // namespace Game
