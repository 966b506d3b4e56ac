#include "game/wallet/not_enough_popup.h"
#include "game/services/firebase_handler.h"
#include "game/ui/colours.h"

namespace Game {

REGISTER(NotEnoughPopupController)
OPENS(NotEnoughPopupSignal, ScreenIds::NOT_ENOUGH_POPUP, inHome)
void NotEnoughPopupController::propertiesSet() {
  auto place = properties().LocationId;
  std::string missing = place == LocationKey::Shop_Gold  ? inlineIcon("ico_gold")
                        : place == LocationKey::Shop_Gem ? inlineIcon("ico_gem")
                                                         : "";
  message->setTerm(place == LocationKey::Gift_Castle_Package ? "Notification/need_crystals"
                   : missing.empty()                         ? "Notification/need_more"
                                                             : "Notification/need_more_of");
  message->setParam("0", missing);
}
void NotEnoughPopupController::ok() {
  FirebaseHandler::Instance()->GoToNavigationClick(properties().LocationId);
  if (auto go = properties().DoAction) go();
}

}  // namespace Game
