#pragma once
// An achievement as a value that has to pass a limit. The steps of AchievementPrefs took its place.
#include "game/prelude.h"

namespace Game {

struct AchievementProperty {
  static constexpr char ACTIVE_IF_EQUAL[] = "=", ACTIVE_IF_GREATER_THAN[] = ">", ACTIVE_IF_LESS_THAN[] = "<",
                        ACTIVE_IF_GREATER_THAN_OR_EQUAL[] = ">=", ACTIVE_IF_LESS_THAN_OR_EQUAL[] = "<=";
  std::string name, activation;
  int activationValue = 0, initialValue = 0;
  std::vector<std::string> tags;
  int value = initialValue;

  void Reset() { value = initialValue; }
  bool IsActive() const {
    return (activation == ACTIVE_IF_GREATER_THAN && value > activationValue) ||
           (activation == ACTIVE_IF_LESS_THAN && value < activationValue);
  }
};

}  // namespace Game
