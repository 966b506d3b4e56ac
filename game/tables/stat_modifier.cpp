#include "game/tables/stat_modifier.h"

namespace Game {

DB_StatModifier_Model readStatModifier(const Cell& cell) {
  DB_StatModifier_Model m;
  auto parts = cell.bare().split(';');
  auto get = [&](std::size_t place, auto& out) {
    if (parts[place].text != "null") out = parts[place].as<std::remove_reference_t<decltype(out)>>();
  };
  get(0, m.Tag);
  get(1, m.Prefix);
  get(2, m.Value);
  get(3, m.Type);
  get(4, m.Sign);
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
