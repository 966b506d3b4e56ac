#pragma once
// Asks the player yes or no:
//   signal<ConfirmPopupSignal>().dispatch({translate("Notification/quit_game"), [this] { leave(); }});
// What costs something is asked by askPrice (game/wallet/price.h).
#include "game/ui/scene_screens.h"

namespace Game {

struct ConfirmPopupProperties : WindowProperties {
  using Then = std::function<void()>;
  ConfirmPopupProperties(std::string message, Then confirmAction, Then cancelAction = {})
      : ConfirmPopupProperties(std::move(message), {}, {}, std::move(confirmAction), std::move(cancelAction)) {}
  ConfirmPopupProperties(std::string message, std::string confirm, std::string cancel, Then confirmAction,
                         Then cancelAction = {})
      : Message(std::move(message)),
        Confirm(std::move(confirm)),
        Cancel(std::move(cancel)),
        ConfirmAction(std::move(confirmAction)),
        CancelAction(std::move(cancelAction)) {}
  std::string Message, Confirm, Cancel;  // empty labels: the usual ones
  Then ConfirmAction, CancelAction;      // run once the popup has closed
  bool Spends = false;                   // what the player owns
};
struct ConfirmPopupSignal : Signal<ConfirmPopupProperties> {};

class ConfirmPopupController : public Popup<ConfirmPopupProperties> {
 public:
  PROPS(ConfirmPopupController, ScreenController)
  PROP(Ref<Text>, message);
  PROP(Ref<Button>, Confirm);
  PROP(Ref<LocalizedText>, confirmLabel);
  PROP(Ref<LocalizedText>, cancelLabel);
  ACTION(confirm) { answer(properties().ConfirmAction); }
  ACTION(cancel) { answer(properties().CancelAction); }
  void propertiesSet() override;

 private:
  void answer(ConfirmPopupProperties::Then then);
};

}  // namespace Game
