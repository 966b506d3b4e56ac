// Days of the maze: lost early, changed at midnight, ended by the power; and what the ranking's server may answer.
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/records/daily_quest_prefs.h"
#include "game/save/records/tournament_shop_data.h"
#include "game/save/records/vip_prefs.h"
#include "game/save/user_data.h"
#include "game/save/vip_controller.h"
#include "game/services/api_mgr.h"
#include "game/services/web_server.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_artifact.h"
#include "game/tables/db_tournament_shop.h"
#include "game/tournament/fight_popups.h"
#include "../services/devserver.h"
#include "maze.h"
#include <filesystem>
#include <fstream>
#include <thread>

namespace {

// date() drops the time of day: 10:00 becomes 23:59:56 of the same day in UTC. Four seconds are
// left, so a wait of 6 ends two seconds into the new day.
void goToJustBeforeMidnight() { setUtcNow(utcNow().date().plusDays(1).plusSeconds(-4)); }

TEST_F(Maze, ALostFightEndsTheDayAndTheNextBeginsAnew) {
  openMaze();
  toFight(openPlace([](auto type) { return type == TournamentNodeType::battlefield; }));
  wait(4);
  // A copy to compare with: losing must not move the player on.
  auto before = at();
  int gold = owned(EnumCurrency::Gold);
  // Breaks the wall at once instead of waiting for monsters to do it.
  GameModeController::Instance()->Wall->health->setCurrent(0);
  ASSERT_TRUE(until("PopupTournamentLose", 5));
  EXPECT_EQ(today().tournamentGameInfo.curHP, 0);
  backToMaze();
  EXPECT_EQ(at().level, before.level);
  EXPECT_EQ(owned(EnumCurrency::Gold), gold);
  EXPECT_EQ(screen().castleHealthText->text, "0%");
  int again = openPlace();
  ASSERT_GE(again, 0) << "the place stays open";
  // The place and the team can still be opened at zero health. It is the start that refuses, with
  // a message and without loading a fight.
  enter(again);
  click("buttonAdvance");
  ASSERT_TRUE(until("PopupTournamentSelectHero", 5));
  wait(0.4f);
  click("Start");
  wait(0.2f);
  EXPECT_EQ(toast(), translate("Tournament/hp_too_low"));
  EXPECT_FALSE(GameModeController::Instance());
  goToJustBeforeMidnight();
  wait(6);
  EXPECT_EQ(window(), "Tournament_Window") << "all that lay over it is closed";
  // The new day brings the wall's health back, so the same player may fight again.
  EXPECT_TRUE(today().CheckGameHPOfWall());
  EXPECT_EQ(at().level, 1);
}

TEST_F(Maze, MidnightComesWhereverThePlayerIs) {
  openMaze();
  // Leaves marks of an old day, a level, a reset count and an artifact, so that the change at
  // midnight can be seen in each of them.
  at().level = 5;
  floors().numberDailyReset = 0;
  today().lstArtifact = {{1}};
  goToJustBeforeMidnight();
  click("Shop");
  // One of the four seconds: the shop must have opened before the day changes, or it would not be
  // tested as an open window.
  wait(1);
  EXPECT_EQ(window(), "PopupTournamentShop");
  wait(6);
  EXPECT_EQ(window(), "Tournament_Window");
  EXPECT_EQ(at().level, 1);
  EXPECT_EQ(floors().numberDailyReset, 1);
  EXPECT_TRUE(today().lstArtifact.empty());

  toFight(openPlace());
  int gold = owned(EnumCurrency::Gold);
  // The fight goes on across the change of day. It is neither cut short nor robbed of its gold,
  // but the maze the player comes back to is the new one.
  goToJustBeforeMidnight();
  ASSERT_TRUE(until("PopupTournamentWin", 200));
  EXPECT_GT(owned(EnumCurrency::Gold), gold);
  backToMaze();
  wait(4);
  EXPECT_EQ(window(), "Tournament_Window") << "the offer went with the day";
  EXPECT_EQ(at().level, 1);

  screen().UI_Close();  // and while the maze is not even open
  at().level = 7;
  goToJustBeforeMidnight();
  wait(6);
  openMaze();
  EXPECT_EQ(at().level, 1);
}

TEST_F(Maze, AGuestComesAlongOnce) {
  openMaze();
  // The maze is drawn by chance, so the kind of place is written straight into the record: floor
  // 0, level 1, slot 0.
  floors().FindNode(0, 1, 0)->nodeType = int(TournamentNodeType::hero_temple);
  enter(0);
  click("Card1");
  click("confirmButton");
  back();  // while he is on his way
  // A second call for the same guest while the first is still under way. It must neither add him
  // twice nor raise the level twice, which is why one guest and level 2 are expected.
  hireGuest(0);
  EXPECT_EQ(window(), "PopupTournamentHeroTemp");
  wait(4);
  EXPECT_EQ(window(), "Tournament_Window");
  EXPECT_EQ(today().lstHeroTempleInBagHeroTemple.size(), 1u);
  EXPECT_EQ(at().level, 2);
  auto& passed = data().BattlePassPrefs->DailyQuestPrefses[4];
  EXPECT_EQ(passed.Value, 1) << "the pass has a quest for it";
  floors().FindNode(0, 2, 0)->nodeType = int(TournamentNodeType::immortal_foutain);
  // Set by hand, as no place was tapped here that would have chosen the fountain.
  maze().tournamentNodeSelected = {0, 2, 0};
  useFountain(false);
  EXPECT_EQ(passed.Value, 2) << "also for a fountain that nobody drinks from";
}

TEST_F(Maze, AVipMayBeginAnewOnceADay) {
  openMaze();
  at().level = 5;
  // Presses the reset and tells by the level what came of it: 5 is a refusal, 1 a new maze.
  auto beginAnew = [&] {
    screen().ButtonDailyReset();
    wait(0.5f);
    // Who may not begin anew is not expected to see the question, so Confirm is clicked only if it
    // has come up.
    if (window() == "Confirm_Popup") click("Confirm");
    wait(1);
    return at().level;
  };
  EXPECT_EQ(beginAnew(), 5);
  data().VipPrefs->Level = 2;
  // The level was written past the controller, which has to take it up before the reset is tried
  // again.
  VipController::Instance().Initialize();
  EXPECT_EQ(beginAnew(), 1);
  at().level = 5;
  EXPECT_EQ(beginAnew(), 5);
}

TEST_F(Maze, WhatMidnightInterruptsBelongsToTheOldDay) {
  openMaze();
  for (auto type : {TournamentNodeType::immortal_foutain, TournamentNodeType::battlefield}) {
    SCOPED_TRACE(wordOf(type));
    floors().FindNode(0, 1, 0)->nodeType = int(type);
    enter(0);
    // Less than half a second is left, so midnight falls between the click and what the click sets
    // going.
    setUtcNow(utcNow().date().plusDays(1).plusSeconds(-0.4));
    click(type == TournamentNodeType::battlefield ? "buttonAdvance" : "advanceButton");
    wait(5);  // the places beside it were about to close
    EXPECT_EQ(window(), "Tournament_Window");
    // Drinks late, as a call left over from the old day would. The new maze has to stay at level
    // 1.
    useFountain(true);
    EXPECT_EQ(at().level, 1);
  }
}

TEST_F(Maze, WhoIsOnTheWayToAFightAtMidnightIsBackInTheNewMaze) {
  auto start = [&] {
    openMaze();
    // Opens the choice of a team directly, with kind, floor and level, and so passes over the
    // place and its closing neighbours.
    signal<PopupTournamentSelectHero_Signal>().dispatch({TournamentNodeType::battlefield, 0, 1});
    wait(1);
    click("Start");
  };
  for (int frames : {2, 20}) {  // before and while the fight is loaded
    start();
    // Waits for the loading panel, for at most 200 frames, and counts the 2 or 20 frames from
    // there; that way the moment does not depend on how long the start is shown.
    for (int i = 0; i < 200 && !screens().isPanelOpen("SceneLoader_Panel"); i++) run.frame();
    for (int i = 0; i < frames; i++) run.frame();
    // Jumps over midnight in one go, since waiting for it would let the loading finish.
    setUtcNow(utcNow().date().plusDays(1).plusSeconds(1));
    wait(2);
    EXPECT_FALSE(GameModeController::Instance());
    EXPECT_EQ(window(), "Tournament_Window");
    // Starting once more shows that the broken start has left nothing locked.
    start();
    wait(3);
    EXPECT_TRUE(GameModeController::Instance()) << "the way is free again";
    go("levelmap");
  }
}

TEST_F(Maze, AFightCanBeStoppedAndLeft) {
  openMaze();
  int slot = openPlace(), level = at().level, gold = owned(EnumCurrency::Gold);
  place(level, slot).need("objArrow").need<Button>().click();  // its name leads there, too
  wait(0.6f);
  EXPECT_EQ(window(), "PopupTournamentFighting");
  // Turns back from the first window before any fight, which must not count as taking part: the
  // quest further down stands at 1 after the real one.
  back();
  wait(0.6f);
  toFight(slot);
  wait(5);
  auto& wall = *GameModeController::Instance()->Wall;
  // To 40 percent, so that the bar in the maze can be checked against one half at the end.
  wall.health->setCurrent(wall.health->max() * 0.4f);
  back();
  wait(0.5f);
  ASSERT_EQ(window(), "PopupTournamentPause");
  EXPECT_EQ(findBy(data().DailyQuestPrefs->QuestPrefs, &PrefsV1::QuestPrefs::Id, "Tournament_Joined")->Value, 1);
  // The engine's clock has to stand still while the pause is open, even though frames go on, and
  // to run again after Resume.
  double now = engine::clock().now;
  wait(2);
  EXPECT_DOUBLE_EQ(engine::clock().now, now);
  click("Resume");
  wait(0.5f);
  EXPECT_GT(engine::clock().now, now);
  back();
  wait(0.3f);
  click("Quit");
  // Back is pressed again a tenth of a second after Quit, while the fight is still being left. The
  // pause window must stay in front until the scene is gone.
  wait(0.1f);
  back();
  wait(0.1f);
  EXPECT_EQ(window(), "PopupTournamentPause") << "nobody strikes a wall that the player has left";
  // Runs until the fight is torn down, with a bound so that a scene that stays cannot hang the
  // test.
  for (int i = 0; i < 600 && GameModeController::Instance(); i++) run.frame();
  wait(1);
  openMaze();
  EXPECT_EQ(at().level, level);
  EXPECT_EQ(owned(EnumCurrency::Gold), gold);
  EXPECT_GE(openPlace(), 0) << "it waits as before";
  EXPECT_LT(screen().castleHealth->value, 0.5f) << "and the wall keeps its wounds";
}

TEST_F(Maze, WhoTurnsBackWhileTheStartIsShownFightsNobody) {
  openMaze();
  signal<PopupTournamentSelectHero_Signal>().dispatch({TournamentNodeType::battlefield, 0, 1});
  wait(1);
  auto& popup = Home::screen<PopupTournamentSelectHero>("PopupTournamentSelectHero");
  click("Start");
  // The start is shown with the "atk" animation, and the fight would follow it. Going back a tenth
  // of a second before its end is the last moment to change one's mind.
  wait(popup.startGraphic->length("atk") - 0.1f);
  back();
  wait(3);
  EXPECT_FALSE(GameModeController::Instance());
}

TEST_F(Maze, NothingIsGivenTwice) {
  openMaze();
  toFight(openPlace());
  ASSERT_TRUE(until("PopupTournamentWin", 200));
  // The power fails before the player sees it: all is in the records.
  data().Save();
  // Taken after the win, so the gold already includes the pay and the level is already the next
  // one.
  int gold = owned(EnumCurrency::Gold), level = at().level;
  std::string save = preferences().text("Save-1");
  // Clears what lives in memory and reads the records again, as after a restart. Nothing may be
  // paid a second time on the way.
  maze().tournamentNodeSelected = {};
  data().Load();
  go("levelmap");
  openMaze();
  EXPECT_EQ(owned(EnumCurrency::Gold), gold);
  EXPECT_EQ(at().level, level);
  // The next place is open, but it lets nobody in as long as the artifact of the last fight is
  // waiting.
  int ahead = openPlace();
  ASSERT_GE(ahead, 0);
  enter(ahead);
  EXPECT_EQ(toast(), translate("Tournament/receive_artifact"));
  int won = 0;
  while (floors().FindNode(0, level - 1, won)->nodeEnemyState != NodeEnemyState::isPassed) ++won;
  // The win has raised the level, so the box belongs to the place passed in level - 1. Its running
  // animation is the sign that something is still inside.
  auto& box = place(level - 1, won).need<UITournamentNode>();
  ASSERT_TRUE(box.anim->active());
  box.ButtonClickBox();
  wait(0.5f);
  // A copy of what is offered. Closing the window and opening it again must show the same
  // artifacts in the same order, or a player could draw until he likes them.
  auto offer = today().lstCurRandomArtifact;
  back();  // later
  wait(0.5f);
  box.ButtonClickBox();
  wait(0.5f);
  ASSERT_EQ(today().lstCurRandomArtifact.size(), offer.size());
  for (std::size_t i = 0; i < offer.size(); i++) EXPECT_EQ(today().lstCurRandomArtifact[i].id, offer[i].id);
  takeArtifact();
  EXPECT_EQ(today().lstArtifact.size(), 1u);
  EXPECT_FALSE(box.anim->active());
  // The box is empty now: a click opens no window and adds no artifact.
  box.ButtonClickBox();
  wait(0.5f);
  EXPECT_EQ(window(), "Tournament_Window");
  EXPECT_EQ(today().lstArtifact.size(), 1u);

  // Marks the box as not yet emptied; the loop then gives the player two of each artifact in the
  // table, so that none is left to draw.
  data().tournamentPrefs->SetReceivedReward(false, 0, level - 1, won);
  for (auto* row : tables().DB_Artifact->CloneListArtifactModel())
    for (int copy = 0; copy < 2; copy++) today().lstArtifact.push_back({row->id});
  // The record was changed behind the screen's back, so the box has to read it again.
  box.Refresh();
  ASSERT_TRUE(box.anim->active());
  box.ButtonClickBox();  // nothing is left to find in it
  wait(0.5f);
  EXPECT_EQ(window(), "Tournament_Window");
  // A waiting box bars the way on, so one that has nothing to give must count as emptied.
  EXPECT_FALSE(box.anim->active());
}

TEST_F(Maze, ADoubleTapClosesNoPlaceAndStartsNoFight) {
  auto tapTwice = [&](Node& what) {
    // The spot is taken once and used for both taps: the second hits whatever lies there by then,
    // as a finger would.
    Vec2 at = screenPlace(what);
    tap(at);
    wait(0.3f);
    tap(at);
    wait(2);
  };
  beginMaze();
  at().level = 4;
  // Levels 3 and 9 come right before the two that are tried. Their artifacts count as received,
  // since a waiting one would keep the player out.
  for (int level : {3, 9}) {
    auto& passed = *floors().FindNode(0, level, 1);
    passed.nodeEnemyState = NodeEnemyState::isPassed;
    passed.isReceiveArtifact = true;
  }
  floors().FindNode(0, 4, 2)->nodeType = int(TournamentNodeType::immortal_foutain);
  openMaze();
  tapTwice(place(4, 2));
  EXPECT_EQ(window(), "PopupTournamentImmortal");
  // The neighbour is still open, so the second tap has not gone through to the fountain's window
  // and decided anything there.
  EXPECT_EQ(floors().FindNode(0, 4, 1)->nodeEnemyState, NodeEnemyState::none);

  screens().closeAllWindows(false);
  at().level = 10;  // nothing has to close beside a boss: the team is asked for at once
  openMaze();
  enter(0);
  // The first tap opens the team, the second lands on it and must not press Start.
  tapTwice(screens().currentWindow()->node().need("buttonAdvance"));
  ASSERT_EQ(window(), "PopupTournamentSelectHero");
  // A single tap later does start the fight: the window is deaf for a short while, not for good.
  tap(screenPlace(screens().currentWindow()->node().need("Start")));
  wait(3);
  EXPECT_TRUE(GameModeController::Instance()) << "who has seen it is heard";
}

// The places beside a chosen one take their time to close; what opens then lies where the player has tapped once more.
TEST_F(Maze, WhoTapsOnAPlaceAgainSendsNobodyAway) {
  beginMaze();
  at().level = 4;
  auto& passed = *floors().FindNode(0, 3, 1);
  passed.nodeEnemyState = NodeEnemyState::isPassed;
  passed.isReceiveArtifact = true;
  auto& chosen = *floors().FindNode(0, 4, 1);
  // Goes through slot 1 to the window behind it and taps there 0.35 seconds after it has come. The
  // assertion leaves this lambda and not the test.
  auto choose = [&](TournamentNodeType type, const char* advance, const char* next, Vec2 finger) {
    chosen.nodeType = int(type);
    openMaze();
    enter(1);
    click(advance);
    ASSERT_TRUE(until(next, 5));
    wait(0.35f);
    tap(finger);
    wait(0.4f);
  };
  auto names = [&] { return data().SelectHeroPrefs->Names(); };
  openMaze();
  // Measured while the maze is in front, because the team's window will lie over the same spot.
  Vec2 finger = screenPlace(place(4, 1));
  choose(TournamentNodeType::battlefield, "buttonAdvance", "PopupTournamentSelectHero", finger);
  EXPECT_EQ(names(), "Rova,Kana,Fara,Oro");
  // The same tap on the same spot, a little later: now it takes Oro out, which proves that the
  // early one did hit a hero and was ignored.
  tap(finger);
  EXPECT_EQ(names(), "Rova,Kana,Fara") << "who has seen them is heard";

  screens().closeAllWindows(false);
  // The first choice has closed the places on either side. They are opened again so that the
  // fountain is chosen under the same conditions.
  for (int other : {0, 2}) floors().FindNode(0, 4, other)->nodeEnemyState = NodeEnemyState::none;
  choose(TournamentNodeType::immortal_foutain, "advanceButton", "PopupTournamentReceiveImmortal", {610, 580});
  EXPECT_EQ(at().level, 4) << "nobody has refused the fountain";
}

TEST_F(Maze, NobodyIsAskedToQuitOnTheWayBackToIt) {
  // Set before the scene loads: the level map then leads on to the maze by itself, and Back comes
  // before it has opened.
  data().LoseNavigation = LoseNavigation::Tournament;
  go("levelmap");
  wait(0.3f);
  back();
  EXPECT_EQ(window(), "") << "it would wait under the maze";
  ASSERT_TRUE(until("Tournament_Window", 5));
  wait(0.5f);
  // Once the maze is there, the first Back closes it and the second asks about quitting.
  back();
  wait(0.5f);
  back();
  EXPECT_EQ(window(), "Quit_Game_Popup");
}

TEST_F(Maze, AnotherCastleKnowsNothingOfTheLastFight) {
  // Saved before the last fight is noted, so the text loaded below, in the role of another castle,
  // knows nothing of it.
  data().Save();
  maze().tournamentNodeSelected = {0, 3, 2, TournamentNodeType::battlefield, true};  // won, and the maze closed at once
  App::Api->User.userData = preferences().text("Save-1");
  ASSERT_TRUE(App::Api->LoadUser());
  go("levelmap");
  openMaze();
  wait(3);
  EXPECT_FALSE(screen().objPanelActive->activeSelf()) << "it waits for a flag that has nowhere to go";
}

TEST_F(Maze, TheBossDecidesWhoMayGo) {
  const char* team[] = {"Fara", "Kai", "Kana", "Helena"};  // of fire, primitive, of wood, of water
  auto& slots = data().SelectHeroPrefs->SlotHeroPrefs;
  // Clears the bag, so that besides these four no hero can step in for one who is barred.
  data().HeroBagPrefs->HeroPrefs.clear();
  for (std::size_t i = 0; i < slots.size(); i++) {
    auto hero = data().GenerateHeroPrefs(team[i], 10, RarityType::Epic);
    data().HeroBagPrefs->Add(hero);
    slots[i].HeroId = hero->Id;
    slots[i].HeroName = hero->Name;
  }
  today().floorElementHeroBlock.at(0).lstElementHeroBlocked = {ElementalType::Fire, ElementalType::Water};
  // A comma after each slot, even an empty one, so the place of a gap can be read: "Kai,,Kana,,"
  // is Kai first and Kana third.
  auto names = [&] {
    std::string all;
    for (auto& slot : slots) all += slot.HeroName + ",";
    return all;
  };
  // Leaves the window in two ways, by closing it and by quitting the game, and each next round
  // begins by checking that the full team is back. The third visit stays open for what follows.
  for (int visit = 0; visit < 3; visit++) {
    EXPECT_EQ(names(), "Fara,Kai,Kana,Helena,") << "a look changes nothing";
    signal<PopupTournamentSelectHero_Signal>().dispatch({TournamentNodeType::boss, 0, 10});
    wait(1);
    // Fire and water are barred, so Fara and Helena go. Kai moves up into the empty first slot and
    // Kana keeps the third.
    EXPECT_EQ(names(), "Kai,,Kana,,");
    if (visit == 0) screens().closeCurrentWindow();
    if (visit == 1) Home::screen<PopupTournamentSelectHero>("PopupTournamentSelectHero").appQuit();  // with the whole game
    wait(0.5f);
  }
  auto& popup = Home::screen<PopupTournamentSelectHero>("PopupTournamentSelectHero");
  // Offers every hero of the bag, also those who already stand in a slot: nobody may enter twice,
  // and the barred ones not at all.
  for (auto& hero : data().HeroBagPrefs->HeroPrefs) popup.OnAddHeroToSlot(*hero);
  EXPECT_EQ(names(), "Kai,,Kana,,") << "the barred ones have to watch";
  // A better guest of the same name stands in the list for the player's own, and is still to be called.
  today().lstHeroTempleInBagHeroTemple = {
      {.id = 77, .heroName = "Kana", .level = 40, .rarityType = RarityType::Rare, .elemental = "Wood"}};
  // Builds the list anew with the guest in it. The player's own Kana gives way to him there and
  // loses her slot, and he comes first.
  popup.propertiesSet();
  EXPECT_EQ(names(), "Kai,,,,");
  EXPECT_EQ(heroesOfToday().front()->Id, 77);
}

TEST_F(Maze, PrimitiveHeroesStandAlsoBesideTheFirstBeforeTheBoss) {
  // With fire and water barred again the whole team stays this time, so nobody moves up and no
  // slot is emptied.
  const char* team[] = {"Luci", "Kai", "Kana", "Gluto"};
  auto& slots = data().SelectHeroPrefs->SlotHeroPrefs;
  data().HeroBagPrefs->HeroPrefs.clear();
  for (std::size_t i = 0; i < slots.size(); i++) {
    auto hero = data().GenerateHeroPrefs(team[i], 10, RarityType::Epic);
    data().HeroBagPrefs->Add(hero);
    slots[i].Take(*hero);
  }
  today().floorElementHeroBlock.at(0).lstElementHeroBlocked = {ElementalType::Fire, ElementalType::Water};
  openMaze();
  signal<PopupTournamentSelectHero_Signal>().dispatch({TournamentNodeType::boss, 0, 10});
  wait(1);
  EXPECT_EQ(data().SelectHeroPrefs->Names(), "Luci,Kai,Kana,Gluto");
  // The rules open over the team, and coming back from them must not put the choice together
  // afresh.
  click("Rules");
  wait(0.5f);
  ASSERT_EQ(window(), "PopupTournamentSelectHeroInfo");
  screens().closeCurrentWindow();
  wait(0.5f);
  EXPECT_EQ(data().SelectHeroPrefs->Names(), "Luci,Kai,Kana,Gluto") << "who reads the rules loses nobody";
}

TEST_F(Maze, AHeroStaysInTheTeamBesideATwinWhoCameFirst) {
  // Two heroes alike in name, level and rarity. The bag holds the twin first, so a choice by name
  // alone would find the wrong one; the comparisons below are of the very object.
  auto twin = data().GenerateHeroPrefs("Fara", 60, RarityType::Epic),
       hero = data().GenerateHeroPrefs("Fara", 60, RarityType::Epic);
  data().HeroBagPrefs->HeroPrefs = {twin, hero};
  auto& slot = data().SelectHeroPrefs->SlotHeroPrefs.front();
  slot.HeroId = hero->Id;
  slot.HeroName = hero->Name;
  EXPECT_EQ(heroesOfToday().front(), hero);
  // With the slot empty its id no longer helps. Now the weapon has to put this hero before the
  // twin.
  slot.Clear();
  hero->Equipments.front()->ItemId = "Weapon_1_1";
  EXPECT_EQ(heroesOfToday().front(), hero) << "who was taken out comes back with the gear";
}

TEST_F(Maze, TheShopSellsEachWareOnce) {
  own(EnumCurrency::Ancient_Coin, 150);
  own(EnumCurrency::Gem, 50);
  openMaze();
  click("Shop");
  wait(0.8f);
  auto buy = [&] {
    // Finds the first button of that name, which belongs to ware 0.
    screens().currentWindow()->node().need("buttonBuy").need<Button>().click();
    wait(0.5f);
  };
  buy();
  ASSERT_EQ(window(), "Confirm_Popup");
  click("Confirm");
  wait(0.5f);
  // 150 less 60: the ware cost 90 coins, and what is left will not do for the purchase tried after
  // the refresh.
  EXPECT_EQ(owned(EnumCurrency::Ancient_Coin), 60);
  EXPECT_TRUE(data().tournamentShopData->IsBought(0));
  auto& drawn = data().tournamentShopData->lstHeroFragment[0];
  // The fragments held equal the quantity sold, so the purchase was credited exactly once.
  EXPECT_EQ(data().GetFragmentValue(drawn.Name, drawn.RarityType), drawn.Quantity);
  ASSERT_TRUE(until("Reward_X1_Popup", 2));
  screens().closeCurrentWindow();
  wait(0.5f);
  click("Refresh");
  wait(0.5f);
  ASSERT_EQ(window(), "PopupTournamentQuestion");
  click("Yes");
  wait(0.5f);
  // New goods cost the 50 gems, and ware 0 is for sale again.
  EXPECT_EQ(owned(EnumCurrency::Gem), 0);
  EXPECT_FALSE(data().tournamentShopData->IsBought(0));
  buy();
  EXPECT_EQ(toast(), translate("Tournament/ui_not_enough_ancient"));

  own(EnumCurrency::Gem, 50);
  click("Refresh");
  // The question stays open while the time of the last draw is moved back a day. The shop then
  // renews itself during the wait, and a late Yes must not charge 50 gems for it.
  auto& rolledAt = data().tournamentShopData->time;
  rolledAt = DateTime::fromBinary(rolledAt).plusDays(-1).binary();
  wait(10.5f);
  click("Yes");
  EXPECT_EQ(owned(EnumCurrency::Gem), 50) << "new goods have come by themselves";
}

TEST_F(Maze, TheSeasonPaysOnceWhateverTheNetDoes) {
  auto folder = std::filesystem::temp_directory_path() / ("korvanth-season-" + std::to_string(getpid()));
  // Runs frames with a real millisecond between them, because the answer comes from another
  // process and simulated time alone would not bring it. 2000 rounds are at least two real
  // seconds.
  auto meanwhile = [&](auto&& isDone) {  // the server lives in real time
    for (int i = 0; i < 2000 && !isDone(); i++) {
      run.frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(isDone());
    wait(0.5f);
  };
  // The background shows up once the window has its answer, so whoever calls this can look at the
  // button right away.
  auto open = [&](DevServer& server) {
    serverSettings().address = server.address;
    screen().ButtonReward();
    meanwhile([&] { return screens().screen("PopupTournamentReward")->node().need("objBG").active(); });
  };
  // Looked up at each use, so that no pointer is kept while windows close and open.
  auto claim = [&] { return &screens().screen("PopupTournamentReward")->node().need("objButtonClaim").need<Button>(); };
  openMaze();
  for (std::string trouble : {"lost", "drop", "none"}) {
    SCOPED_TRACE(trouble);
    std::filesystem::create_directories(folder);
    // Written anew for each kind of trouble, so each round begins with a reward not yet fetched.
    // The stream closes with its statement, before a server reads the file.
    std::ofstream(folder / "state.json") << R"({"users":{},"codes":{},"realm":{},"tournament":{"wren":
        {"UserID":"wren","UserName":"Wren","Floor":2,"Level":7,"time":90,"Reward":{"rewardID":1,"rankID":1}}}})";
    int gems = owned(EnumCurrency::Gem), prize = tables().DB_RankReward->GetModel(0).rankRewards[0].rewardNumber;
    if (trouble != "none") {
      // Lives to the end of this block. The next server starts on the same folder and so goes on
      // from the state this one has left.
      DevServer server(folder, {"--fail", "ReceiveReward:" + trouble});
      open(server);
      EXPECT_TRUE(claim()->interactable);
      claim()->click();
      meanwhile([&] { return !screens().screen("PopupTournamentReward")->node().need("loading").need("objBG").active(); });
      // No gems without an answer, whatever the server itself may have noted.
      EXPECT_EQ(owned(EnumCurrency::Gem), gems);
      screens().closeCurrentWindow();
    }
    DevServer server(folder, {});
    open(server);
    if (trouble != "lost") claim()->click();  // the server had never heard of it
    if (trouble == "none") {                  // looked at once more before the answer is there
      screens().closeCurrentWindow();
      signal<PopupTournamentReward_Signal>().dispatch();
    }
    meanwhile([&] { return window() == "Reward_Popup"; });
    // The prize has arrived exactly once, in whichever way the claim was repeated.
    EXPECT_EQ(owned(EnumCurrency::Gem), gems + prize);
    screens().closeCurrentWindow();
    wait(0.5f);
    screens().closeCurrentWindow();
    wait(0.5f);
    // Looking again with the claim settled: the button is off and the gems are unchanged.
    open(server);
    EXPECT_FALSE(claim()->interactable);
    EXPECT_EQ(owned(EnumCurrency::Gem), gems + prize);
    screens().closeCurrentWindow();
    wait(0.5f);
  }
  std::filesystem::remove_all(folder);
}

