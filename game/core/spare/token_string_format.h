#pragma once
// Texts with named places: Format("{name} has {gold:0.0}", {{"name", "Kai"}, {"gold", 12.25}}). {{ and }} are braces.
// What the player reads comes from the texts and is filled by engine::translate.
#include "game/prelude.h"
#include <map>
#include <variant>

namespace Game::TokenStringFormat {

using Values = std::map<std::string, std::variant<double, std::string>, std::less<>>;
std::string Format(std::string_view format, const Values& values);  // fails when a name has no value

// The names in order of their first appearance, and the text with their places instead: "{0} has {1:0.0}".
std::pair<std::string, std::vector<std::string>> TokenizeString(std::string_view format);

}  // namespace Game::TokenStringFormat
