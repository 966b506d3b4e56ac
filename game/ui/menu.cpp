#include "game/ui/menu.h"
#include "engine/input.h"
#include "engine/services.h"
#include "game/core/app.h"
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

void Menu_MainPanelController::firstFrame() { _tmpVersion->set("Version: " + std::string(App::version)); }
void Menu_MainPanelController::ButtonSetting() { signal<SettingPopupSignal>().dispatch(); }
void Menu_MainPanelController::ButtonTapToContinue() {
  if (std::exchange(isTapToStart, true)) return;
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap", [this] { isTapToStart = false; }});
}

}  // namespace Game
