#include "game/battle/adventure/stage_energy.h"
#include "game/save/game_data.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {

int energyCost(DifficultyType difficulty) {
  static constexpr int costs[] = {1, 1, 2, 2, 3};
  return costs[std::clamp(int(difficulty), 0, 4)];
}
bool payAndFight(DifficultyType difficulty) {
  if (!player().TrySpend(EnumCurrency::Energy, energyCost(difficulty))) {
    toast("Notification/energy_not_enough");
    return false;
  }
  signal<ScreenLoader_WindowSignal>().dispatch({"game"});
  return true;
}
void advanceStage() {
  auto& adventure = *player().AdventurePrefs;
  if (adventure.CurrentStageId < adventure.StageOnModeCount()) {
    ++adventure.CurrentStageId;
    return;
  }
  adventure.CurrentStageId = 1;
  adventure.CurrentDifficulty = DifficultyType(std::min(int(adventure.CurrentDifficulty) + 1, 4));
}

}  // namespace Game
