// Every screen opened for the first time: its template is read, copied, filled, laid out and drawn, with its pictures still
// on the disk. "draw" is what a later frame of it takes, mostly the work of a machine without a graphics card.
// Screens of a battle are left out: they need one.
#include "engine/drawing/painter.h"
#include "engine/templates/template.h"
#include "engine/tree/runtime.h"
#include "engine/ui/screens.h"
#include "engine/window/window.h"
#include "game/save/game_data.h"
#include "game/start/begin_game.h"
#include <benchmark/benchmark.h>
#include <filesystem>

namespace {
using namespace Game;

double millisecondsOf(const std::function<void()>& step) {
  auto start = std::chrono::steady_clock::now();
  step();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
void openScreen(benchmark::State& state, const std::string& folder, const std::string& id) {
  Runtime run;
  setLogEnabled(false);
  openWindow();
  beginGame();
  auto& frame = run.scene().addChild("Screens").add<ScreenFrame>();
  frame.setFolders({folder, "battle", "common"});
  auto draw = [&] {
    run.draw();
    showFrame();
  };
  for (int i = 0; i < 8; i++) {  // the first frames make spare textures
    run.frame();
    draw();
  }
  for (auto _ : state) {
    state.SetIterationTime(millisecondsOf([&] {
                             frame.showScreen(id);
                             run.frame();
                             draw();
                           }) /
                           1000);
  }
  run.frame();
  state.counters["draw"] = millisecondsOf(draw);
}

const bool registered = [] {
  for (std::string folder : {"menu", "common", "home", "battle"})
    for (auto& file : std::filesystem::directory_iterator(dataPath("templates/" + folder))) {
      std::string id = file.path().stem().string(), text;
      if (id[0] < 'A' || id[0] > 'Z' || !readFile(file.path().string(), text) || text.find("Controller") == text.npos)
        continue;
      benchmark::RegisterBenchmark(("open/" + folder + "/" + id).c_str(),
                                   [=](benchmark::State& state) { openScreen(state, folder, id); })
          ->Iterations(1)
          ->UseManualTime()
          ->Unit(benchmark::kMillisecond);
    }
  return true;
}();
}  // namespace
