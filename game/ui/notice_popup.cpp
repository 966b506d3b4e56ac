/*
 * Shows notices, among them the message about damaged progress, and runs a closed state that tells
 * its reason in a notice and quits once that is gone.
 */
#include "game/ui/notice_popup.h"
#include "engine/platform/input.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"

namespace Game {

REGISTER(NoticePopupController)
REGISTER(ClosedController)
OPENS(NoticePopupSignal, "Notice_Popup", inMenu | inHome)
HANDLES(ProgressDamagedSignal, inMenu | inHome,
        [](ScreenFrame&, const std::string& message) { signal<NoticePopupSignal>().dispatch({message}); })

void ClosedController::firstFrame() {
  startScreens(*this, {});
  signal<NoticePopupSignal>().dispatch({Runtime::current().state<WhyClosed>().message});
}
void ClosedController::frame() {
  auto& screens = *ScreenFrame::current();
  auto* notice = screens.currentWindow();
  if (notice && input().keyDown(Key::Back)) screens.closeCurrentWindow();
  // Tests the window found before Back was handled, so quitting waits for a later frame.
  if (!notice) Runtime::current().quit();
}

}  // namespace Game
