/*
 * Puts the dispatched text into the label when the properties are set; it is shown as given, so
 * the sender has to translate it first.
 */
#pragma once
// Explains something at length:   signal<RulePopupSignal>().dispatch({translate("Rule/hero_fusion")});
#include "game/ui/scene_screens.h"

namespace Game {

struct RulePopupProperties {
  std::string RuleText;
};
struct RulePopupSignal : Signal<RulePopupProperties> {};

class RulePopupController : public Popup<RulePopupProperties> {
 public:
  PROPS(RulePopupController, ScreenController)
  PROP(Ref<Text>, ruleText);
  void propertiesSet() override { ruleText->set(properties().RuleText); }
};

}  // namespace Game
