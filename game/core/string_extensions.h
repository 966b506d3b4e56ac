#pragma once
// How dates are stored and amounts shown.
#include "engine/globals/time.h"
#include "game/prelude.h"

namespace Game {

// The stored text of a moment: DateTime::binaryText() writes it. What cannot be read is now, so a record that never had a
// time counts from its first use.
DateTime ToBinaryUniversalDateTime(std::string_view stored);

// Numbers on screens: 1234567.5 -> "1 234 567.5", and as the player's language writes it. Never "std::to_string" where an
// amount may have four digits.
std::string ShownNumber(double value, int decimals = 4);  // at the most
std::string ToCurrencyString(std::int64_t value);         // a whole one
inline constexpr char noBreakSpace[] = "\u00a0";          // between its groups
std::string ClockText(double seconds);                    // "07:42", from an hour on "01:07:42"; never below 0
std::string LevelText(const std::string& level);          // "Lv.7", in the player's language
inline std::string LevelText(int level) { return LevelText(std::to_string(level)); }
float FromPercentageString(std::string_view text);  // "12.5%" -> 0.125; fails when it is no number
inline float InverseFloat(float number, std::string_view sign) { return sign == "-" ? -number : number; }

}  // namespace Game
