/*
 * Opens the splash window, then loads the menu by one of two ways that both end in leave(): the
 * timer of four seconds, or a tap, Space or Enter noticed in frame().
 */
#include "game/ui/splash.h"
#include "engine/input.h"
#include "engine/runtime.h"
#include "engine/schedule.h"

namespace Game {

REGISTER(SplashController)
REGISTER(Splash_MainWindowController)

void SplashController::firstFrame() {
  startScreens(*this, defaultUISettings).openWindow("Splash_MainWindow");
  after(4, [this] { leave(); }, this);
}
void SplashController::frame() {
  if (input().wentDown() || input().keyDown(Key::Space) || input().keyDown(Key::Enter)) leave();
}
void SplashController::leave() { Runtime::current().loadScene("menu"); }

}  // namespace Game
