// A year-old player's save, half a megabyte of JSON under one key: written and read anew, disk included.
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include <benchmark/benchmark.h>
#include <filesystem>

namespace {
using namespace engine;

// Makes a long save text of many like entries, which the benchmarks store under one key. One of
// them changes and flushes it each round, the other starts a Runtime on the same folder and reads
// it back.
std::string save(int heroes) {
  std::string text = "{\"Heroes\":[";
  for (int i = 0; i < heroes; i++)
    text += "{\"Id\":" + std::to_string(i) + ",\"Name\":\"Ahelaza\",\"Level\":17,\"Elemental\":\"Water\"},";
  return text + "]}";
}
void preferencesFlush(benchmark::State& state) {
  auto folder = std::filesystem::temp_directory_path() / "preferences-bench";
  Runtime run({.profile = folder});
  std::string text = save(8000);
  int turn = 0;
  for (auto _ : state) {
    // Changes the last letter, so two rounds in a row never store the same text.
    text.back() = char('a' + ++turn % 20);
    preferences().set("Save-1", text);
    preferences().flush();
  }
  state.SetBytesProcessed(std::int64_t(state.iterations()) * std::int64_t(text.size()));
}
BENCHMARK(preferencesFlush)->Unit(benchmark::kMillisecond);
void preferencesLoad(benchmark::State& state) {
  auto folder = std::filesystem::temp_directory_path() / "preferences-bench";
  {
    // This Runtime ends with the block, before the first reading one opens the same folder.
    Runtime run({.profile = folder});
    preferences().set("Save-1", save(8000));
  }
  for (auto _ : state) {
    Runtime run({.profile = folder});
    benchmark::DoNotOptimize(preferences().text("Save-1"));
  }
  // Cleared after the last Runtime on it has ended.
  std::filesystem::remove_all(folder);
}
BENCHMARK(preferencesLoad)->Unit(benchmark::kMillisecond);
}  // namespace
