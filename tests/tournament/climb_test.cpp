// Days in the maze, played on the real screens and in real fights.
#include "game/combat/entity/actor.h"
#include "game/tables/db_tournament.h"
#include "game/tournament/controller.h"
#include "maze.h"
#include <set>

namespace {

TEST_F(Maze, FromTheFirstFloorToTheLast) {
  std::set<TournamentNodeType> seen;
  openMaze();
  // What the records should hold by now. Both are raised inside the expectations below, so those
  // lines must run exactly once for each guest or artifact.
  int hired = 0, won = 0;
  // Each round either passes one level or takes the portal to the next floor, so a hundred are
  // plenty; running out of them ends in the failure at the bottom.
  for (int steps = 0; steps < 100; steps++) {
    SCOPED_TRACE("floor " + std::to_string(at().floor) + " level " + std::to_string(at().level));
    // A copy, because at() itself moves on while the step is played.
    TournamentInfo before = at();
    // Near the top of the last floor a place one level further is clicked too early: it must
    // answer with a message and nothing more.
    if (before.floor == 6 && before.level == 10) {
      place(11, 0).need<UITournamentNode>().btnSelects[0]->click();
      EXPECT_EQ(toast(), translate("Tournament/ahead"));
    }
    // Whatever is new comes first, then peace.
    int slot = openPlace([&](auto type) { return !seen.contains(type); });
    if (slot < 0)
      slot = openPlace(
          [](auto type) { return type == TournamentNodeType::hero_temple || type == TournamentNodeType::immortal_foutain; });
    if (slot < 0) slot = openPlace();
    ASSERT_GE(slot, 0);
    auto type = TournamentNodeType(floors().FindNode(before.floor, before.level, slot)->nodeType);
    seen.insert(type);
    switch (type) {
      case TournamentNodeType::hero_temple:
        enter(slot);
        ASSERT_EQ(window(), "PopupTournamentHeroTemp");
        click("Card1");
        click("confirmButton");
        EXPECT_EQ(int(today().lstHeroTempleInBagHeroTemple.size()), ++hired);
        ASSERT_TRUE(until("Tournament_Window", 5));
        wait(3);
        break;
      case TournamentNodeType::immortal_foutain:
        enter(slot);
        ASSERT_EQ(window(), "PopupTournamentImmortal");
        click("advanceButton");
        ASSERT_TRUE(until("PopupTournamentReceiveImmortal", 5));
        wait(0.3f);
        // Brought down to 1 just before the drink, so that there is something to heal.
        today().tournamentGameInfo.curHP = 1;
        click("Use");
        EXPECT_GT(today().tournamentGameInfo.curHP, 1);
        wait(3);
        break;
      case TournamentNodeType::portal:
        // The way out of the test: on floor 6 the portal leads nowhere. By then all six kinds have
        // been met, and seven floors, 0 to 6, have brought at least seven fights.
        if (before.floor == 6) {
          enter(slot);
          EXPECT_EQ(toast(), translate("Tournament/maxFloor"));
          EXPECT_EQ(at().floor, 6);
          EXPECT_EQ(seen.size(), 6u);
          EXPECT_GE(won, 7);
          return;
        }
        enter(slot);
        ASSERT_EQ(window(), "PopupTournamentPortal");
        click("Confirm");
        wait(1.5f);
        EXPECT_EQ(at().floor, before.floor + 1);
        EXPECT_EQ(at().level, 1);
        // Skips the check below the switch, since a portal sets the level back to 1 instead of
        // raising it.
        continue;
      default:
        // Read before the fight, so that the differences afterwards are exactly its pay.
        int gems = owned(EnumCurrency::Gem), coins = owned(EnumCurrency::Ancient_Coin);
        toFight(slot);
        ASSERT_TRUE(until("PopupTournamentWin", 200));
        auto& fought = maze().tournamentNodeSelected;
        auto* pay = rewardOf(fought.nodeSelected, fought.floorID, fought.levelID);
        EXPECT_EQ(owned(EnumCurrency::Gem) - gems, pay->gem);
        EXPECT_EQ(owned(EnumCurrency::Ancient_Coin) - coins, pay->ancientCoin);
        EXPECT_GT(floors().timeCompleteLevel, 0) << "the ranking wants to know";
        // Winning alone adds no artifact; the count rises once it has been taken in the maze.
        EXPECT_EQ(int(today().lstArtifact.size()), won);
        backToMaze();
        takeArtifact();
        EXPECT_EQ(int(today().lstArtifact.size()), ++won);
    }
    ASSERT_EQ(at().level, before.level + 1);
  }
  FAIL() << "the climb does not end";
}

}  // namespace
