#include "game/core/global.h"
#include "game/collection/hero_prefs.h"
#include "game/progression/adventure_prefs.h"
#include "game/save/game_data.h"
#include "game/services/firebase_controller.h"
#include "game/shop/vip_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_stats.h"
#include <algorithm>

namespace Game {

bool Global::ElementalCompare(std::string_view elemental) {
  return std::find(Elements.begin(), Elements.end(), elemental) != Elements.end();
}
std::string_view Global::GetDefeatElemental(std::string_view elemental) {  // each beats the next one of the list
  auto it = std::find(Elements.begin(), Elements.end(), elemental);
  if (it == Elements.end()) return elemental;
  return ++it == Elements.end() ? Elements.front() : *it;
}
std::string Global::GetStatKey(std::string_view tag) {
  auto* row = tables().DB_Stats->Get(tag);
  return row ? row->Name : std::string();
}

// ---- What follows from the player's state.
static const VipBenefitModel& vip() { return VipController::Instance().vipBenefitModel; }
int Global::MaxEngergy() {
  int cap = 20;
  for (int map = 1; map <= PrefsV1::AdventurePrefs::MaxMapId(); map++)
    if (auto* first = player().AdventurePrefs->FindStage(map, 0); first && first->Status != StageLocked)
      cap = 20 + 10 * map;
  return cap + vip().BonusEnergy;
}
int Global::MaxHeroInventorySlot() { return player().HeroBagPrefs->TotalSlots + vip().BonusHeroInventorySlot; }
int Global::MaxGoldDungeonCounter() { return 2 + vip().BonusTurnGoldDungeon; }
int Global::MaxMaterialDungeonCounter() { return 1 + vip().BonusTurnMaterialDungeon; }
int Global::MaxFragmentDungeonCounter() { return 1 + vip().BonusTurnFragmentDungeon; }
int Global::GetTypeDailyQuest() {
  auto& adventure = *player().AdventurePrefs;
  for (int map = 3; map >= 0; map--)
    if (!adventure.HasLockedStage(map)) return map + 1;
  return 0;
}
double Global::SuperSalecCountdownTimer() {
  return FirebaseController::Instance()->RemoteSettings.ab_super_sale_pack != 0 ? 6 : 1;
}

}  // namespace Game
