/*
 * Runs the title scene: it starts the game's services and the screens, then waits for a tap. The
 * first frame calls beginGame before anything that needs the save or the services. Both ways out,
 * the tap and the testers' fetched copy, ask firstScene where to go, and it answers from the
 * tutorial progress at that moment.
 */
#include "game/start/menu.h"
#include "engine/platform/input.h"
#include "engine/platform/platform.h"
#include "engine/platform/sound.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/vip_controller.h"
#include "game/services/api_mgr.h"
#include "game/services/app.h"
#include "game/services/sign_in.h"
#include "game/start/begin_game.h"
#include "game/start/setting_popup.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/scene_loader.h"
#include "game/ui/tester.h"
#include <algorithm>
#include <array>

namespace Game {

REGISTER(MenuController)
REGISTER(Menu_MainPanelController)

void MenuController::firstFrame() {
  // Comes before beginGame so that the log setting already holds while tables and save load.
  setLogEnabled(_isEnableLogger);
  beginGame();
  _uiFrame = startScreens(*this, defaultUISettings);
  _uiFrame->showPanel(ScreenIds::MENU_MAIN_PANEL);
  // Needs the save, which beginGame has loaded by now.
  VipController::Instance().CheckVip();
  sound().music("bgm_menu");
}
void MenuController::frame() {
  if (input().keyDown(Key::Back)) _uiFrame->closeCurrentWindow();
  if (Tester::HasInstance() && input().keyDown(Key::F10)) fetchCopy();
}
void MenuController::fetchCopy() {
  App::Api->FetchUserDataByID(_userID.empty() ? userId() : _userID, behindLoading([](eApiStatus status) {
                                if (status == eApiStatus::Register) logInfo("Log:::::::::: Unregistered");
                                // firstScene is asked only after LoadUser has succeeded, so it
                                // judges the progress of the copy and not that of the player
                                // before. An unregistered id is merely logged.
                                if (status == eApiStatus::Successfully && App::Api->LoadUser())
                                  signal<ScreenLoader_WindowSignal>().dispatch({std::string(firstScene())});
                              }));
}

void Menu_MainPanelController::firstFrame() { _tmpVersion->set("Version: " + platform().version); }
void Menu_MainPanelController::ButtonSetting() { signal<SettingPopupSignal>().dispatch(); }

// A new player learns to hold the castle before seeing the map.
std::string_view firstScene() {
  using Tag = ScriptTutorial::Tag;
  // All four steps must be complete: a player with three of them still goes to the tutorial.
  bool knows = std::ranges::all_of(std::array{Tag::NoticeHp, Tag::NoticeMp, Tag::NoticeControl, Tag::NoticeStart},
                                   [](const char* tag) { return TutorialController::Instance().IsComplete(tag); });
  return knows ? "levelmap" : "tutorial";
}
void Menu_MainPanelController::ButtonTapToContinue() {
  // The first tap sets the flag and further taps return here, so the loader is not asked twice.
  // The callback passed to the loader clears the flag again.
  if (std::exchange(isTapToStart, true)) return;
  signal<ScreenLoader_WindowSignal>().dispatch({std::string(firstScene()), [this] { isTapToStart = false; }});
}

}  // namespace Game
