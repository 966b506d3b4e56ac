#include "game/progression/energy_timer.h"
#include "engine/globals/time.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/energy_prefs.h"

namespace Game {

void EnergyTimer::frame() {
  passed_ += double(std::max(clock().delta, clock().unscaledDelta));  // a battle that stands still keeps nobody waiting
  if (passed_ < PrefsV1::EnergyPrefs::RecoverSeconds) return;
  passed_ -= PrefsV1::EnergyPrefs::RecoverSeconds;
  auto& data = player();
  if (data.GetCurrencyValue(EnumCurrency::Energy) < Global::MaxEngergy()) data.SetCurrency(EnumCurrency::Energy, 1);
}

}  // namespace Game
