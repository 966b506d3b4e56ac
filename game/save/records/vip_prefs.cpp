#include "game/save/records/vip_prefs.h"
#include "game/save/rewards.h"
#include "game/save/steps.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_vip.h"

namespace Game {

// Levels of older versions came with less: their owners get the rest, one version a load.
void VipPrefsLoaderV1(const Loading& load) {
  constexpr int current = 2;
  auto& vip = *load.gameData.VipPrefs;
  if (vip.Level <= 0 || vip.Version >= current) {
    vip.Version = current;
  } else if (vip.Version <= 0) {
    vip.Version = 1;
    load.gameData.SetFragment("Kado", RarityType::Epic, 5 * vip.Level);
  } else {
    vip.Version = current;
    for (int id = 0; id < vip.Level; id++)
      if (auto* row = tables().DB_Vip->GetVip(id)) CreditRewards(row->CompensateRewards);
  }
}

}  // namespace Game
