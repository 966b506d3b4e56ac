#include "game/progression/energy_timer.h"
#include "engine/schedule.h"
#include "game/core/global.h"
#include "game/save/game_data.h"

namespace Game {

void EnergyTimer::firstFrame() {
  auto data = GameData::Instance();
  if (int cap = Global::MaxEngergy(); data->GetCurrencyValue(EnumCurrency::Energy) >= cap)
    data->SetCurrency(EnumCurrency::Energy, cap, true);
  every(600, [this] { addOne(); }, this, 600);
}
void EnergyTimer::addOne() {
  auto data = GameData::Instance();
  if (data->GetCurrencyValue(EnumCurrency::Energy) < Global::MaxEngergy()) data->SetCurrency(EnumCurrency::Energy, 1);
}

}  // namespace Game
