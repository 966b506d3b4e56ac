/*
 * Turns the saved VIP level into benefits, and raises that level when the points allow it. Readers
 * come through Instance, which compares the level the benefits were built for with the saved one
 * and calls Initialize when they differ. CheckVip climbs the table and leaves the rest to
 * OnVipUpgradeSuccess, which rebuilds the benefits, credits the gifts, saves and then signals.
 * Table rows count from 0: row n holds the price and the gifts of level n + 1.
 */
#include "game/save/vip_controller.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_vip.h"
#include "game/tables/formula.h"
#include "game/tables/keys/vip_stat_key.h"

namespace Game {

static int vipLevel() {
  auto& vip = player().VipPrefs;
  return vip ? vip->Level : 0;  // others of the save may be read first
}
VipController& VipController::Instance() {
  auto& only = Runtime::current().state<VipController>();
  if (only.level_ != vipLevel()) only.Initialize();
  auto& speed = only.vipBenefitModel.BonusGameTimeScale;
  // Adventure progress can grant double speed without VIP. This is asked on each call, after a
  // possible rebuild, because Initialize puts the speed back to 1. A speed that VIP has already
  // raised above 1 is kept.
  if (auto& adventure = player().AdventurePrefs; speed <= 1 && adventure && adventure->SpeedX2Unlocked()) speed = 2;
  return only;
}

int vipGold(int gold) {
  return Formula::nearest(VipController::Instance().vipBenefitModel.BonusAdventureGoldMultiplier * float(gold));
}
// Half of the gold with its VIP share. With a multiplier of 0.5, 300 gold brings 150 more, and the
// break adds 225.
int advertGold(int gold) { return Formula::nearest(0.5f * float(gold + vipGold(gold))); }

void VipController::Initialize() {
  // Starting from the defaults keeps a benefit of the former level from lingering when the new row
  // does not list it.
  vipBenefitModel = {};
  // Noted before the table is read, so that a level without a row keeps the defaults and is not
  // rebuilt at every call of Instance.
  level_ = vipLevel();
  auto* row = level_ > 0 ? tables().DB_Vip->GetVip(level_ - 1) : nullptr;
  if (!row) return;
  auto set = [&](auto& field, const char* key) {
    using T = std::remove_reference_t<decltype(field)>;
    auto* line = row->Stats.find(std::string(key));
    if (!line) return;
    // A switch is on only when the whole part of its value is 1; 0 or 2 leave it off.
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
  auto& data = player();
  // A reference into the save, so ++level below is already the raise.
  int& level = data.VipPrefs->Level;
  int before = level, points = data.GetCurrencyValue(EnumCurrency::Vip_Point);
  while (level < Global::MaxVip) {
    // Row `level` is the step to the next level. At level 2 with 500 points, a row 2 that asks 400
    // leads to level 3, and a row 3 that asks 900 ends the climb. One call can pass several
    // levels.
    auto* row = tables().DB_Vip->GetVip(level);
    if (!row || points < row->Point) break;
    ++level;
  }
  if (level > before) OnVipUpgradeSuccess(before);
  return level > before;
}

// The range leaves out `to`: from 2 to 4 reads rows 2 and 3, the gifts of levels 3 and 4.
static std::vector<RewardLine> giftsOfLevels(int from, int to) {  // equal ones in one line
  std::vector<RewardLine> gifts;
  for (int id = from; id < to; id++) {
    auto* row = tables().DB_Vip->GetVip(id);
    if (!row) continue;
    for (auto& line : row->InstantRewards) {
      if (!line) continue;
      auto same = std::find_if(gifts.begin(), gifts.end(), [&](auto& gift) {
        return gift->CurrencyTag == line->CurrencyTag && gift->details() == line->details();
      });
      if (same == gifts.end()) {
        gifts.push_back(line);
        continue;
      }
      // The line in the list may still be the table's own, so the sum goes into a copy. Adding in
      // place would raise the reward in the table itself.
      auto sum = line->DeepCopy();
      sum->Amount += (*same)->Amount;
      *same = sum;
    }
  }
  return gifts;
}
void VipController::OnVipUpgradeSuccess(int vipLevelStart) {
  Initialize();
  auto gifts = giftsOfLevels(vipLevelStart, player().VipPrefs->Level);
  CreditRewards(gifts);  // with the level, whatever becomes of the popup
  // Comes before the signals, so that listeners run only after the new level and its gifts have
  // been handed to the save.
  player().Save();
  signal<VipUpgradeSuccessSignal>().dispatch();
  signal<GiftVipRewardPopupSignal>().dispatch({vipLevelStart, gifts});
}

}  // namespace Game
