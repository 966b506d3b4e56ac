// A new player's first hour, on the real program: win, earn, raise the castle, choose a team, run out of energy and get it
// back, collect. Each script is one sitting; some end in the middle of a battle, or with the power.
#include "engine/basics/base.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>
#include <vector>

TEST(FirstHour, IsPlayedInSeveralSittings) {
  namespace fs = std::filesystem;
  fs::path profile = fs::temp_directory_path() / ("korvanth_first_hour_" + std::to_string(getpid()));
  fs::remove_all(profile);
  fs::create_directory(profile);
  std::vector<fs::path> sittings;
  for (auto& file : fs::directory_iterator("tests/progression/first_hour")) sittings.push_back(file.path());
  std::sort(sittings.begin(), sittings.end());
  ASSERT_FALSE(sittings.empty());
  int minutes = 0;
  for (auto& script : sittings) {
    char clock[32];
    std::snprintf(clock, sizeof clock, "2030-01-01 %02d:%02d:00", 10 + minutes / 60, minutes % 60);
    std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "korvanth";
    std::string command = "'" + program + "' --headless --tester --scene levelmap --seed 1 --profile " + profile.string() +
                          " --clock \"" + clock + "\" --script " + script.string() + " >/dev/null 2>" + profile.string() +
                          "/log";
    int status = std::system(command.c_str());
    std::string log;
    engine::readFile(profile / "log", log);
    ASSERT_EQ(status, 0) << script << "\n" << log.substr(log.size() - std::min<std::size_t>(log.size(), 500));
    minutes += script == sittings[sittings.size() - 2] ? 240 : 10;
  }
  fs::remove_all(profile);
}
