/*
 * Turns the saved VIP level into benefits and raises that level when the player's points allow.
 * Initialize reads the stats of the current level. CheckVip climbs, rebuilds the benefits, and
 * then announces the upgrade and hands over the gifts.
 */
#include "game/shop/vip_controller.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/shop/vip_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_vip.h"
#include "game/tables/keys/vip_stat_key.h"
#include "game/ui/reward_popups.h"

namespace Game {

VipController& VipController::Instance() { return Runtime::current().state<VipController>(); }

void VipController::Initialize() {
  // Starting from the defaults clears the old stats, even when no row is found.
  vipBenefitModel = {};
  int level = GameData::Instance()->VipPrefs->Level;
  // Rows count from 0 and levels from 1: level 3 reads GetVip(2), and level 0 keeps the defaults.
  auto* row = level > 0 ? Dataconnector::Instance().DB_Vip->GetVip(level - 1) : nullptr;
  if (!row) return;
  auto set = [&](auto& field, const char* key) {
    using T = std::remove_reference_t<decltype(field)>;
    // A stat missing from the row keeps its default.
    auto* line = row->Stats.find(std::string(key));
    if (!line) return;
    if constexpr (std::is_same_v<T, bool>) field = int(line->Value) == 1;
    else field = T(line->Value);
  };
  auto& m = vipBenefitModel;
  set(m.BonusEnergy, VipStatKey::BonusEnergy);
  set(m.BonusHeroInventorySlot, VipStatKey::BonusHeroInventorySlot);
  set(m.BonusAdventureGoldMultiplier, VipStatKey::BonusAdventureGoldMultiplier);
  set(m.BonusGameTimeScale, VipStatKey::BonusGameTimeScale);
  set(m.BonusTurnGoldDungeon, VipStatKey::BonusTurnGoldDungeon);
  set(m.BonusTurnMaterialDungeon, VipStatKey::BonusTurnMaterialDungeon);
  set(m.BonusTurnFragmentDungeon, VipStatKey::BonusTurnFragmentDungeon);
  set(m.BonusAutoNextStage, VipStatKey::BonusAutoNextStage);
  set(m.BonusAutoRepeatStage, VipStatKey::BonusAutoRepeatStage);
  set(m.BonusUnlockDailyRefreshPrimitiveMaze, VipStatKey::BonusUnlockDailyRefreshPrimitiveMaze);
}

bool VipController::CheckVip() {
  if (!(currentScene() & (inMenu | inHome))) return false;  // elsewhere nothing shows the gifts: they wait
  auto& data = *GameData::Instance();
  std::vector<RewardLine> gifts;
  int before = data.VipPrefs->Level, points = data.GetCurrencyValue(EnumCurrency::Vip_Point);
  // A reference, so each step changes the saved level. At level 1 with 500 points, and rows 1, 2
  // and 3 asking 300, 500 and 900, it ends at 3.
  for (int& level = data.VipPrefs->Level; level < Global::MaxVip; level++) {
    auto* row = Dataconnector::Instance().DB_Vip->GetVip(level);
    if (!row || points < row->Point) break;
    gifts.insert(gifts.end(), row->InstantRewards.begin(), row->InstantRewards.end());
  }
  if (data.VipPrefs->Level == before) return false;
  // Must come before the signal, so that listeners find the new benefits.
  Initialize();
  signal<VipUpgradeSuccessSignal>().dispatch();
  if (!gifts.empty()) signal<RewardPopupSignal>().dispatch(gifts);
  return true;
}

}  // namespace Game
