#include "game/tools/command.h"

namespace Game {

static std::vector<const Command*>& commands() {
  static std::vector<const Command*> all;
  return all;
}
const std::vector<const Command*>& Command::all() { return commands(); }
Command::Command(std::string_view commandName, std::string_view how, std::string_view why,
                 int (*what)(const std::vector<std::string>&))
    : name(commandName), usage(how), purpose(why), run(what) {
  commands().push_back(this);
}

}  // namespace Game
