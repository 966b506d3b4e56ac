#pragma once
// What ./play can be told to do besides playing. Each command registers itself:
//   static Command check{"data", "check | show TABLE [KEY]", "…", run};
#include "game/prelude.h"

namespace Game {

struct Command {
  std::string_view name, usage, purpose;
  int (*run)(const std::vector<std::string>& arguments);
  Command(std::string_view name, std::string_view usage, std::string_view purpose,
          int (*run)(const std::vector<std::string>&));
  static const std::vector<const Command*>& all();
};

}  // namespace Game
