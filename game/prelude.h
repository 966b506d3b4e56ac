#pragma once
// Makes the engine's names visible in the game's namespace.
#include "engine/base.h"

namespace Game {
using namespace engine;
}
