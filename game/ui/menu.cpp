/*
 * Runs the start menu. Its first frame begins the app, starts the screens and shows the main
 * panel; from then on the Back key closes the current window. The tap to continue looks through
 * the saved tutorial steps and loads either the tutorial or the level map.
 */
#include "game/ui/menu.h"
#include "engine/input.h"
#include "engine/services.h"
#include "engine/template.h"
#include "game/core/app.h"
#include "game/progression/tutorial_prefs.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tutorial.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/scene_loader.h"
#include "game/ui/setting_popup.h"

namespace Game {

REGISTER(MenuController)
REGISTER(Menu_MainPanelController)
REGISTER(MenuStartPanelController)

void MenuController::firstFrame() {
  setLogEnabled(_isEnableLogger);
  App::Begin();
  _uiFrame = startScreens(*this, defaultUISettings);
  _uiFrame->showPanel(ScreenIds::MENU_MAIN_PANEL);
  sound().music("bgm_menu");
}
void MenuController::frame() {
  if (input().keyDown(Key::Back)) _uiFrame->closeCurrentWindow();
}

void Menu_MainPanelController::firstFrame() { _tmpVersion->set("Version: " + platform().version); }
void Menu_MainPanelController::ButtonSetting() { signal<SettingPopupSignal>().dispatch(); }

// A new player learns to hold the castle before seeing the map.
static bool knowsHowToPlay() {
  using Tag = ScriptTutorial::Tag;
  // One saved step with a Status other than 1 is enough to answer no. A row without a saved step
  // is passed over, so it does not count as unlearned.
  for (auto* tag : {Tag::NoticeHp, Tag::NoticeMp, Tag::NoticeControl, Tag::NoticeStart})
    for (auto* row : Dataconnector::Instance().DB_Tutorial->DB_Tutorials())
      if (row->Tag == tag)
        if (auto* step = GameData::Instance()->TutorialPrefs->GetTutorialStepPrefs(row->Id); step && step->Status != 1) return false;
  return true;
}
void Menu_MainPanelController::ButtonTapToContinue() {
  // Sets the flag and tests its old value in one go: further taps end here until the callback
  // given to the loader clears it.
  if (std::exchange(isTapToStart, true)) return;
  bool teaches = !knowsHowToPlay() && Prefab::exists("scenes/tutorial");
  signal<ScreenLoader_WindowSignal>().dispatch({teaches ? "tutorial" : "levelmap", [this] { isTapToStart = false; }});
}

}  // namespace Game
