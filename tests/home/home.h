/*
 * Loads the home scene with a fixed seed and clock, and gives tests short ways to touch it, to
 * read its windows and to change the player's data. The scene moves on with the frames that go,
 * wait, tap, drag and back run, so a window that was asked for may need a wait before it is there.
 * Changes made through win reach only the data, which is why tests load the map again or send a
 * signal afterwards.
 */
#pragma once
// The home scene as players use it: its real templates, driven by touches, keys and signals.
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/home/level_map_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/ui/toast_panel.h"
#include <gtest/gtest.h>

using namespace Game;

struct Home : testing::Test {
  Runtime run{{.seed = 7}};
  void SetUp() override {
    setUtcNow(DateTime::of(2027, 1, 1, 10));  // always the same day, and far from midnight
    setLanguage("English");
    go("levelmap");
    wait(0.5f);  // until the player has been welcomed
  }
  void go(const char* scene) {
    run.loadScene(scene);
    wait(0.1f);
  }
  void wait(float seconds) {
    // Sixty frames make a second, rounded to the nearest: 0.25 runs 15 frames.
    for (int i = int(std::lround(seconds * 60)); i > 0; i--) run.frame();
  }
  GameData& data() { return player(); }
  int owned(EnumCurrency tag) { return data().GetCurrencyValue(tag); }
  ScreenFrame& screens() { return *ScreenFrame::current(); }
  std::string window() { return screens().currentWindow() ? screens().currentWindow()->screenId() : ""; }
  template <class T> T& screen(std::string_view id) { return dynamic_cast<T&>(*screens().screen(id)); }
  template <class T> T& find() { return *run.scene().getInChildren<T>(); }
  std::string toast() {
    return screens().isPanelOpen("Toast_Panel") ? screen<ToastPanelController>("Toast_Panel").message->text : "";
  }
  void back() {
    input().key(Key::Back, true);
    run.frame();
    input().key(Key::Back, false);
    run.frame();
  }
  void tap(Vec2 at) {
    input().press(0, at);
    run.frame();
    input().release(0, at);
    run.frame();
    run.frame();
  }
  // The finger is still down at the end, so the caller can look at the map first and has to
  // release it afterwards.
  void drag(Vec2 from, Vec2 to) {
    input().press(0, from);
    run.frame();
    for (int i = 1; i <= 10; i++) {
      input().move(0, lerp(from, to, float(i) / 10));
      run.frame();
    }
  }
  UIStageItem& marker(std::size_t stage) { return *find<LevelMapController>().ListStageObjects().at(stage); }
  void win(int map, int stages) {  // and opens the next
    auto& all = data().AdventurePrefs->GetStages(map);
    // win(0, 4) wins the indices 0 to 3, opens 4 and locks the rest. A count as large as the map
    // leaves no stage open.
    for (int i = 0; i < int(all.size()); i++)
      all[std::size_t(i)].Status = i < stages ? StageWon : i == stages ? StageOpen : StageLocked;
  }
  void own(EnumCurrency tag, int amount) { data().SetCurrency(tag, amount, true); }
  template <class T> T& opened() {  // once its template is made
    wait(0.8f);
    // A window has to be open by now, and one of another type throws std::bad_cast.
    return dynamic_cast<T&>(*screens().currentWindow());
  }
  void click(const char* name) { screens().currentWindow()->node().need(name).need<Button>().click(); }
};
