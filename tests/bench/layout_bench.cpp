// A frame with a full screen open: layout alone, and a list that scrolls.
#include "engine/tree/runtime.h"
#include "engine/ui/screens.h"
#include <benchmark/benchmark.h>

static void frameOfAnOpenScreen(benchmark::State& state) {
  engine::Runtime run{{.seed = 1}};
  run.loadScene("gallery");
  for (int i = 0; i < 5; i++) run.frame();
  auto* list = engine::ScreenFrame::current()->currentWindow()->node().getInChildren<engine::TileList>();
  if (state.range(0)) list->node().parent()->parent()->setActive(true);
  for (auto _ : state) {
    if (state.range(0)) list->need<engine::ScrollView>().position.y += 3;
    run.frame();
  }
}
BENCHMARK(frameOfAnOpenScreen)->ArgName("scrolls")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
