/*
 * Ties three popups to their signals. The loading window and PopupAcceptClick are both opened and
 * closed by one signal, whose content decides which.
 */
#include "engine/globals/time.h"
#include "game/ui/loading_window.h"
#include "game/ui/rule_popup.h"

namespace Game {

REGISTER(RulePopupController)
OPENS(RulePopupSignal, ScreenIds::RULE_POPUP, inHome)

REGISTER(LoadingWindowController)
HANDLES(LoadingWindowSignal, inMenu | inHome, [](ScreenFrame& screens, LoadingWindowProperties p) {
  // Status 1 closes the window; every other value opens it.
  if (p.Status == 1) screens.closeWindow(ScreenIds::LOADING_WINDOW);
  else screens.openWindow(ScreenIds::LOADING_WINDOW, std::move(p));
})
void LoadingWindowController::frame() {
  rectProgress->rotation += rotateSpeed * dt();
  // Unscaled time at 4 per second: from alpha 0 the window is full after a quarter of a second.
  node().alpha = std::min(node().alpha + 4 * clock().unscaledDelta, 1.f);
}

REGISTER(PopupAcceptClick)
HANDLES(PopupAcceptClick_Signal, inHome, [](ScreenFrame& screens, PopupAcceptClick_Param p) {
  if (p.show) screens.openWindow(ScreenIds::PopupAcceptClick);
  else screens.closeWindow(ScreenIds::PopupAcceptClick);
})

}  // namespace Game
