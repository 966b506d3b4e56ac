// docs/overview.md lists the folders of game/: each uses only those below it. The engine uses none.
#include "engine/basics/base.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>

namespace fs = std::filesystem;

TEST(Folders, UseOnlyWhatStandsBelow) {
  std::map<std::string, int> floors;  // from the top
  std::ifstream overview("docs/overview.md");
  for (std::string line; std::getline(overview, line);) {
    static const std::regex name("`([a-z]+)`");
    if (!line.starts_with("| `")) continue;
    std::string names = line.substr(0, line.find('|', 1));
    for (std::sregex_iterator it(names.begin(), names.end(), name), end; it != end; ++it) {
      EXPECT_TRUE(fs::is_directory("game/" + it->str(1))) << it->str(1) << " stands only in docs/overview.md";
      floors.emplace(it->str(1), int(floors.size()));
    }
  }
  auto look = [&](const fs::path& path, int floor) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
      static const std::regex include("#include \"game/([a-z]+).*");
      if (std::smatch found; std::regex_match(line, found, include) && found[1] != "prelude")
        EXPECT_LE(floor, floors[found[1]]) << path << " uses what stands above it: " << line;
    }
  };
  for (auto& folder : fs::directory_iterator("game")) {
    std::string name = folder.path().filename();
    if (name == "prelude.h") continue;
    ASSERT_TRUE(floors.contains(name)) << name << " is missing in docs/overview.md";
    for (auto& file : fs::recursive_directory_iterator(folder)) look(file, floors[name]);
  }
  for (auto& file : fs::recursive_directory_iterator("engine")) look(file, int(floors.size()));
}
