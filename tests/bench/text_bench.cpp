// A label that changes each frame must stay under 0.05 ms, one that does not costs a comparison.
#include "engine/drawing/batch.h"
#include "engine/text/text_layout.h"
#include <benchmark/benchmark.h>

namespace {

// Times a text block that receives a spec on each iteration: a label with new words, the same
// label again, and a paragraph wrapped at a width of 400. The block is made before the loop, so
// whatever it keeps between two calls of set counts in the result.
engine::TextSpec textSpec() {
  engine::TextSpec spec;
  spec.text = "Level 12  HP 84";
  spec.style = &engine::textStyle("label");
  return spec;
}

void changedLabel(benchmark::State& state) {
  engine::TextSpec spec = textSpec();
  engine::TextBlock block;
  for (int i = 0; auto _ : state) {
    // Neighbouring iterations never give the same text: i = 149 gives "Level 49  HP 43" and i =
    // 150 gives "Level 50  HP 50".
    spec.text = "Level " + std::to_string(i % 100) + "  HP " + std::to_string(i * 7 % 1000);
    block.set(spec);
    benchmark::DoNotOptimize(block.layout()->quads(engine::screenBatch().pictures).data());
    i++;
  }
}
BENCHMARK(changedLabel);

void sameLabel(benchmark::State& state) {
  engine::TextSpec spec = textSpec();
  engine::TextBlock block;
  for (auto _ : state) {
    block.set(spec);
    benchmark::DoNotOptimize(block.layout());
  }
}
BENCHMARK(sameLabel);

void changedParagraph(benchmark::State& state) {
  engine::TextSpec spec = textSpec();
  spec.wrap = true;
  spec.width = 400;
  engine::TextBlock block;
  for (int i = 0; auto _ : state) {
    // The leading number alone makes each paragraph differ from the one before.
    spec.text = std::to_string(i++ % 100) +
                " long words about a skill which deals damage to all enemies within the radius for some seconds.";
    block.set(spec);
    benchmark::DoNotOptimize(block.layout()->quads(engine::screenBatch().pictures).data());
  }
}
BENCHMARK(changedParagraph);

}  // namespace
