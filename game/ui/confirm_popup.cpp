#include "game/ui/confirm_popup.h"

namespace Game {

REGISTER(ConfirmPopupController)
OPENS(ConfirmPopupSignal, ScreenIds::CONFIRM_POPUP, inMenu | inHome)

void ConfirmPopupController::propertiesSet() {
  auto label = [](LocalizedText& text, const std::string& words, std::string_view usual) {
    text.set(words);
    if (words.empty()) text.setTerm(usual);
  };
  message->set(properties().Message);
  label(*confirmLabel, properties().Confirm, "Button/btn_confirm");
  label(*cancelLabel, properties().Cancel, "Button/btn_cancel");
}
void ConfirmPopupController::answer(ConfirmPopupProperties::Then then) {
  close();
  if (then) then();
}

}  // namespace Game
