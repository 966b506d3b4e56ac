/*
 * Puts the tools for testing over the game: a log viewer, a label, and a key that asks for the
 * cheat panel. Tester holds the build text, and LogViewer fetches it from that singleton.
 */
#include "game/ui/tester.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/platform.h"
#include "engine/templates/template.h"
#include "engine/ui/screens.h"
#include "game/ui/routes.h"

namespace Game {

REGISTER(Tester)
REGISTER(TestController)
REGISTER(LogViewer)

void Tester::created() {
  Singleton::created();
  // Set before the viewer is made, since LogViewer::show() reads it.
  developmentDisplayText = "Development build " + platform().version;
  if (Runtime::current().options.headless) return;  // pictures show what players see
  Node& viewer = Prefab::load("common/Log_Viewer").make(node());
  addCanvas(viewer, ScreenFrame::TouchFx - 1);
}

void Tester::frame() {
  if (input().keyDown(Key::F10) && Runtime::current().sceneName() == "levelmap")
    signal<BotPanelSignal>().dispatch("Cheat_Panel");
}

void TestController::created() {
  Singleton::created();
  addCanvas(Prefab::load("common/Tester_Label").make(node()), ScreenFrame::TouchFx - 1);
}

void LogViewer::toggle() {
  panel->setActive(!panel->activeSelf());
  show();
}
void LogViewer::frame() {
  // Looks twice a second by unscaled time, so the viewer keeps up while the game is paused.
  if (clock().unscaledNow < nextLook_) return;
  nextLook_ = clock().unscaledNow + 0.5;
  show();
}
void LogViewer::show() {
  buildText->set(Tester::EnableBuildText ? Tester::Instance()->developmentDisplayText : "");
  troubles->set(std::to_string(recentLog(LogLevel::Warning).size()));
  // The texts above stay current with the panel closed; the rows are filled only when it is open.
  if (!panel->activeSelf()) return;
  // Row 0 takes the last entry: of five, all[4].
  lines->setCount(recentLog().size(),
                  [all = recentLog()](Node& row, std::size_t entry) { row.need<Text>().set(all[all.size() - 1 - entry]); });
}

}  // namespace Game
