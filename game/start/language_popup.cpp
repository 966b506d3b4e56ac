/*
 * Builds one button for each language and switches the language when one is clicked. The popup
 * passes itself and the language's name to each button, which marks itself if it is the current
 * one and closes the popup after the switch.
 */
#include "game/start/language_popup.h"
#include "engine/text/translate.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_language.h"

namespace Game {

REGISTER(LanguagePopupController)
REGISTER(UIButtonLanguage)
OPENS(LanguagePopupSignal, ScreenIds::LANGUAGE_POPUP, inMenu | inHome)

void LanguagePopupController::propertiesSet() {
  // The properties can be set again, and without this the buttons would pile up.
  _transContent->destroyChildren();
  for (auto& name : languages()) _languageItem.make(*_transContent).SetData(*this, name);
}

void UIButtonLanguage::SetData(LanguagePopupController& popup, const std::string& languageName) {
  controller = popup;
  language = languageName;
  bool isCurrent = language == engine::language();
  _bgOn->setActive(isCurrent);
  _bgOff->setActive(!isCurrent);
  // A language without a row in the table still gets a button, labelled with its raw name.
  auto* row = tables().DB_Language->Get(language);
  _tmpLabel->set(row ? row->Language : language);
}
void UIButtonLanguage::OnClicked() {
  setLanguage(language);
  if (controller) controller->close();
}

}  // namespace Game
