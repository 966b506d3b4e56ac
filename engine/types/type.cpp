/*
 * Fills and searches the run-time descriptions of types, and turns values into short text and
 * back. Descriptions are built once through the callback given to the constructor; the parsers for
 * compiler signatures supply names of members and enum words for them. Reading and writing switch
 * on the kind: plain kinds go straight to memory, containers go through the description's own
 * function pointers and recurse into the item type.
 */
#include "engine/types/fields.h"
#include "engine/types/type_numbers.h"
#include <algorithm>

namespace engine {

Type::Type(void (*describe)(Type&)) { describe(*this); }
Type::~Type() = default;
void Type::put(Field field) { fields.push_back(field); }
void Type::put(Operation operation) { operations.push_back(operation); }
void Type::inherit(const Type& base, std::size_t offset) {
  // The base's fields are copied with their offsets unchanged, which is right only when the base
  // starts at offset 0. The copy also replaces both lists, so it has to come before the type puts
  // its own.
  if (offset != 0) fail(std::string(name) + ": the base with PROPS comes first");
  fields = base.fields;
  operations = base.operations;
}

const Field* Type::field(std::string_view fieldName) const {
  // The result points into the vector, so a later put or inherit can leave it dangling.
  for (auto& f : fields)
    if (f.name == fieldName) return &f;
  return nullptr;
}
const Operation* Type::operation(std::string_view operationName) const {
  for (auto& o : operations)
    if (o.name == operationName) return &o;
  return nullptr;
}
const Word* Type::word(std::string_view wordName) const {
  for (auto& w : words)
    if (w.name == wordName) return &w;
  return nullptr;
}
const Word* Type::word(std::int64_t value) const {
  for (auto& w : words)
    if (w.value == value) return &w;
  return nullptr;
}

// "... [P = Places<2>{{&ghost.value.Level, &ghost.value.Name}}]"
std::vector<std::string_view> fields::memberNames(const char* signature) {
  std::vector<std::string_view> found;
  for (auto one : split(signature, ',')) {
    // "&ghost.value.Level" becomes "Level"; the last piece, "Name}}]", is then cut at its brace.
    // The views point into the signature, which must outlive them.
    one.remove_prefix(one.rfind('.') + 1);
    found.push_back(one.substr(0, one.find('}')));
  }
  return found;
}

// "... [E = Game::Side, V = <(Game::Side)-8, Game::Side::Left, ...>]": values without a name end in a number.
std::vector<Word> fields::enumWords(const char* signature, std::int64_t first) {
  std::vector<Word> found;
  std::string_view s = signature;
  s = s.substr(s.find("V = ") + 4);
  if (!s.empty() && s[0] == '<') s.remove_prefix(1);
  std::int64_t value = first;
  while (!s.empty()) {
    std::size_t end = std::min(s.find_first_of(",>]"), s.size());
    std::string_view one = trim(s.substr(0, end));
    // With first = -8, "(Game::Side)-8" shrinks to "8" and is skipped as nameless;
    // "Game::Side::Left" shrinks to "Left" and gets -7.
    one.remove_prefix(one.find_last_of(":)-") + 1);  // of nothing found: npos + 1 = 0
    if (!one.empty() && (one[0] < '0' || one[0] > '9')) found.push_back({one, value});
    // Nameless values count too, or every later word would get too low a number.
    ++value;
    if (end >= s.size() || s[end] != ',') break;
    s.remove_prefix(end + 1);
  }
  return found;
}

bool readText(const Type& type, void* value, std::string_view text) {
  switch (type.kind) {
    case Kind::Bool:
      if (text != "true" && text != "false") return false;
      *static_cast<bool*>(value) = text == "true";
      return true;
    case Kind::Int:
    case Kind::Unsigned: {
      std::int64_t number;
      // Parsed in 64 bits first, so that the range check sees the full number: 300 for a one-byte
      // Unsigned is refused, not wrapped to 44.
      return readNumber(trim(text), number) && writeInteger(type, value, number);
    }
    case Kind::Float: return readNumber(trim(text), *static_cast<float*>(value));
    case Kind::Double: return readNumber(trim(text), *static_cast<double*>(value));
    case Kind::Text: *static_cast<std::string*>(value) = text; return true;
    case Kind::Enum: {
      auto* word = type.word(trim(text));
      return word && writeInteger(type, value, word->value);
    }
    case Kind::Value:
    case Kind::Action: return type.readText(value, text);
    case Kind::List: {
      // Emptied before reading: a word that fails leaves the items before it in the list.
      type.clear(value);
      for (auto word : words(text))
        if (!readText(type.item(), type.add(value, {}), word)) return false;
      return true;
    }
    case Kind::Fixed: {
      auto all = words(text);
      // Too many words are refused before anything is written; with fewer, the remaining places
      // keep their values.
      if (all.size() > type.fixedSize) return false;
      for (std::size_t i = 0; i < all.size(); i++)
        if (!readText(type.item(), type.at(value, i), all[i])) return false;
      return true;
    }
    case Kind::Optional: return readText(type.item(), type.add(value, {}), text);
    default: return false;
  }
}

std::string writeText(const Type& type, const void* value) {
  switch (type.kind) {
    case Kind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Int:
    case Kind::Unsigned: return std::to_string(readInteger(type, value));
    case Kind::Float: return numberText(*static_cast<const float*>(value));
    case Kind::Double: return numberText(*static_cast<const double*>(value));
    case Kind::Text: return *static_cast<const std::string*>(value);
    case Kind::Enum: {
      auto* word = type.word(readInteger(type, value));
      // A value without a word is written as its digits.
      return word ? std::string(word->name) : std::to_string(readInteger(type, value));
    }
    case Kind::Value:
    case Kind::Action: return type.writeText ? type.writeText(value) : std::string();
    default: return writeJson(type, value);
  }
}

}  // namespace engine
