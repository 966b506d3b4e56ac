/*
 * Prepares a strong player on the home scene and offers the steps of a climb, which tests put
 * together. SetUp() fills the save but leaves the maze closed, so openMaze() comes before whatever
 * looks at places. From there the usual path is openPlace(), toFight(), the battle, backToMaze()
 * and, where one is offered, takeArtifact(). The position is read from the save through floors()
 * and at(), while clicks go through the nodes of the window, so both have to agree.
 */
#pragma once
// The home scene with the maze open, and a player who is strong enough to climb it.
#include "game/battle/game_mode_controller.h"
#include "game/castle/wall.h"
#include "game/combat/vitals/health.h"
#include "game/progression/feature_unlock.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/tournament_every_day.h"
#include "game/save/user_data.h"
#include "game/tournament/tournament_window.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "../home/home.h"

struct Maze : Home {
  PrefsV1::TournamentPrefs& floors() { return *data().tournamentPrefs; }
  PrefsV1::TournamentEveryDay& today() { return *data().tournamentTournamentEveryDay; }
  TournamentInfo& at() { return floors().tournamentInfo; }
  TournamentWindowController& screen() { return Home::screen<TournamentWindowController>("Tournament_Window"); }

  void SetUp() override {
    Home::SetUp();
    preferences().set("UserId", "wren");
    preferences().set("UserName", "Wren");
    data().userDataPrefs = UserDataPrefs{"wren", "Wren"};
    openFeature("tournament");
    data().IsAutoEnable = true;
    data().BowPrefs->Level = data().WallPrefs->Level = 640;
    data().BowPrefs->Tier = data().WallPrefs->Tier = 9;
    auto& slots = data().SelectHeroPrefs->SlotHeroPrefs;
    const char* team[] = {"Rova", "Kana", "Fara", "Oro"};
    // Each hero goes into the bag as well as into a place, since a place refers to its hero by id.
    // Four names are given, so there may be no more than four places.
    for (std::size_t i = 0; i < slots.size(); i++) {
      auto hero = data().GenerateHeroPrefs(team[i], 100, RarityType::Legendary);
      data().HeroBagPrefs->Add(hero);
      slots[i].Take(*hero);
    }
  }
  void openMaze() {
    signal<TournamentWindowSignal>().dispatch();
    wait(1.2f);
  }
  // Stops at the first frame that shows the window; 5 seconds are at most 300 frames. False means
  // that the time ran out.
  bool until(const std::string& wanted, float seconds) {
    for (int i = 0; i < int(seconds * 60) && window() != wanted; i++) run.frame();
    return window() == wanted;
  }
  // Level 4 and slot 1 give the node "N4_1".
  Node& place(int level, int slot) { return screen().node().need("N" + std::to_string(level) + "_" + std::to_string(slot)); }
  // The first place that the player may enter now, also by taste; -1 without one.
  int openPlace(std::function<bool(TournamentNodeType)> likes = [](auto) { return true; }) {
    for (int slot = 0; slot < 3; slot++) {
      auto* node = floors().FindNode(at().floor, at().level, slot);
      // The save decides whether there is a place, the button whether it may be entered now.
      // `likes` is asked last, so it sees only places that can be entered.
      if (node && node->nodeType > 0 && place(at().level, slot).need<UITournamentNode>().btnSelects[0]->isEnabled() &&
          likes(TournamentNodeType(node->nodeType)))
        return slot;
    }
    return -1;
  }
  void enter(int slot) {
    place(at().level, slot).need<UITournamentNode>().btnSelects[0]->click();
    wait(0.6f);
  }
  void toFight(int slot) {  // up to the battle scene
    enter(slot);
    // A failed ASSERT leaves only this method, and the calling test runs on unless it looks at
    // HasFatalFailure().
    ASSERT_EQ(window(), "PopupTournamentFighting");
    click("buttonAdvance");
    ASSERT_TRUE(until("PopupTournamentSelectHero", 5));
    wait(0.5f);
    click("Start");
    for (int i = 0; i < 300 && !GameModeController::Instance(); i++) run.frame();
    ASSERT_TRUE(GameModeController::Instance());
  }
  void backToMaze() {
    wait(2);
    click("Back");
    ASSERT_TRUE(until("Tournament_Window", 10));
    wait(0.2f);
  }
  void takeArtifact() {
    ASSERT_TRUE(until("PopupTournamentReceiveArtifact", 10));
    wait(0.3f);
    click("Offer0");
    // Looked up inside Offer0, so that it is the button of the chosen offer and not that of
    // another.
    screens().currentWindow()->node().need("Offer0").need("Take").need<Button>().click();
    ASSERT_TRUE(until("Tournament_Window", 5));
    wait(0.2f);
  }
};
