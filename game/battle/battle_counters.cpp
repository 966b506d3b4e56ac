/*
 * Both functions accept their argument and do nothing with it.
 */
#include "game/battle/battle_counters.h"

namespace Game {

struct MonsterKilledSignal;

void countKill(Combat::EActorType) {}
void countStageWon(int) {}

}  // namespace Game
