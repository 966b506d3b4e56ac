#pragma once
// What battles tell quests, achievements, the pass and the summon event.
#include "engine/signal.h"
#include "game/combat/entity/actor.h"

namespace Game {

struct MonsterKilledSignal : Signal<Combat::EActorType> {};  // Enemy, Elite or Boss
struct StageWonSignal : Signal<int> {};                      // with its chapter, 0 to 4: ten stages each

}  // namespace Game
