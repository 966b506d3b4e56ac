/*
 * Names the missing currency in a text that depends on the place, and on ok reports that place and
 * runs the given action.
 */
#include "game/wallet/not_enough_popup.h"
#include "game/services/firebase_handler.h"
#include "game/ui/colours.h"
#include "game/wallet/price.h"

namespace Game {

REGISTER(NotEnoughPopupController)
OPENS(NotEnoughPopupSignal, ScreenIds::NOT_ENOUGH_POPUP, inHome)
void NotEnoughPopupController::propertiesSet() {
  auto place = properties().LocationId;
  // An explicit Missing wins; otherwise Shop_Gem means gems and any other place gold.
  auto missing = properties().Missing.value_or(place == LocationKey::Shop_Gem ? EnumCurrency::Gem : EnumCurrency::Gold);
  bool canCombine = place == LocationKey::Gift_Castle_Package;  // crystals, from shards
  message->setTerm(canCombine ? "Notification/need_crystals" : "Notification/need_more_of");
  message->setParam("0", inlineIcon(iconOf(missing)));
}
void NotEnoughPopupController::ok() {
  FirebaseHandler::Instance()->GoToNavigationClick(properties().LocationId);
  // Runs a copy: closing this popup empties DoAction in hiding(), perhaps while the action still
  // runs.
  if (auto go = properties().DoAction) go();
}

}  // namespace Game
