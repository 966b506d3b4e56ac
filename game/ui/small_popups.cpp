#include "engine/time.h"
#include "game/services/firebase_handler.h"
#include "game/ui/colours.h"
#include "game/ui/loading_window.h"
#include "game/ui/not_enough_popup.h"
#include "game/ui/rule_popup.h"

namespace Game {

REGISTER(RulePopupController)
OPENS(RulePopupSignal, ScreenIds::RULE_POPUP, inHome)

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

REGISTER(LoadingWindowController)
HANDLES(LoadingWindowSignal, inMenu | inHome, [](ScreenFrame& screens, LoadingWindowProperties p) {
  if (p.Status == 1) screens.closeWindow(ScreenIds::LOADING_WINDOW);
  else screens.openWindow(ScreenIds::LOADING_WINDOW, std::move(p));
})
void LoadingWindowController::frame() {
  rectProgress->rotation += rotateSpeed * dt();
  node().alpha = std::min(node().alpha + 4 * clock().unscaledDelta, 1.f);
}

REGISTER(PopupAcceptClick)
HANDLES(PopupAcceptClick_Signal, inHome, [](ScreenFrame& screens, PopupAcceptClick_Param p) {
  if (p.show) screens.openWindow(ScreenIds::PopupAcceptClick);
  else screens.closeWindow(ScreenIds::PopupAcceptClick);
})

}  // namespace Game
