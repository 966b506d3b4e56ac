/*
 * Closes the windows of the current screen frame, if there is one, and then dispatches the signal
 * of the wanted window with its tab number.
 */
#include "game/ui/navigation_controller.h"
#include "game/ui/routes.h"

namespace Game::NavigationController {

template <class SignalType> static void goTo(int tab) {
  // Comes before the dispatch, or the new window could be closed with the others.
  if (auto* screens = ScreenFrame::current()) screens->closeAllWindows(false);
  signal<SignalType>().dispatch({tab});
}
void ShowShopGold() { goTo<ShopWindowSignal>(0); }
void ShowShopGem() { goTo<ShopWindowSignal>(1); }
void ShowShopMaterial() { goTo<ShopWindowSignal>(2); }
void ShowHeroesGiftPack() { goTo<GiftPackWindowSignal>(1); }
void ShowCastleGiftPack() { goTo<GiftPackWindowSignal>(2); }
void ShowElementGiftPack() { goTo<GiftPackWindowSignal>(3); }

}  // namespace Game::NavigationController
