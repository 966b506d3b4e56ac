/*
 * Finds an element by name, falling back to None instead of failing.
 */
#include "game/combat/element.h"
#include "engine/types/fields.h"

namespace Game::Combat {
Element elementOf(std::string_view name) { return enumOf<Element>(name).value_or(Element::None); }
}  // namespace Game::Combat
