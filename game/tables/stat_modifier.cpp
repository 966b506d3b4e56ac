/*
 * Reads changes of stats out of table cells and words them for the screen. readStatModifiers()
 * cuts a list into pieces and hands each to readStatModifier(). The Type read there later decides
 * in changeText() and changeNumber() how the value is shown.
 */
#include "game/tables/stat_modifier.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"

namespace Game {

DB_StatModifier_Model readStatModifier(const Cell& cell) {
  DB_StatModifier_Model m;
  auto parts = cell.bare().split(';');
  parts[0].unlessNull(m.Tag);
  parts[1].unlessNull(m.Prefix);
  parts[2].unlessNull(m.Value);
  parts[3].among({"mul", "flat", "null"}).unlessNull(m.Type);
  parts[4].unlessNull(m.Sign);
  // A "null" tag has left Tag empty, and then there is no stat to look up.
  if (!m.Tag.empty()) parts[0].names("stat");
  return m;
}
std::vector<DB_StatModifier_Model> readStatModifiers(const Cell& cell, char items) {
  std::vector<DB_StatModifier_Model> all;
  for (auto& piece : cell.split(items)) all.push_back(readStatModifier(piece));
  return all;
}

std::string changeNumber(float value, std::string_view type, int decimals) {
  if (type == "flat") return ShownNumber(double(value));
  return type == "mul" ? ShownNumber(double(value * 100), decimals) : std::string();
}
std::string changeText(const DB_StatModifier_Model& m) {
  if (m.Type == "flat") return changeText(m.Prefix, m.Value, m.Type, m.Sign);
  if (m.Type != "mul") return {};
  // A prefix that is neither sign stands before the number as it is, without a space of its own.
  auto word = m.Prefix == "-"   ? translate("Common/decrease") + " "
              : m.Prefix == "+" ? translate("Common/increase") + " "
                                : m.Prefix;
  return word + changeNumber(m.Value, m.Type, 1) + m.Sign;
}

}  // namespace Game
