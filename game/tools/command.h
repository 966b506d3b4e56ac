#pragma once
// What ./play can be told to do besides playing. Each command registers itself:
//   static Command check{"data", "check | show TABLE [KEY]", "…", run};
#include "engine/types/fields.h"
#include "game/prelude.h"

namespace Game {

struct Command {
  std::string_view name, usage, purpose;
  int (*run)(const std::vector<std::string>& arguments);
  Command(std::string_view name, std::string_view usage, std::string_view purpose,
          int (*run)(const std::vector<std::string>&));
  static const std::vector<const Command*>& all();
};

// What follows it: --seed 7 --tester. Each option names the place of its value; that of a bool is its being there.
//   readOptions(arguments, {{"--seed", &seed}, {"--tester", &isTester}});     fails, in words, at what makes no sense
struct Option {
  template <class T> Option(std::string_view called, T* to) : name(called), type(&typeOf<T>()), place(to) {}
  std::string_view name;
  const Type* type;
  void* place;
};
void readOptions(const std::vector<std::string>& arguments, std::initializer_list<Option> known);

}  // namespace Game
