// Somebody taps anywhere for a while: the log stays silent, no balance falls below nothing, and there is always a way on.
#include "game/tools/command_line.h"
#include <gtest/gtest.h>

TEST(Roam, NewPlayersFindTheirWay) { EXPECT_EQ(Game::runCommandLine({"roam", "--seconds", "900", "--seed", "1"}), 0); }
TEST(Roam, RichPlayersFindTheirWay) {
  EXPECT_EQ(Game::runCommandLine({"roam", "--seconds", "900", "--seed", "2", "--script", "tests/roam/rich.txt"}), 0);
}
