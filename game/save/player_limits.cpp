/*
 * Works out limits afresh at each call from the player's records, the VIP benefits and one remote
 * setting.
 */
#include "game/save/player_limits.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/remote_settings.h"
#include "game/save/vip_controller.h"

namespace Game {

static const VipBenefitModel& vip() { return VipController::Instance().vipBenefitModel; }
int Global::MaxEngergy() {
  int cap = 20;
  // A later map overwrites the cap of an earlier one. With stage 0 open on maps 1 and 2 the cap is
  // 20 + 10 * 2 = 40, with none open 20.
  for (int map = 1; map <= PrefsV1::AdventurePrefs::MaxMapId(); map++)
    if (auto* first = player().AdventurePrefs->FindStage(map, 0); first && first->Status != StageLocked) cap = 20 + 10 * map;
  return cap + vip().BonusEnergy;
}
int Global::MaxHeroInventorySlot() { return player().HeroBagPrefs->TotalSlots + vip().BonusHeroInventorySlot; }
int Global::MaxGoldDungeonCounter() { return 2 + vip().BonusTurnGoldDungeon; }
int Global::MaxMaterialDungeonCounter() { return 1 + vip().BonusTurnMaterialDungeon; }
int Global::MaxFragmentDungeonCounter() { return 1 + vip().BonusTurnFragmentDungeon; }
int Global::GetTypeDailyQuest() {
  auto& adventure = *player().AdventurePrefs;
  // From the top down, so the highest map without a locked stage decides: map 2 gives 3.
  for (int map = 3; map >= 0; map--)
    if (!adventure.HasLockedStage(map)) return map + 1;
  return 0;
}
double Global::SuperSalecCountdownTimer() { return remoteSettings().ab_super_sale_pack != 0 ? 6 : 1; }

}  // namespace Game
