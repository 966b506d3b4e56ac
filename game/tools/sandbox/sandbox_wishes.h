#pragma once
// What ./play sandbox was asked for, in place of what the scene says.
#include "game/tools/sandbox/test_scene.h"

namespace Game {

struct SandboxWishes {
  std::vector<HeroTest> heroes;
  std::string enemies;  // with blanks between
  std::optional<Combat::Element> element;
  float every = 0;
  int level = 0;
};
SandboxWishes& sandboxWishes();

}  // namespace Game
