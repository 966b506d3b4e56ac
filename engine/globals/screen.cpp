/*
 * Works out the screen's size from the window's pixels and keeps it in the current run, or in one
 * fallback object while there is no run.
 */
#include "engine/globals/screen.h"
#include "engine/globals/run.h"
#include <algorithm>

namespace engine {

// It belongs to the run, the window to the process.
namespace {
struct RunScreen {
  Screen screen;
  RunScreen() {
    if (Run::exists()) fit(Run::current().options.width, Run::current().options.height);
  }
  void fit(int pixelsWide, int pixelsHigh) {
    screen.pixelsWide = std::max(pixelsWide, 1), screen.pixelsHigh = std::max(pixelsHigh, 1);
    // 1920 by 1080 pixels give 1280; 400 by 800 would give 360 and are held at 960.
    screen.width = std::clamp(Screen::height * float(screen.pixelsWide) / float(screen.pixelsHigh), 960.f, 1600.f);
    screen.safe = {0, 0, screen.width, Screen::height};
  }
};
RunScreen& runScreen() {
  if (Run::exists()) return Run::current().state<RunScreen>();
  static RunScreen usual;
  return usual;
}
}  // namespace

const Screen& screen() { return runScreen().screen; }
void fitScreen(int pixelsWide, int pixelsHigh) { runScreen().fit(pixelsWide, pixelsHigh); }

}  // namespace engine
