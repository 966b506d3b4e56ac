#pragma once
// The screen as everybody counts it: 720 lines, and as wide as the window is beside them.
#include "engine/basics/base.h"

namespace engine {

struct Screen {
  static constexpr float height = 720;
  float width = 1280;                       // 960 to 1600, by the window's shape; the rest is black
  Rect safe{0, 0, 1280, 720};               // free of notches
  int pixelsWide = 1280, pixelsHigh = 720;  // of the window
};
const Screen& screen();
void fitScreen(int pixelsWide, int pixelsHigh);  // the window calls it

}  // namespace engine
