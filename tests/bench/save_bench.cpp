// The save document of a player who has played for a year, about half a megabyte. Beside it a plain copy of the same text.
#include "engine/platform/preferences.h"
#include "game/save/game_data.h"
#include "game/save/save_load_manager.h"
#include "game/save/save_root.h"
#include <benchmark/benchmark.h>

namespace {
using namespace Game;

// Builds a player with 1300 heroes, 400 weapons, a maze and summons, saves once and keeps the text
// as the measure of size. The benchmarks write that save, read it back, or merely copy the text,
// and told() turns each into bytes per second so that they can be compared.
struct OldPlayer {
  Runtime run{{.seed = 1}};
  GameData& data = player();
  std::string document;
  OldPlayer() {
    setLogEnabled(false);
    for (int i = 0; i < 1300; i++) data.HeroBagPrefs->Add(data.GenerateHeroPrefs("Kai", 1 + i % 100, RarityType(i % 5)));
    for (int i = 0; i < 400; i++) {
      auto piece = std::make_shared<PrefsV1::EquipmentPrefs>("Weapon_" + std::to_string(i), EquipmentType::Weapon);
      data.EquipmentsPrefs->AddItem(piece, 3);
    }
    data.tournamentPrefs->DrawMaze();
    for (int i = 0; i < 2; i++) data.HeroSummonsPrefs->GetHeroIDSummon(i);
    // The save has to come before the next line, which fetches the text it has stored.
    data.SaveLoadManager().GetSaver(1)->Save("Save-1");
    document = preferences().text("Save-1");
  }
  // The log switch outlives this object, so it is put back for whatever runs next.
  ~OldPlayer() { setLogEnabled(true); }
};

void told(benchmark::State& state, const OldPlayer& player) {
  state.SetBytesProcessed(std::int64_t(state.iterations() * player.document.size()));
  state.counters["KB"] = double(player.document.size()) / 1024;
}
void saveWrites(benchmark::State& state) {
  OldPlayer player;
  for (auto _ : state) player.data.SaveLoadManager().GetSaver(1)->Save("Save-1");
  told(state, player);
}
void saveReads(benchmark::State& state) {
  OldPlayer player;
  // Loads the text saved by the constructor into the player that is already there.
  for (auto _ : state) player.data.SaveLoadManager().GetLoader(1)->Load("Save-1");
  told(state, player);
}
void savePlainCopy(benchmark::State& state) {
  OldPlayer player;
  // Copying is the least that handling this text can cost, a floor for the other two.
  for (auto _ : state) benchmark::DoNotOptimize(std::string(player.document));
  told(state, player);
}
BENCHMARK(saveWrites)->Unit(benchmark::kMillisecond);
BENCHMARK(saveReads)->Unit(benchmark::kMillisecond);
BENCHMARK(savePlainCopy)->Unit(benchmark::kMillisecond);

}  // namespace
