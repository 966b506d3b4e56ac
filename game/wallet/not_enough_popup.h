#pragma once
// Something is missing, and there is a place to get it:
//   signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
#include "game/services/firebase_keys.h"
#include "game/tables/keys/enum_currency.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct NotEnoughPopupProperties {
  std::string_view LocationId;
  std::function<void()> DoAction;         // closes all windows itself before it opens its own
  std::optional<EnumCurrency> Missing{};  // gold and gems go without saying
};
struct NotEnoughPopupSignal : Signal<NotEnoughPopupProperties> {};

class NotEnoughPopupController : public Popup<NotEnoughPopupProperties> {
 public:
  PROPS(NotEnoughPopupController, ScreenController)
  PROP(Ref<LocalizedText>, message);
  ACTION(ok);
  ACTION(cancel) { close(); }
  void propertiesSet() override;
  void hiding() override {
    if (hasProperties()) properties().DoAction = {};
  }
};

}  // namespace Game
