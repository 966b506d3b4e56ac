#pragma once
// What the player's VIP level allows:   VipController::Instance().vipBenefitModel.BonusGameTimeScale
#include "engine/signal.h"
#include "game/prelude.h"

namespace Game {

struct VipBenefitModel {
  int BonusEnergy = 0, BonusHeroInventorySlot = 0;
  float BonusAdventureGoldMultiplier = 0;
  int BonusTurnGoldDungeon = 0, BonusTurnMaterialDungeon = 0, BonusTurnFragmentDungeon = 0;
  float BonusGameTimeScale = 1;
  bool BonusAutoRepeatStage = false, BonusAutoNextStage = false, BonusUnlockDailyRefreshPrimitiveMaze = false;
};

struct VipUpgradeSuccessSignal : Signal<> {};

class VipController {
 public:
  static VipController& Instance();
  VipController() { Initialize(); }
  void Initialize();  // anew from the current level
  bool CheckVip();    // raises the level as far as the points allow, and gives what the new levels bring
  VipBenefitModel vipBenefitModel;
};

}  // namespace Game
