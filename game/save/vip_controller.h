#pragma once
// What the player's VIP level allows:   VipController::Instance().vipBenefitModel.BonusGameTimeScale
// The level follows from all VIP points ever earned; whoever credits some asks for CheckVip() afterwards.
#include "engine/globals/signal.h"
#include "engine/ui/screens.h"
#include "game/tables/reward.h"

namespace Game {

struct VipBenefitModel {
  int BonusEnergy = 0, BonusHeroInventorySlot = 0;
  float BonusAdventureGoldMultiplier = 0;
  int BonusTurnGoldDungeon = 0, BonusTurnMaterialDungeon = 0, BonusTurnFragmentDungeon = 0;
  float BonusGameTimeScale = 1;
  bool BonusAutoRepeatStage = false, BonusAutoNextStage = false, BonusUnlockDailyRefreshPrimitiveMaze = false;
};

struct VipUpgradeSuccessSignal : Signal<> {};
// Shows the gifts of new levels. They are the player's already.
struct GiftVipRewardPopupProperties : WindowProperties {
  GiftVipRewardPopupProperties(int vipLevelStart, std::vector<RewardLine> rewards, std::function<void()> onClosePopup = {})
      : VipLevelStart(vipLevelStart), Rewards(std::move(rewards)), OnClosePopup(std::move(onClosePopup)) {}
  int VipLevelStart;  // before the raise
  std::vector<RewardLine> Rewards;
  std::function<void()> OnClosePopup;
};
struct GiftVipRewardPopupSignal : Signal<GiftVipRewardPopupProperties> {};

class VipController {
 public:
  static VipController& Instance();
  void Initialize();  // anew from the current level; Instance does it when that has changed
  bool CheckVip();    // raises the level as far as the points allow, and gives what the new levels bring
  VipBenefitModel vipBenefitModel;

 private:
  void OnVipUpgradeSuccess(int vipLevelStart);
  int level_ = 0;
};
constexpr int vipTier(int level) { return 1 + (level >= 4) + (level >= 7) + (level >= 10); }  // each has its crest
int vipGold(int gold);     // what the level adds to gold that is found in battle
int advertGold(int gold);  // and what a short break adds then

}  // namespace Game
