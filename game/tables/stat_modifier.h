#pragma once
// One change of a stat, as gear, sets, cards and resonances carry it, and the two vocabularies of its kinds.
#include "game/core/stat_mod_type.h"
#include "game/tables/sheet.h"

namespace Game {

// Of monster affixes, hero skills and the named-stat entity.
inline std::vector<Word> wordsFor(StatModType) { return {{"Flat", 1000}, {"PercentAdd", 2000}, {"PercentMult", 3000}}; }
// Of the battle's stats and of hero talents.
namespace Stat {
enum class StatModType : std::int32_t { Flat, PercentAdd, PercentMul };
}

struct DB_StatModifier_Model {
  std::string Tag;     // of DB_Stats
  std::string Prefix;  // "-" makes the change negative
  float Value = 0;     // a fraction for "mul"
  std::string Sign;    // shown behind the number
  std::string Type;    // "flat", "mul"
};
// [tag;prefix;value;type;sign]; "null" leaves a field empty.
DB_StatModifier_Model readStatModifier(const Cell& cell);
std::vector<DB_StatModifier_Model> readStatModifiers(const Cell& cell, char items = ',');  // an empty piece is an error

// ---- What screens show of a change, whatever table it is from.
// The number: fractions ("mul") in hundredths, "flat" as it is, nothing for any other kind.
std::string changeNumber(float value, std::string_view type, int decimals = 4);
// "+5%"
inline std::string changeText(std::string_view prefix, float value, std::string_view type, std::string_view sign) {
  return std::string(prefix) + changeNumber(value, type) + std::string(sign);
}
// Of gear and sets, in words of the player's language: "more 12.5%". Empty for an unknown kind.
std::string changeText(const DB_StatModifier_Model& modifier);

}  // namespace Game
