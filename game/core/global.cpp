#include "game/core/global.h"
#include <algorithm>

namespace Game {

bool Global::ElementalCompare(std::string_view elemental) {
  return std::find(Elements.begin(), Elements.end(), elemental) != Elements.end();
}
std::string_view Global::GetDefeatElemental(std::string_view elemental) {  // each beats the next one of the list
  auto it = std::find(Elements.begin(), Elements.end(), elemental);
  if (it == Elements.end()) return elemental;
  return ++it == Elements.end() ? Elements.front() : *it;
}

}  // namespace Game
