/*
 * Runs recoverEnergy once on the first frame, then adds energy at a fixed period.
 */
#include "game/progression/energy_timer.h"
#include "engine/tree/schedule.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/energy_prefs.h"

namespace Game {

void EnergyTimer::firstFrame() {
  constexpr float period = PrefsV1::EnergyPrefs::RecoverSeconds;
  recoverEnergy(player());
  every(period, [this] { addOne(); }, this, period);
}
void EnergyTimer::addOne() {
  auto& data = player();
  // The cap is checked at each tick, so ticks at full energy are lost, not saved up.
  if (data.GetCurrencyValue(EnumCurrency::Energy) < Global::MaxEngergy()) data.SetCurrency(EnumCurrency::Energy, 1);
}

}  // namespace Game
