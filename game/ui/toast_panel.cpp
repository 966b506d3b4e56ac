/*
 * Slides a short message up and takes it away again. toast() translates and sends it, the handler
 * shows the panel, propertiesSet() starts the motion, and hiding() puts everything back for the
 * next message.
 */
#include "game/ui/toast_panel.h"
#include "engine/platform/sound.h"

namespace Game {

REGISTER(ToastPanelController)
HANDLES(ToastPanelSignal, inMenu | inHome | inBattles, [](ScreenFrame& screens, ToastPanelProperties p) {
  if (currentScene() == inHome)
    screens.hidePanel(ScreenIds::TOAST_PANEL, false);  // there a new message replaces the old one
  screens.showPanel(ScreenIds::TOAST_PANEL, std::move(p));
})

void toast(std::string_view term, const TextParams& params) {
  signal<ToastPanelSignal>().dispatch({translate(term, params)});
}
void endToast() {
  if (auto* frame = ScreenFrame::current()) frame->hidePanel(ScreenIds::TOAST_PANEL, false);
}

void ToastPanelController::propertiesSet() {
  if (std::exchange(_isToasting, true)) return;
  message->set(properties().Message);
  sound().play("notice");
  moveTo(node(), place_ + Vec2{0, -100}, {.seconds = _toastDuration, .ease = _toastEase, .unscaled = true});
  // Moves nothing and serves as a timer: with the defaults it hides the panel after 0.5 + 2 = 2.5
  // seconds.
  tween(node(), {.seconds = _toastDuration + _toastPause, .unscaled = true, .done = [this] { hide(false); }});
}
void ToastPanelController::hiding() {
  killTweens(node());
  node().position = place_;
  _isToasting = false;
}

}  // namespace Game
