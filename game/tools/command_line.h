#pragma once
// The ways into the program: playing, scripts, and the commands for people who make the game.
#include "game/tools/command.h"

namespace Game {

int runCommandLine(const std::vector<std::string>& arguments);

}  // namespace Game
