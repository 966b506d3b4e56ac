// A busy frame (2,000 sprites, 60 figures) through nodes, cameras and painter, against a bare loop over the same quads.
#include "engine/drawing/batch.h"
#include "engine/figures/figure.h"
#include "engine/tree/camera.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include <benchmark/benchmark.h>

namespace {
using namespace engine;

// Draws one sprite at its node, the simplest thing a scene can hold. BusyScene lines up 2,000 of
// these with 60 figures, draws them once and keeps the finished corners. The benchmarks then
// compare painting alone, painting with showing, and showing those kept corners without nodes or
// cameras.
class Icon : public Component {
 public:
  Sprite sprite;
  void draw(Painter& painter) override { painter.spriteAt(sprite, {}); }
};

struct BusyScene {
  Runtime run{{.seed = 1}};
  std::vector<Vertex> corners;
  BusyScene() {
    openWindow();
    std::vector<Sprite> icons;
    for (int i = 0; i < 28; i++) icons.push_back(Sprite::find("novice_icon/icon_novice_" + std::to_string(i)));
    for (int i = 0; i < 2000; i++) {
      Node& node = run.scene().addChild();
      // Fifty to a row and forty rows, as i / 50 drops the remainder. The last icon, 1999, stands
      // at 8.65 and 4.56.
      node.position = {float(i % 50) * 0.35f - 8.5f, float(i / 50) * 0.24f - 4.8f};
      node.scale = {0.4f, 0.4f};
      node.sortsByY = true;
      node.add<Icon>().sprite = icons[std::size_t(i) % icons.size()];
    }
    for (int i = 0; i < 60; i++) {
      Node& node = run.scene().addChild();
      node.position = {float(i % 10) * 1.7f - 8, float(i / 10) * 1.5f - 4};
      node.sortsByY = true;
      node.add<Figure>().setFigure("M" + std::to_string(i % 20 + 1));
    }
    run.frame();
    run.draw();
    present();
    // The range ends at the quad after the last one. The corners are copied because the batch is
    // filled anew later.
    corners.assign(screenBatch().frame().quad(0), screenBatch().frame().quad(screenBatch().frame().quads));
  }
};

void paintScene(benchmark::State& state) {
  BusyScene scene;
  for (auto _ : state) scene.run.draw();
  state.counters["quads"] = double(screenBatch().frame().quads);
}
void showScene(benchmark::State& state) {
  BusyScene scene;
  for (auto _ : state) {
    scene.run.draw();
    showFrame();
  }
}
void showBareQuads(benchmark::State& state) {
  BusyScene scene;
  for (auto _ : state) {
    auto& batch = screenBatch();
    batch.begin(screen().width);
    // Four corners make a quad, so each step copies one whole quad into the batch.
    for (std::size_t i = 0; i < scene.corners.size(); i += 4) std::copy_n(&scene.corners[i], 4, batch.add());
    showFrame();
  }
}
// Nothing is shown in this one, so plain processor time will do. The other two also wait for the
// window and go by real time.
BENCHMARK(paintScene)->Unit(benchmark::kMillisecond);
BENCHMARK(showScene)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(showBareQuads)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
}  // namespace
