/*
 * Opens the popup on its signal, fills it from the properties and runs the chosen answer; a failed
 * save asks through the same popup.
 */
#include "game/ui/confirm_popup.h"
#include "game/save/game_data.h"
#include "game/ui/toast_panel.h"

namespace Game {

REGISTER(ConfirmPopupController)
OPENS(ConfirmPopupSignal, ScreenIds::CONFIRM_POPUP, inMenu | inHome)
HANDLES(SaveFailedSignal, inMenu | inHome, [](ScreenFrame&) {
  // The toast tells how the second attempt went.
  auto again = [] { toast(player().Save() ? "Notification/data_saved" : "Notification/error"); };
  signal<ConfirmPopupSignal>().dispatch({saveFailedText(), translate("Button/btn_restart"), {}, again});
})

void ConfirmPopupController::propertiesSet() {
  auto label = [](LocalizedText& text, const std::string& words, std::string_view usual) {
    text.set(words);
    // Only empty words fall back to the usual term.
    if (words.empty()) text.setTerm(usual);
  };
  message->set(properties().Message);
  label(*confirmLabel, properties().Confirm, "Button/btn_confirm");
  Confirm->piece = confirmLabel->style = properties().Spends ? "button_yellow" : "button_green";
  label(*cancelLabel, properties().Cancel, "Button/btn_cancel");
}
// Taken by value, so it outlives whatever close() does to the properties. An empty action just
// closes.
void ConfirmPopupController::answer(ConfirmPopupProperties::Then then) {
  close();
  if (then) then();
}

}  // namespace Game
