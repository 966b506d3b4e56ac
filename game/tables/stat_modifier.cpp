#include "game/tables/stat_modifier.h"

namespace Game {

DB_StatModifier_Model readStatModifier(const Cell& cell) {
  DB_StatModifier_Model m;
  auto parts = cell.bare().split(';');
  parts[0].unlessNull(m.Tag);
  parts[1].unlessNull(m.Prefix);
  parts[2].unlessNull(m.Value);
  parts[3].unlessNull(m.Type);
  parts[4].unlessNull(m.Sign);
  if (!m.Tag.empty()) parts[0].names("stat");
  return m;
}
std::vector<DB_StatModifier_Model> readStatModifiers(const Cell& cell, char items) {
  std::vector<DB_StatModifier_Model> all;
  for (auto& piece : cell.split(items))
    if (!piece.empty()) all.push_back(readStatModifier(piece));
  return all;
}

}  // namespace Game
