/*
 * Shows the splash and decides when the menu may load. The timer, a tap or a key all end in leave,
 * which notes that the time is up but loads the menu only if no update is pending. The update's
 * handlers set and clear that state, and when the update has been left they call leave again if it
 * had been held back.
 */
#include "game/start/splash.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "game/services/app_update.h"

namespace Game {

REGISTER(SplashController)
REGISTER(Splash_MainWindowController)

void SplashController::created() {
  auto& updates = AndroidUpdateManager::Instance();
  updates.OnUpdateAvailable.add(this, [this, &updates] {
    logInfo("SplashController ================== OnUpdateAvailable");
    _isUpdateAvailable = true;
    updates.StartUpdate();
  });
  updates.OnUpdateDownloaded.add(this, [&updates] {
    logInfo("SplashController ================== OnUpdateDownloaded");
    updates.CompleteUpdate();
  });
  // If the time is not up yet, only the block is lifted, and the timer or a tap leads on as usual.
  updates.OnUpdateLeft.add(this, [this] {
    _isUpdateAvailable = false;
    if (isTimeUp_) leave();
  });
}
void SplashController::firstFrame() {
  startScreens(*this, defaultUISettings).openWindow("Splash_MainWindow");
  after(4, [this] { leave(); }, this);
}
void SplashController::frame() {
  if (input().wentDown() || input().keyDown(Key::Space) || input().keyDown(Key::Enter)) leave();
}
void SplashController::leave() {
  // Noted even when an update blocks the way: after a tap in second 1 during an update, this flag
  // is what lets OnUpdateLeft go on to the menu.
  isTimeUp_ = true;
  if (!_isUpdateAvailable) Runtime::current().loadScene("menu");
}

}  // namespace Game
