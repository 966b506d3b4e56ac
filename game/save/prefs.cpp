/*
 * Turns typed values into preference entries and back. Set stores bool, int and float directly and
 * sends other types through prefText; Get mirrors this with prefValue, so a change to one side
 * needs the same change on the other.
 */
#include "game/save/prefs.h"

namespace Game {

namespace {

template <class T> constexpr bool isTextList = false;
template <class T> constexpr bool isTextList<std::vector<T>> = true;

std::string prefText(const std::string& value) { return value; }
std::string prefText(bool value) { return value ? "True" : "False"; }
std::string prefText(char value) { return std::string(1, value); }
std::string prefText(int value) { return std::to_string(value); }
std::string prefText(std::int64_t value) { return std::to_string(value); }
std::string prefText(float value) { return numberText(value); }
std::string prefText(double value) { return numberText(value); }
std::string prefText(DateTime value) { return std::to_string(value.ticks); }
template <class T> std::string prefText(const std::vector<T>& list) {
  std::string text;
  // The bar follows the last item too: 1 and 2 become "1|2|". The conversion to T picks the right
  // overload even where vector<bool> hands out a proxy.
  for (const auto& item : list) text += prefText(T(item)) + "|";
  return text;
}

template <class T> T prefValue(std::string_view text) {
  T value{};
  bool good = true;
  // A bool in a list must read exactly "True" or "False", as prefText writes it.
  if constexpr (std::is_same_v<T, std::string>) value = text;
  else if constexpr (std::is_same_v<T, bool>) good = (value = text == "True") || text == "False";
  else if constexpr (std::is_same_v<T, char>) value = text.empty() ? '\0' : text[0];
  else if constexpr (std::is_same_v<T, DateTime>) good = readNumber(text, value.ticks);
  else if constexpr (isTextList<T>) {
    auto pieces = split(text, '|');
    // "1|2|" splits into "1", "2" and an empty piece, which is no item.
    pieces.pop_back();  // what follows the last bar
    for (auto piece : pieces) value.push_back(prefValue<typename T::value_type>(piece));
  } else good = readNumber(text, value);
  // List items pass through here one by one, so the message quotes the bad item and not the whole
  // list.
  if (!good) fail("the preference \"" + std::string(text.substr(0, 40)) + "\" is not of the type that is asked for");
  return value;
}

}  // namespace

template <class T> T PrefsAccessor<T>::Get(std::string_view key, const T& otherwise) const {
  // A lone bool is kept as an integer, and a number other than 1 reads as false.
  if constexpr (std::is_same_v<T, bool>) return preferences().integer(key, otherwise) == 1;
  else if constexpr (std::is_same_v<T, int>) return preferences().integer(key, otherwise);
  else if constexpr (std::is_same_v<T, float>) return preferences().number(key, otherwise);
  else {
    if (!preferences().has(key)) return otherwise;
    std::string text = preferences().text(key);
    // An empty text holds no character, so it counts like a missing key.
    if (std::is_same_v<T, char> && text.empty()) return otherwise;
    T value = prefValue<T>(text);
    // A stored "5|" with the default 1, 2, 3 gives 5, 2, 3. Other kinds of list keep their stored
    // length.
    if constexpr (std::is_same_v<T, std::vector<int>> ||
                  std::is_same_v<T, std::vector<std::string>>)  // filled up when it is shorter
      for (std::size_t i = value.size(); i < otherwise.size(); i++) value.push_back(otherwise[i]);
    return value;
  }
}
template <class T> void PrefsAccessor<T>::Set(std::string_view key, const T& value) const {
  if constexpr (std::is_same_v<T, bool>) preferences().set(key, int(value));
  else if constexpr (std::is_same_v<T, int> || std::is_same_v<T, float>) preferences().set(key, value);
  else preferences().set(key, prefText(value));
}

// clang-format off
#define X(T) template class PrefsAccessor<T>;
// The bodies of Get and Set are visible only here: a type missing from these rows compiles
// elsewhere but does not link.
X(bool) X(int) X(float) X(std::string) X(char) X(double) X(std::int64_t) X(DateTime)
X(std::vector<int>) X(std::vector<std::string>) X(std::vector<bool>) X(std::vector<char>) X(std::vector<std::int64_t>) X(std::vector<float>) X(std::vector<double>) X(std::vector<DateTime>)
#undef X
// clang-format on

}  // namespace Game
