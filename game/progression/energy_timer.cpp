#include "game/progression/energy_timer.h"
#include "engine/globals/time.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/energy_prefs.h"

namespace Game {

void EnergyTimer::frame() {
  auto& data = player();
  auto& passed = data.EnergyPrefs->Rest.value;
  passed += double(std::max(clock().delta, clock().unscaledDelta));  // a battle that stands still keeps nobody waiting
  if (passed < PrefsV1::EnergyPrefs::RecoverSeconds) return;
  passed -= PrefsV1::EnergyPrefs::RecoverSeconds;
  if (data.GetCurrencyValue(EnumCurrency::Energy) < Global::MaxEngergy()) data.SetCurrency(EnumCurrency::Energy, 1);
}

}  // namespace Game
