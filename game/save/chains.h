#pragma once
// The steps of each save version, in their order. Version 1 runs those of version 0 first.
#include "game/save/steps.h"
#include <span>

namespace Game {

std::span<const LoadStep> loadSteps(int version);
std::span<const SaveStep> saveSteps(int version);

}  // namespace Game
