#pragma once
// The panel of the realm's battles: also its level, the coins of Valan, and the gauge that souls fill until the boss comes.
#include "game/battle/battle_panel.h"
#include "game/battle/realm/soul_drops.h"

namespace Game {

class ValanRealmMode_MainPanelController : public BattlePanelController {
 public:
  PROPS(ValanRealmMode_MainPanelController, BattlePanelController)
  PROP(Ref<LocalizedText>, _tmpStage);
  PROP(Ref<Node>, _btnAutoRepeat);
  PROP(Ref<Node>, _btnAutoNext);
  PROP(Ref<Node>, _btnPause);
  PROP(Ref<Image>, _imgAutoRepeat);
  PROP(Ref<Image>, _imgAutoNext);
  PROP(Ref<MonsterPower>, monsterPower);
  PROP(Ref<CoinGroup>, valanCoin);
  PROP(Ref<Text>, txtValanCoin);
  PROP(Ref<Effect>, fxCollectSoul);
  ACTION(OnButtonAutoNext);

  void propertiesSet() override;
  void firstFrame() override;
  void OnGameStateChanged(GameStateEnum state) override;
  void pause() override;
  void CollectValanCoin(int coinValue) override;
  void CollectSoul() override;
  Vec2 valanCoinPlace() const;  // in the world
  Node& soulGoal();             // in the world, too

 private:
  void SetAutoNext(bool on);
  Ref<Node> soulGoal_;
  int totalMonster_ = 0, monsterDied_ = 0, numberSoul_ = 0;
};

}  // namespace Game
