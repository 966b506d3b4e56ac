// Copies of templates: a window of 200 components, a monster, and one that comes from its pool.
#include "engine/physics/physics.h"
#include "engine/templates/pool.h"
#include "engine/templates/template.h"
#include "engine/tree/runtime.h"
#include <benchmark/benchmark.h>

namespace {
using namespace engine;

// Times how long prefab copies take to build and how long pooled ones take to be taken and
// released. Each benchmark defines its template from an XML string and loads it once before the
// loop, so neither step is measured. The frame that follows the work runs with the timer paused,
// which leaves only the calls on the prefabs in the result.
class BenchLabel : public Component {
 public:
  PROPS(BenchLabel, Component)
  PROP(std::string, text);
  PROP(std::string, style) = "text";
  PROP(float, size) = 0;
};
class BenchOwner : public Component {
 public:
  PROPS(BenchOwner, Component)
  PROP(Ref<BenchLabel>, a);
  PROP(Ref<BenchLabel>, b);
  PROP(std::vector<Ref<BenchLabel>>, all);
};
REGISTER(BenchLabel)
REGISTER(BenchOwner)

Prefab window() {
  // The owner refers to labels by node name, so L1 to L6 must exist among the nodes that the loop
  // adds.
  std::string xml = "<Object name='B_Window'><BenchOwner a='L1' b='L2' all='L3 L4 L5 L6'/>";
  for (int i = 0; i < 200; i++)
    xml += "<Object name='L" + std::to_string(i) +
           "' rect='top *x80 24,10'><BenchLabel style='button_green' text='words' size='26'/></Object>";
  defineTemplate("common/B_Window", xml + "</Object>");
  return Prefab::load("common/B_Window");
}
Prefab monster() {
  std::string xml = "<Object name='B_Monster'>";
  for (int i = 0; i < 14; i++) xml += "<Object name='P" + std::to_string(i) + "'><BenchLabel size='1'/></Object>";
  defineTemplate("enemies/B_Monster", xml + "<BenchOwner a='P1' b='P2'/><BoxCollider size='1,1'/></Object>");
  return Prefab::load("enemies/B_Monster");
}

void CopyWindow(benchmark::State& state) {
  Runtime run;
  Prefab prefab = window();
  for (auto _ : state) {
    prefab.make(run.scene()).destroy();
    state.PauseTiming();
    run.frame();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyWindow);

void CopyMonster(benchmark::State& state) {
  Runtime run;
  Prefab prefab = monster();
  for (auto _ : state) {
    for (int i = 0; i < 100; i++) prefab.make(run.scene(), {1, 2});
    state.PauseTiming();
    // Clearing the scene between iterations keeps its size at one batch of 100, so later
    // iterations do not run in a fuller scene.
    run.scene().destroyChildren();
    run.frame();
    state.ResumeTiming();
  }
  // This factor must match the number of copies in the inner loop, or the rate per item is wrong.
  state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(CopyMonster);

void TakeAndRelease(benchmark::State& state) {
  Runtime run;
  Prefab prefab = monster();
  std::vector<Node*> taken(100);
  for (auto _ : state) {
    for (std::size_t i = 0; i < taken.size(); i++) taken[i] = &take(prefab, {3 * float(i), 2});
    state.PauseTiming();
    run.frame();
    state.ResumeTiming();
    // Releasing is timed as well as taking. All 100 go back before the next iteration, so that it
    // can take them again.
    for (auto* one : taken) release(*one);
    state.PauseTiming();
    run.frame();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(TakeAndRelease);

}  // namespace
