// The way into the daily dungeons.
#include "game/battle/dungeon/dungeon.h"
#include "game/battle/level_select_window.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "tests/home/home.h"

// Drives the daily dungeon screens by clicking their nodes, from the challenge window through the
// stage popup to level select and the battle scene. The fixture sets the clock, progress and the
// gold unlock before it opens the challenge window, so each test starts there with one minute left
// before midnight.
struct DungeonHub : Home {
  void SetUp() override {
    Home::SetUp();
    setUtcNow(DateTime::of(2030, 1, 16, 23, 59, 0));
    win(0, 30);
    data().FeatureUnlockPrefs->GetFeature("gold_dungeon_i")->Unlocked = true;
    go("levelmap");
    signal<BotPanelSignal>().dispatch(ScreenIds::CHALLENGE_WINDOW);
    wait(0.8f);
  }
  std::string words(const char* name) { return screens().currentWindow()->node().need(name).need<Text>().text; }
  void openGold() {
    screens().currentWindow()->node().need("_goldDungeonCategory").need("Enter").getInChildren<Button>()->click();
    wait(0.8f);
  }
  // Clicks whichever of the card's two start nodes is active, so a start that looks off can be
  // pressed too. If neither is active, nothing is clicked.
  void startLevel(std::size_t place) {
    Node& card = *screens().currentWindow()->node().need("_parentContent").child(place);
    for (auto* name : {"_btnStartOn", "_btnStartOff"})
      if (card.need(name).active()) return card.need(name).getInChildren<Button>()->click();
  }
};

TEST_F(DungeonHub, LeadsToTheTeamWhileTurnsAreLeft) {
  openGold();
  ASSERT_EQ(window(), "Challenge_Stage_Popup");
  startLevel(1);
  wait(0.2f);
  EXPECT_NE(toast(), "");  // it opens with stage 27, and its feature is still to be shown
  EXPECT_EQ(window(), "Challenge_Stage_Popup");
  startLevel(0);
  wait(0.8f);
  EXPECT_EQ(window(), "Level_Select_Window");
}

TEST_F(DungeonHub, TheTeamFightsInTheLevelThatWasChosen) {
  struct {
    GameModeType mode;
    const char* scene;
    // A reference, so the check after the battle loads reads the current saved index, not a copy
    // taken beforehand.
    int& level;
  } all[] = {{GameModeType::Gold_Dungeon, "dungeon_gold_mode", data().DungeonGoldIndex},
             {GameModeType::Material_Dungeon, "dungeon_material_mode", data().DungeonMaterialIndex},
             {GameModeType::Fragment_Dungeon, "dungeon_fragment_mode", data().DungeonFragmentIndex}};
  for (auto& [mode, scene, level] : all) {
    go("levelmap");
    signal<LevelSelectWindowSignal>().dispatch({mode, 2});
    opened<LevelSelectWindowController>().ButtonStart();
    wait(3);
    EXPECT_EQ(run.sceneName(), scene);
    EXPECT_EQ(level, 2);
  }
}

TEST_F(DungeonHub, TurnsComeBackAtMidnightWhileItIsOpen) {
  data().DungeonGoldPrefs->SetLastPlayTime();
  // Counts turns spent, not left: 2 here shows as 0/2.
  data().DungeonGoldPrefs->Counter = 2;
  openGold();
  EXPECT_NE(words("_tmpTurn").find("0/2"), std::string::npos);
  EXPECT_NE(words("_tmpTimer").find("0:00:"), std::string::npos);
  // Checked again after midnight, so the popup must keep this same button alive through the reset.
  auto& start = screens().currentWindow()->node().need("_parentContent").child(0)->need("_btnStartOn").need<Button>();
  EXPECT_TRUE(start.looksOff());
  startLevel(0);
  wait(0.8f);
  EXPECT_EQ(window(), "Challenge_Stage_Popup");
  // Earlier waits used at least 2.4 seconds, so 62 more passes midnight by a few seconds and the
  // countdown restarts just under 24 hours.
  wait(62);
  EXPECT_NE(words("_tmpTurn").find("2/2"), std::string::npos);
  EXPECT_NE(words("_tmpTimer").find("23:59:"), std::string::npos);
  EXPECT_FALSE(start.looksOff());
  startLevel(0);
  wait(0.8f);
  EXPECT_EQ(window(), "Level_Select_Window");
}
