// 120 monsters, as in a full battle: what it costs each frame to advance them, and to pose and paint those in view.
#include "engine/drawing/batch.h"
#include "engine/figures/figure.h"
#include "engine/figures/figure_data.h"
#include "engine/tree/runtime.h"
#include <benchmark/benchmark.h>

namespace {
using namespace engine;

// Builds a crowd of figures of mixed kinds, actions and moments, and keeps plain pointers to them
// while the scene of the Runtime owns them. The benchmarks take the work on such a crowd apart:
// advancing, posing, painting in view and painting out of view. The last one loads the data of all
// figures instead.
struct Crowd {
  Runtime run{{.seed = 1}};
  std::vector<Figure*> figures;
  explicit Crowd(int many) {
    static constexpr const char* actions[] = {"move", "atk1", "idle"};
    for (int i = 0; i < many; i++) {
      Figure& figure = run.scene().addChild().add<Figure>();
      // Twenty kinds and three actions share no factor, so 120 figures show each of the 60 pairs
      // twice.
      figure.setFigure("M" + std::to_string(i % 20 + 1));
      figure.play(actions[i % 3], true);
      // Spreads the starting moments from 0 to 1.19 seconds, so that the figures do not move in
      // step.
      figure.advance(0.01f * float(i));
      figures.push_back(&figure);
    }
    run.frame();
  }
};

void advance120(benchmark::State& state) {
  Crowd crowd(120);
  for (auto _ : state) advanceFigures();
}
void pose120(benchmark::State& state) {
  Crowd crowd(120);
  for (auto _ : state)
    for (auto* figure : crowd.figures) {
      // Goes to the data directly and leaves out the painting.
      auto* data = FigureData::load(figure->figure);
      benchmark::DoNotOptimize(
          data->pose(data->skins[0], data->animation(figure->current()->name), figure->current()->time));
    }
}
void paint120(benchmark::State& state) {
  Crowd crowd(120);
  auto& batch = screenBatch();
  for (auto _ : state) {
    // Starts the batch anew each round, so the count at the end is that of one crowd.
    batch.begin(1280);
    Painter painter(batch);
    for (std::size_t i = 0; i < crowd.figures.size(); i++) {
      // Twenty to a row and six rows, from 60 to 1200 across, which fits the width of 1280.
      painter.matrix = Mat::translate(60 + float(i % 20) * 60, 120 + float(i / 20) * 100);
      crowd.figures[i]->draw(painter);
    }
  }
  state.counters["quads"] = double(batch.frame().quads);
}
// The same, far outside of the picture.
void paint120OutOfView(benchmark::State& state) {
  Crowd crowd(120);
  screenBatch().begin(1280);
  Painter painter(screenBatch());
  painter.matrix = Mat::translate(5000, 0);
  for (auto _ : state)
    for (auto* figure : crowd.figures) figure->draw(painter);
}
void loadAllFigures(benchmark::State& state) {
  for (auto _ : state) {
    // The Runtime is made anew each round, and its start and end are part of the time.
    Runtime run{{.seed = 1}};
    for (auto& id : FigureData::ids()) benchmark::DoNotOptimize(FigureData::load(id));
  }
}
BENCHMARK(advance120)->Unit(benchmark::kMicrosecond);
BENCHMARK(pose120)->Unit(benchmark::kMicrosecond);
BENCHMARK(paint120)->Unit(benchmark::kMicrosecond);
BENCHMARK(paint120OutOfView)->Unit(benchmark::kMicrosecond);
BENCHMARK(loadAllFigures)->Unit(benchmark::kMillisecond);
}  // namespace
