#include "game/tables/db_base.h"
#include <benchmark/benchmark.h>

// All tables from their sheets, as the start of the game reads them.
static void readAllTables(benchmark::State& state) {
  for (auto _ : state) {
    Game::Books books;
    for (auto& [path, asset] : Game::TableAsset::all()) asset.import(books);
  }
}
BENCHMARK(readAllTables)->Unit(benchmark::kMillisecond);
