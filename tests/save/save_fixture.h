#pragma once
// A game with a folder of its own for its saves. start() begins it, restart() ends it and begins it again.
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace Game {

inline const DateTime noon = DateTime::of(2030, 1, 16, 12);

struct Save : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("korvanth-save-" + std::to_string(getpid()));
  std::optional<Runtime> run;
  GameData* data = nullptr;
  DateTime today = noon;

  Save() { std::filesystem::remove_all(folder); }
  ~Save() override {
    run.reset();
    std::filesystem::remove_all(folder);
  }
  // Starts the game; `document` lies under `key` as if an earlier run had left it.
  GameData& start(const std::string& document = {}, const std::string& key = "Save-1") {
    if (!run) run.emplace(RuntimeOptions{.profile = folder.string(), .seed = 1});
    setUtcNow(today);
    clearRecentLog();
    if (!document.empty()) preferences().set(key, document);
    return *(data = GameData::Instance());
  }
  GameData& restart(const std::string& document = {}) {
    run.reset();
    return start(document);
  }
  std::string document() { return preferences().text("Save-1"); }
  bool wasLogged(std::string_view text) {
    for (auto& line : recentLog())
      if (line.find(text) != line.npos) return true;
    return false;
  }
};

}  // namespace Game
