#pragma once
// What battles report to quests, achievements, the pass and the summon event.
#include "game/combat/entity/actor.h"

namespace Game {

void countKill(Combat::EActorType type);
void countStageWon(int chapter);  // 0 to 4: the region of the stage

}  // namespace Game