TEST(MazeServer, HostileAnswersAreNone) {
  Runtime run;
  // From no text at all to an entry of the wrong type deep inside: each must give no ranking
  // instead of an exception or half a list.
  for (auto text :
       {"", "<html>{", "[1,2]", "{", "{\"lstUserTournament\":7}", "{\"lstUserTournament\":[{\"Rank\":\"x\"}]}"}) {
    SCOPED_TRACE(text);
    EXPECT_FALSE(readRanking(text));
  }
  EXPECT_EQ(readRanking(R"({"lstUserTournament":[{"Rank":1},{"Rank":2}]})")->lstUserTournament.size(), 2u);
  // This answer is well formed but its values are not. Negative numbers become 0 and the size
  // markup leaves the name, so that it cannot blow up the text on the screen.
  auto own =
      readRank(R"({"UserName":"<size=900>Big</size>","Rank":-5,"Floor":-3,"time":-9,"Reward":{"rewardID":1,"rankID":-7}})");
  ASSERT_TRUE(own);
  EXPECT_EQ(own->Rank, 0);
  EXPECT_EQ(own->Floor, 0);
  EXPECT_EQ(own->UserName.find("<size"), std::string::npos);
  // The group is looked up with whatever is left of -7, and that lookup must cope with it.
  EXPECT_NO_THROW(tables().DB_RankReward->groupOfRank(own->Reward.rankID));
  // The first time is the end, the second the present, and the result is the seconds between them:
  // one day is 86400. An end that has passed gives 0 and not a negative number.
  EXPECT_EQ(readSeasonEnd("2030-01-02 00:00:00|2030-01-01 00:00:00"), 86400);
  EXPECT_EQ(readSeasonEnd("2030-01-01 00:00:00|2030-01-02 00:00:00"), 0);
  // Words in place of times, or one time without its partner, give no result, which is not the
  // same as 0.
  EXPECT_FALSE(readSeasonEnd("soon|now"));
  EXPECT_FALSE(readSeasonEnd("2030-01-02 00:00:00"));
}

TEST(MazeServer, Countdowns) {
  // 86399 seconds are 23 hours, 59 minutes and 59 seconds, the longest time before a full day.
  EXPECT_EQ(hoursText(86400 - 1), "23h:59m:59s");
  EXPECT_EQ(hoursText(60), "00h:00m:00s");
  EXPECT_EQ(hoursText(30), "00h:00m:30s");
  // 93900 seconds split into 86400, 7200 and 300. This form has no seconds, so the 20 in the next
  // line are shown as one minute and not as nothing left.
  EXPECT_EQ(daysText(86400 + 2 * 3600 + 5 * 60), "01d:02h:05m");
  EXPECT_EQ(daysText(20), "00d:00h:01m");
}

}  // namespace
