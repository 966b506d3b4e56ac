#pragma once
// The records of a new player, as data/defaults/<record>Default.json holds them. A record without a file starts fresh.
//   GameDataDefault::of<PrefsV1::BowPrefs>().Level        to look at; copy<...>() gives one of one's own
#include "engine/types/fields.h"
#include "game/prelude.h"

namespace Game {

class GameDataDefault {
 public:
  template <class T> static const T& of() {
    static const T value = copy<T>();
    return value;
  }
  template <class T> static T copy() {
    auto& text = textOf(std::string(fields::typeName<T>()));
    return text.empty() ? T{} : fromJson<T>(text);
  }
  static std::string document();  // all records, as a save holds them

 private:
  static const std::string& textOf(const std::string& record);
};

}  // namespace Game
