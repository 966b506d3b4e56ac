#pragma once
// A button of testers: without --tester it is not there.   CHEAT(Button_Cheat_Tutorial) { ...what a tap does... }
#include "engine/tree/runtime.h"
#include "engine/ui/ui.h"
#include "game/core/script.h"
#include "game/save/game_data.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"

namespace Game {

class Button_Cheat_Base : public Component {
 public:
  PROPS(Button_Cheat_Base, Component)
  void created() override {
    bool isPicture = Script::current() && Runtime::current().options.headless;  // pictures show what players see
    node().setActive(Tester::HasInstance() && !isPicture);
    need<Button>().clicked.add(this, [this] {
      OnClick();
      player().SaveSoon();
    });
  }
  virtual void OnClick() = 0;

 protected:
  static void tell(const std::string& text) { signal<ToastPanelSignal>().dispatch({text}); }
};

#define CHEAT(Name)                       \
  class Name : public Button_Cheat_Base { \
   public:                                \
    PROPS(Name, Button_Cheat_Base)        \
    void OnClick() override;              \
  };                                      \
  REGISTER(Name)                          \
  void Name::OnClick()

}  // namespace Game
