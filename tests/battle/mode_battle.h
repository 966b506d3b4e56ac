/*
 * Sets up a player, loads the scene of a mode and steps its frames by hand, so that a test can
 * wait for a state or window and then look at the results. The constructor fixes date, seed and
 * strength before the scene loads.
 */
#pragma once
// A battle of any mode, played by itself: the scene is loaded when the player's state is prepared.
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/wall.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"
#include "game/start/begin_game.h"
#include <gtest/gtest.h>

namespace Game {

struct ModeBattle {
  Runtime run{{.step = 1 / 30.f, .seed = 7}};
  // Needs run to be built first, so the order of these two members matters. The date is set before
  // the game begins, and only then is the player fetched.
  GameData& data{(setUtcNow(DateTime::of(2027, 1, 1, 10)), beginGame(), player())};  // the weekday chooses some monsters

  explicit ModeBattle(const char* scene, int strength = 100, const std::function<void(GameData&)>& prepare = {}) {
    data.BowPrefs->Level = strength;
    data.WallPrefs->Level = strength;
    if (prepare) prepare(data);
    run.loadScene(scene);
    pass(0.2f);
    data.IsAutoEnable = true;
  }
  GameModeController& mode() { return *GameModeController::Instance(); }
  GameStateEnum state() { return mode().GameState->CurrentState(); }
  std::string window() {
    auto* open = mode().UIFrame().currentWindow();
    return open ? open->screenId() : "";
  }
  // A window must be open here, while window() answers with an empty text if there is none.
  Node& screen() { return mode().UIFrame().currentWindow()->node(); }
  void click(const char* name) { screen().need(name).getInChildren<Button>()->click(); }
  bool passUntil(const std::function<bool()>& ready, float seconds) {
    // Time is counted in steps and not by the game's clock, so the wait also ends while the battle
    // is paused.
    for (float t = 0; t < seconds && !ready(); t += run.options.step) run.frame();
    return ready();
  }
  bool passUntil(std::string_view id, float seconds) {
    return passUntil([&] { return window() == id; }, seconds);
  }
  void pass(float seconds) {
    passUntil([] { return false; }, seconds);
  }
  bool isSaved(std::string_view piece) { return preferences().text("Save-1").find(piece) != std::string::npos; }
  int owned(EnumCurrency tag) { return data.GetCurrencyValue(tag); }
};

}  // namespace Game
