#pragma once
// The ways into the program: playing, scripts, and the commands for people who make the game.
#include "game/prelude.h"

namespace Game {

// ./play COMMAND ...: each command registers itself: static Command check{"data", "check | show TABLE [KEY]", "…", run};
struct Command {
  std::string_view name, usage, purpose;
  int (*run)(const std::vector<std::string>& arguments);
  Command(std::string_view name, std::string_view usage, std::string_view purpose, int (*run)(const std::vector<std::string>&));
};

int runCommandLine(const std::vector<std::string>& arguments);

}  // namespace Game
