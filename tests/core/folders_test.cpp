// docs/overview.md lists the folders of game/, then those of engine/: each uses only what stands below it.
#include "engine/basics/base.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>

namespace fs = std::filesystem;

TEST(Folders, UseOnlyWhatStandsBelow) {
  std::map<std::string, int> floors;  // "game/save", from the top
  // The paths are relative, so the test must run from the top folder of the sources.
  std::ifstream overview("docs/overview.md");
  std::string part;
  for (std::string line; std::getline(overview, line);) {
    // The first pattern reads which part a table is about, such as game/, and the second picks the
    // folder names out of its rows.
    static const std::regex head("\\| In `([a-z]+/)`.*"), name("`([a-z]+)`");
    if (std::smatch found; std::regex_match(line, found, head)) part = found[1];
    if (!line.starts_with("| `")) continue;
    std::string names = line.substr(0, line.find('|', 1));
    for (std::sregex_iterator it(names.begin(), names.end(), name), end; it != end; ++it) {
      EXPECT_TRUE(fs::is_directory(part + it->str(1))) << part << it->str(1) << " stands only in docs/overview.md";
      // The size before the insertion is the floor: 0 for the first folder, then 1, 2 and so on
      // downwards. A folder listed twice keeps its first floor.
      floors.emplace(part + it->str(1), int(floors.size()));
    }
  }
  for (auto* house : {"game", "engine"})
    for (auto& folder : fs::directory_iterator(house)) {
      if (!folder.is_directory()) continue;  // prelude.h and common.h
      std::string own = folder.path();
      ASSERT_TRUE(floors.contains(own)) << own << " is missing in docs/overview.md";
      for (auto& path : fs::recursive_directory_iterator(folder)) {
        std::ifstream file(path.path());
        for (std::string line; std::getline(file, line);) {
          static const std::regex include("#include \"((?:game|engine)/[a-z]+)/.*");
          // A file on floor 2 may include from floor 2 or 5, but not from floor 1.
          if (std::smatch found; std::regex_match(line, found, include))
            EXPECT_LE(floors[own], floors[found[1]]) << path << " uses what stands above it: " << line;
        }
      }
    }
}
