#pragma once
// The elements of the battle. Each of the five defeats the next: Fire > Metal > Wood > Earth > Water > Fire.
#include "game/prelude.h"

namespace Game::Combat {

enum class Element : std::uint8_t { None, Fire, Metal, Wood, Earth, Water, Primitive };

constexpr bool isOneOfFive(Element e) { return e >= Element::Fire && e <= Element::Water; }
constexpr Element defeatedBy(Element e) {  // what it defeats; the others defeat their own kind
  return !isOneOfFive(e) ? e : e == Element::Water ? Element::Fire : Element(int(e) + 1);
}
constexpr Element defeaterOf(Element e) {
  return !isOneOfFive(e) ? e : e == Element::Fire ? Element::Water : Element(int(e) - 1);
}
Element elementOf(std::string_view name);  // None for unknown names

}  // namespace Game::Combat
