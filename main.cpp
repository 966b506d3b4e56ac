<<<<<<< HEAD
#include "game/tables/data_tools.h"
#include <cstring>

int main(int count, char** words) {
  if (count > 1 && !std::strcmp(words[1], "data")) return Game::dataCommand({words + 2, words + count});
  return 0;
}
=======
#include "game/tools/command_line.h"

int main(int argc, char** argv) { return Game::runCommandLine({argv + 1, argv + argc}); }
>>>>>>> 7713d47 (Command line and scripts)
