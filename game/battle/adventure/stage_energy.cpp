/*
 * Spends energy to start a battle and moves the player's current stage on. Payment comes first;
 * only when it succeeds is the scene asked for, with a callback that gives the energy back.
 */
#include "game/battle/adventure/stage_energy.h"
#include "game/save/game_data.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"

namespace Game {

int energyCost(DifficultyType difficulty) {
  static constexpr int costs[] = {1, 1, 2, 2, 3};
  return costs[std::clamp(int(difficulty), 0, 4)];
}
bool payAndEnter(std::string_view scene, int energy) {
  if (!player().TrySpend(EnumCurrency::Energy, energy)) {
    toast("Notification/energy_not_enough");
    return false;
  }
  signal<ScreenLoader_WindowSignal>().dispatch(
      {std::string(scene), [energy] { player().SetCurrency(EnumCurrency::Energy, energy); }});
  return true;
}
bool payAndFight(DifficultyType difficulty) { return payAndEnter("game", energyCost(difficulty)); }
void advanceStage() {
  auto& adventure = *player().AdventurePrefs;
  if (adventure.CurrentStageId < adventure.StageOnModeCount()) {
    ++adventure.CurrentStageId;
    return;
  }
  adventure.CurrentStageId = 1;
  // The last stage of difficulty 1 leads to stage 1 of difficulty 2; difficulty 4 stays at 4.
  adventure.CurrentDifficulty = DifficultyType(std::min(int(adventure.CurrentDifficulty) + 1, 4));
}

}  // namespace Game
