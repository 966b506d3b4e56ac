#pragma once
// What a stage costs, and the ways from one battle to the next.
#include "game/save/records/adventure_prefs.h"

namespace Game {

int energyCost(DifficultyType difficulty);  // 1, 1, 2, 2, 3
// Pays and starts the battle of the adventure's current stage; false, and a toast, when the energy is not enough.
bool payAndFight(DifficultyType difficulty);
void advanceStage();  // the next stage, also of the next difficulty, becomes the current one

}  // namespace Game
