#pragma once
// Makes the engine's names visible in the game's namespace.
#include "engine/basics/base.h"

namespace engine {
struct Clock;
class Random;
const Clock& clock();
Random& random();
}  // namespace engine

namespace Game {
using namespace engine;
using engine::clock;  // not those of the C library
using engine::random;
}  // namespace Game
