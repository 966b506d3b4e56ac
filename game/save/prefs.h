#pragma once
// The preferences by type. Lists are texts of their items, each followed by "|".
//   Prefs::IntArray().Get("Tutorials", {})
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "game/prelude.h"

namespace Game {

template <class T> struct PrefsKeyAccessor;

template <class T> class PrefsAccessor {
 public:
  T Get(std::string_view key, const T& otherwise = {}) const;  // fails when the stored text is of another type
  void Set(std::string_view key, const T& value) const;
  void DeleteKey(std::string_view key) const { preferences().remove(key); }
  void MigrateKey(std::string_view oldKey, std::string_view newKey) const {
    if (!preferences().has(oldKey)) return;
    Set(newKey, Get(oldKey));
    DeleteKey(oldKey);
  }
  PrefsKeyAccessor<T> KeyAccessor(std::string_view key) const { return {*this, std::string(key)}; }
};
template <class T> struct PrefsKeyAccessor {  // of one key
  const PrefsAccessor<T>& accessor;
  std::string prefKey;
  T Get(const T& otherwise = {}) const { return accessor.Get(prefKey, otherwise); }
  void Set(const T& value) const { accessor.Set(prefKey, value); }
};

namespace Prefs {
// clang-format off
#define X(name, T)                                \
  inline const PrefsAccessor<T>& name() {         \
    static const PrefsAccessor<T> accessor;       \
    return accessor;                              \
  }
X(Bool, bool) X(Int, int) X(Float, float) X(String, std::string) X(ForChar, char) X(ForDouble, double) X(ForLong, std::int64_t)
X(DateTime, engine::DateTime) X(IntArray, std::vector<int>) X(StringArray, std::vector<std::string>)
#undef X
// clang-format on
}  // namespace Prefs

}  // namespace Game
