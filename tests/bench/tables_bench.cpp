#include "game/tables/db_base.h"
#include <benchmark/benchmark.h>

namespace {

// All tables with their sheets, as at the start of the game; to stay below 150 ms.
void LoadAllTables(benchmark::State& state) {
  for (auto _ : state) {
    Game::Books books;
    for (auto& [path, asset] : Game::TableAsset::all()) {
      asset.table.reset();
      asset.load(books);
    }
  }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
