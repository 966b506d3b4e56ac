/*
 * Declares the language popup, its signal and its button. The popup makes the buttons from a
 * prefab, and each button keeps a reference back to the popup so that a click can close it.
 */
#pragma once
// The languages of the game, one button each.
#include "engine/templates/template.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct LanguagePopupSignal : Signal<> {};
// The button names the popup and the popup names the button, so one of them has to be declared
// ahead.
class LanguagePopupController;

class UIButtonLanguage : public Component {
 public:
  PROPS(UIButtonLanguage, Component)
  PROP(Ref<Node>, _bgOn);
  PROP(Ref<Node>, _bgOff);
  PROP(Ref<Text>, _tmpLabel);
  void SetData(LanguagePopupController& popup, const std::string& languageName);
  ACTION(OnClicked);

 private:
  Ref<LanguagePopupController> controller;
  // The key for the table row, for the comparison with the current language and for the switch on
  // a click.
  std::string language;
};

class LanguagePopupController : public Popup<> {
 public:
  PROPS(LanguagePopupController, ScreenController)
  PROP(PrefabOf<UIButtonLanguage>, _languageItem);
  PROP(Ref<Node>, _transContent);
  void propertiesSet() override;
};

}  // namespace Game
