/*
 * Fills named places in a text in two passes. TokenizeString swaps names for numbers and collects
 * each name once; Format then walks the numbered text and looks the values up through that list.
 * Doubled braces stay doubled after the first pass, so that the second can still tell them from
 * places.
 */
#include "game/core/spare/token_string_format.h"
#include <algorithm>
#include <cstdio>

namespace Game::TokenStringFormat {

// "{a} {b:0.0} {a}" gives "{0} {1:0.0} {0}" and the names a, b.
std::pair<std::string, std::vector<std::string>> TokenizeString(std::string_view format) {
  std::string out;
  std::vector<std::string> names;
  auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  for (std::size_t i = 0; i < format.size();) {
    std::size_t end = format.find('}', i);
    if (format.substr(i, 2) == "{{") {
      out += "{{";
      i += 2;
    } else if (format[i] == '{' && i + 1 < format.size() && isWord(format[i + 1]) && end != format.npos) {
      std::string_view token = format.substr(i + 1, end - i - 1);
      std::size_t length = std::min(token.find(':'), token.size());
      std::string name(trim(token.substr(0, length)));
      auto known = std::find(names.begin(), names.end(), name);
      // For a new name `known` is the end, so the number equals the index that push_back gives it
      // next.
      out += "{" + std::to_string(known - names.begin()) + std::string(token.substr(length)) + "}";
      if (known == names.end()) names.push_back(name);
      i = end + 1;
    } else out += format[i++];
  }
  return {out, names};
}

static std::string written(const std::variant<double, std::string>& value, std::string_view format) {
  // Texts ignore the format.
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  double number = std::get<double>(value);
  if (format.empty()) return numberText(number);
  auto point = format.find('.');  // "0.00": as many decimals
  // Holds the largest double: 309 digits, sign, point and at most 20 decimals.
  char buffer[400];
  std::snprintf(buffer, sizeof buffer, "%.*f",
                point == format.npos ? 0 : int(std::min<std::size_t>(format.size() - point - 1, 20)), number);
  return buffer;
}
std::string Format(std::string_view format, const Values& values) {
  auto [places, names] = TokenizeString(format);
  std::string out;
  for (std::size_t i = 0; i < places.size(); i++) {
    std::string_view rest = std::string_view(places).substr(i);
    if (rest.starts_with("{{") || rest.starts_with("}}")) {
      // Writes one brace; this step and the loop's own skip both.
      out += places[i++];
      continue;
    }
    if (places[i] != '{') {
      out += places[i];
      continue;
    }
    // A colon behind the closing brace belongs to later text, so it is cut back to `end`.
    std::size_t end = rest.find('}'), colon = std::min(rest.find(':'), end);
    int place;
    if (end == rest.npos || !readNumber(rest.substr(1, colon - 1), place))
      fail("a brace is left open in \"" + std::string(format) + "\"");
    auto value = values.find(names.at(std::size_t(place)));
    if (value == values.end()) fail("there is no value \"" + names[std::size_t(place)] + "\"");
    out += written(value->second, colon < end ? rest.substr(colon + 1, end - colon - 1) : "");
    // Lands on the closing brace, and the loop steps past it.
    i += end;
  }
  return out;
}

}  // namespace Game::TokenStringFormat
