// The heroes' window with so many of them: opening it, a frame while the list runs under the finger, and a new filter.
#include "engine/tree/runtime.h"
#include "engine/window/window.h"
#include "game/collection/heroes_window.h"
#include "game/save/game_data.h"
#include "game/ui/routes.h"
#include <benchmark/benchmark.h>

namespace {
using namespace Game;

// Fills the bag with the asked number of heroes and opens their window through the same signal
// panel that the game listens to. The benchmarks then either scroll the list or switch its filter,
// one frame each round, without drawing.
struct FullBag {
  Runtime run{{.seed = 1}};
  HeroesWindowController* window = nullptr;
  explicit FullBag(std::int64_t heroes) {
    setLogEnabled(false);
    openWindow();
    run.loadScene("levelmap");
    for (int i = 0; i < 10; i++) run.frame();
    // Two heroes of three are Kai and the third is Fara, with levels 1 to 90 and five rarities, so
    // a filter has something to sort out.
    for (int i = 0; i < int(heroes); i++)
      player().HeroBagPrefs->Add(player().GenerateHeroPrefs(i % 3 ? "Kai" : "Fara", 1 + i % 90, RarityType(i % 5)));
    signal<BotPanelSignal>().dispatch("Hero_Window");
    // Lets the window open and settle before its pointer is fetched.
    for (int i = 0; i < 90; i++) frame();
    window = dynamic_cast<HeroesWindowController*>(ScreenFrame::current()->currentWindow());
  }
  void frame() {
    run.frame();
    run.draw();
    showFrame();
  }
};
void scrollHeroes(benchmark::State& state) {
  FullBag bag(state.range(0));
  auto& list = *bag.window->_inventoryPanel->ownedPanel->_listViewInventory;
  auto& scroll = list.need<ScrollView>();
  float at = 0, by = 40;
  for (auto _ : state) {
    // Turns round before a step would leave the list at either end.
    if (at + by < 0 || at + by > scroll.farthest().y) by = -by;
    scroll.scrollTo({0, at += by});
    bag.run.frame();
  }
}
void filterHeroes(benchmark::State& state) {
  FullBag bag(state.range(0));
  int element = 0;
  for (auto _ : state) {
    // Switches between tabs 0 and 1, so each round is a real change.
    bag.window->_inventoryPanel->ownedPanel->_uiTabView->SetIndex(element = !element);
    bag.run.frame();
  }
}
BENCHMARK(scrollHeroes)->Arg(20)->Arg(300)->Arg(3000)->Unit(benchmark::kMillisecond);
BENCHMARK(filterHeroes)->Arg(20)->Arg(300)->Arg(3000)->Unit(benchmark::kMillisecond);
}  // namespace
