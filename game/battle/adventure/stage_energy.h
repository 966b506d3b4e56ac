#pragma once
// What a stage costs, and the ways from one battle to the next.
#include "game/save/records/adventure_prefs.h"

namespace Game {

int energyCost(DifficultyType difficulty);  // 1, 1, 2, 2, 3
// Pays and starts the battle of a scene; false, and a toast, when the energy is not enough. Should it not begin, the energy
// comes back.
bool payAndEnter(std::string_view scene, int energy);
bool payAndFight(DifficultyType difficulty);  // the adventure's current stage
void advanceStage();                          // the next stage, also of the next difficulty, becomes the current one

}  // namespace Game
