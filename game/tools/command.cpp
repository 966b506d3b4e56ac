/*
 * Keeps the list of commands and reads the options that follow them. The constructor of a Command
 * puts its own address on the list, so the object must stay where it is for as long as the list is
 * used.
 */
#include "game/tools/command.h"

namespace Game {

static std::vector<const Command*>& commands() {
  // Made at the first call, so a static Command in another source file can register whatever the
  // order in which they are initialised.
  static std::vector<const Command*> all;
  return all;
}
const std::vector<const Command*>& Command::all() { return commands(); }
Command::Command(std::string_view commandName, std::string_view how, std::string_view why,
                 int (*what)(const std::vector<std::string>&))
    : name(commandName), usage(how), purpose(why), run(what) {
  commands().push_back(this);
}

void readOptions(const std::vector<std::string>& arguments, std::initializer_list<Option> known) {
  for (std::size_t i = 0; i < arguments.size(); i++) {
    const std::string& name = arguments[i];
    auto option = std::ranges::find(known, name, &Option::name);
    if (option == known.end()) fail(name + " is not known");
    // A bool takes no value. For the others ++i steps on to it: "--seed 7" uses up two arguments.
    if (option->type->kind == Kind::Bool) *static_cast<bool*>(option->place) = true;
    else if (++i == arguments.size()) fail(name + " lacks its value");
    else if (!readText(*option->type, option->place, arguments[i])) fail(name + " cannot be " + arguments[i]);
  }
}

}  // namespace Game
