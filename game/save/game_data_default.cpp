/*
 * Texts are read from disk when first asked for and kept for the rest of the run, both for single
 * records and for the whole document.
 */
#include "game/save/game_data_default.h"
#include "engine/basics/files.h"
#include "game/save/save_root.h"
#include <filesystem>
#include <map>

namespace Game {

const std::string& GameDataDefault::textOf(const std::string& record) {
  static std::map<std::string, std::string> texts;
  auto [it, isNew] = texts.try_emplace(record);
  // A failed read is not tried again, because its entry stays in the map; only a missing folder is
  // reported.
  if (isNew && !readFile(dataPath("defaults/" + record + "Default.json"), it->second) &&
      !std::filesystem::is_directory(dataPath("defaults")))
    reportDamage("the folder data/defaults is missing");
  return it->second;
}
std::string GameDataDefault::document() {
  OrderedMap<std::string, Raw> records;
  // The type's name finds the file, the field's name becomes the key; the two can differ.
  for (auto& field : typeOf<SaveRootVer0>().fields)
    if (auto& text = textOf(std::string(field.type().name)); !text.empty()) records.add(std::string(field.name), {text});
  return toJson(records);
}

}  // namespace Game
