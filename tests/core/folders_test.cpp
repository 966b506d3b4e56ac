// docs/overview.md lists the folders of game/: each uses only those below it.
#include "engine/base.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>

TEST(Folders, UseOnlyWhatStandsBelow) {
  std::map<std::string, int> floors;  // from the top
  std::ifstream overview("docs/overview.md");
  for (std::string line; std::getline(overview, line);) {
    static const std::regex name("`([a-z]+)`");
    if (!line.starts_with("| `")) continue;
    std::string names = line.substr(0, line.find('|', 1));
    for (std::sregex_iterator it(names.begin(), names.end(), name), end; it != end; ++it)
      floors.emplace((*it)[1], int(floors.size()));
  }
  for (auto& entry : std::filesystem::recursive_directory_iterator("game")) {
    std::string path = entry.path().string(), folder = path.substr(5, path.find('/', 5) - 5);
    if (!entry.is_regular_file() || folder == "prelude.h") continue;
    ASSERT_TRUE(floors.contains(folder)) << folder << " is missing in docs/overview.md";
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
      static const std::regex include("#include \"game/([a-z]+)/.*");
      if (std::smatch found; std::regex_match(line, found, include))
        EXPECT_LE(floors[folder], floors[found[1]]) << path << " uses what stands above it: " << line;
    }
  }
}
