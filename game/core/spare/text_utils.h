#pragma once
// Further small things about texts, lists and objects.
#include "engine/tree/node.h"
#include "game/core/spare/dice.h"

namespace Game {

bool IsNullOrWhitespace(std::string_view s);
std::string RemoveLetter(std::string_view s);                     // without A to Z and a to z, trimmed
std::string WithEllipsisTrim(std::string_view s, int charLimit);  // "abc..."; counts characters, not bytes
bool Contains(std::string_view s, std::string_view toCheck, bool ignoreCase);
std::string CamelToTitleCase(std::string_view input);  // "camelCaseText" -> "Camel Case Text"
std::string UnescapeXML(std::string_view s);
std::string FormatThousands(float num);  // 12345 -> "12.3K"
inline int InverseInt(int number, std::string_view sign) { return sign == "-" ? -number : number; }
void CopyToClipboard(const std::string& str);
std::string GetSceneHierarchyPath(const Node& node, bool includeBase);  // "Root/Mid/Leaf"

// Ways in which dates are written; the game reads and writes only DateTime's own.
inline constexpr std::string_view DatetimeFormats[] = {
    "d/M/yyyy HH:mm:ss",  "d/M/yyyy HH:mm:ss tt",  "dd/MM/yyyy HH:mm:ss", "dd/MM/yyyy HH:mm:ss tt",
    "M/d/yyyy HH:mm:ss",  "M/d/yyyy HH:mm:ss tt",  "MM/dd/yyyy HH:mm:ss", "MM/dd/yyyy HH:mm:ss tt",
    "dd/M/yyyy HH:mm:ss", "dd/M/yyyy HH:mm:ss tt", "d/MM/yyyy HH:mm:ss",  "d/MM/yyyy HH:mm:ss tt"};

template <class E> bool IsFlagSet(E value, E flag) { return (std::int64_t(value) & std::int64_t(flag)) != 0; }

template <class T> std::vector<T> TakeRandom(const std::vector<T>& source, int count) {  // all subsets are equally likely
  if (count < 0) fail("a sample cannot have fewer than no elements");
  std::vector<T> result;
  for (std::size_t i = 0; i < source.size(); i++) {
    if (result.size() < std::size_t(count)) result.push_back(source[i]);
    else if (int j = generalRandom().range(0, int(i) + 1); j < count) result[std::size_t(j)] = source[i];
  }
  return result;
}
template <class T> const T& PickRandom(const std::vector<T>& source) {
  if (source.empty()) fail("there is nothing to pick from");
  return RandomUtils::AnyOf(source, generalRandom());
}

template <class T1, class T2, class T3> class MultiKeyDictionary {
 public:
  std::map<T2, T3>& operator[](const T1& key) { return maps_[key]; }
  bool ContainsKey(const T1& key1, const T2& key2) const {
    auto it = maps_.find(key1);
    return it != maps_.end() && it->second.contains(key2);
  }

 private:
  std::map<T1, std::map<T2, T3>> maps_;
};

struct MatrixModel {
  std::vector<std::vector<int>> matrix;
};

}  // namespace Game
