// The cheats: there for testers, and for nobody else.
#include "game/ui/tester.h"
#include "game/battle/level_select_window.h"
#include "game/save/records/castle_prefs.h"
#include "game/services/firebase_controller.h"
#include "tests/home/home.h"

namespace {

TEST_F(Home, CheatsAreForTestersOnly) {
  // Closes what is open first, so that currentWindow() is the one just asked for; the wait lets it
  // come up.
  auto open = [&](const char* id) {
    screens().closeAllWindows(false);
    signal<BotPanelSignal>().dispatch(id);
    wait(0.8f);
  };
  open("Castle_Window");
  // Without a Tester the button exists but is hidden.
  EXPECT_FALSE(screens().currentWindow()->node().need("CheatBow").active());

  Tester::Instantiate();
  go("levelmap");
  open("Castle_Window");
  click("CheatBow");
  // Checks two values in one: level 200 and tier 5 give 200 * 10 + 5.
  EXPECT_EQ(data().BowPrefs->Level * 10 + data().BowPrefs->Tier, 2005);

  open("Cheat_Panel");
  own(EnumCurrency::Gem, 1);
  click("C1");
  EXPECT_EQ(owned(EnumCurrency::Gem), 100000);
  // A reference, so it shows what the clicks below do; four of them lead round to the first value.
  int& feature = FirebaseController::Instance()->RemoteSettings.ab_auto_feature;
  int before = feature;
  for (int i = 0; i < 4; i++) click("AutoSetting");
  EXPECT_EQ(feature, before);

  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, 49});
  wait(0.8f);
  click("CheatStage");
  auto& adventure = *data().AdventurePrefs;
  // The cheat gives stage 49 its three stars and opens the first stage of the next group.
  EXPECT_EQ(adventure.GetStage(0, 49).StarNumber, 3);
  EXPECT_EQ(adventure.GetStage(1, 0).Status, StageOpen);
}

}  // namespace
