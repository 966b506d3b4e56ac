#pragma once
// Who has fallen, for the achievements of the bosses.
#include "engine/signal.h"
#include "game/prelude.h"

namespace Game {

enum class BossAchievement : std::uint8_t { Shiva, PhantomHunter, Artina, LavaKing, TreeOfLife };
struct BossKilledSignal : Signal<BossAchievement> {};
inline void countBoss(BossAchievement achievement) { signal<BossKilledSignal>().dispatch(achievement); }

}  // namespace Game
