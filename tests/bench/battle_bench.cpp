// A crowded battle as the player sees it: all that a frame does, and its drawing alone.
#include "engine/drawing/batch.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include "game/tools/sandbox/sandbox_wishes.h"
#include <benchmark/benchmark.h>

namespace {
using namespace engine;

// Fills the sandbox with six kinds of monsters, one wave setting and a high level, and runs 960
// frames before any time is taken. One benchmark then draws the standing scene again and again,
// the other also advances the battle before each drawing.
struct Crowd {
  Runtime run{{.seed = 1}};
  Crowd() {
    auto& wishes = Game::sandboxWishes();
    wishes.enemies = "M1 M2 M5 M9 M14 M17";
    wishes.every = 0.25f;
    wishes.level = 200;
    openWindow();
    run.loadScene("sandbox");
    for (int i = 0; i < 60 * 16; i++) run.frame();
  }
};

void showBattle(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.run.draw();
    showFrame();
  }
  state.counters["quads"] = double(screenBatch().frame().quads);
}
void playBattle(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.run.frame();
    crowd.run.draw();
    showFrame();
  }
}
// Processor time is summed over the threads of the process, while real time decides how many
// rounds are run.
BENCHMARK(showBattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(playBattle)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
}  // namespace
