// A battle's contacts: monsters walk to the left, shots fly to the right and start anew.
#include "engine/globals/random.h"
#include "engine/physics/physics.h"
#include "engine/tree/runtime.h"
#include <benchmark/benchmark.h>

namespace {
using namespace engine;
using engine::random;

// Measures the collision step with moving monsters and shots, whose numbers come from the
// benchmark's arguments. Positions are changed directly before each step, so finding the contacts
// anew is the work. A second benchmark asks for the enemies within a circle while nothing moves.
void contacts(benchmark::State& state) {
  Runtime run{{.seed = 1}};
  std::vector<Node*> monsters, shots;
  for (int i = 0; i < state.range(0); i++) {
    Node& node = run.scene().addChild("monster");
    node.layer = Layer::Enemy;
    node.position = {random().range(-4.f, 9.f), random().range(-3.f, 2.f)};
    node.add<BoxCollider>().size = {0.8f, 1.2f};
    monsters.push_back(&node);
  }
  for (int i = 0; i < state.range(1); i++) {
    Node& node = run.scene().addChild("shot");
    node.position = {random().range(-6.f, 9.f), random().range(-3.f, 2.f)};
    node.add<CircleCollider>().radius = 0.15f;
    shots.push_back(&node);
  }
  for (auto _ : state) {
    for (auto* m : monsters) m->position.x -= 0.01f;
    // From -6 to 9 are 15 units, so a shot crosses in about 60 steps and starts again at the left.
    for (auto* s : shots)
      if ((s->position.x += 0.25f) > 9) s->position.x = -6;
    physics().step();
  }
}
// The pair without shots shows what the monsters cost alone.
BENCHMARK(contacts)->Args({150, 200})->Args({150, 0})->Args({600, 800})->Unit(benchmark::kMicrosecond);

void overlap(benchmark::State& state) {
  Runtime run{{.seed = 1}};
  for (int i = 0; i < 350; i++) {
    Node& node = run.scene().addChild("monster");
    // The first 150 are enemies, and the other 200 have to be left out by the mask.
    node.layer = i < 150 ? Layer::Enemy : Layer::Default;
    node.position = {random().range(-4.f, 9.f), random().range(-3.f, 2.f)};
    node.add<BoxCollider>().size = {0.8f, 1.2f};
  }
  for (auto _ : state) benchmark::DoNotOptimize(physics().overlapCircle({3, 0}, 1.5f, mask(Layer::Enemy)));
}
BENCHMARK(overlap)->Unit(benchmark::kMicrosecond);
}  // namespace
