#include "game/save/game_data_default.h"
#include <map>

namespace Game {

const std::string& GameDataDefault::textOf(const std::string& record) {
  static std::map<std::string, std::string> texts;
  auto [it, isNew] = texts.try_emplace(record);
  if (isNew) readFile(dataPath("defaults/" + record + "Default.json"), it->second);
  return it->second;
}

}  // namespace Game
