/*
 * Static objects register what the home scene answers; the signals themselves are connected later,
 * when startScreens() runs the matching routes.
 */
#include "game/ui/routes.h"

namespace Game {

#define X(Name, id) OPENS(Name, ScreenIds::id, inHome)
HOME_SCREENS(X)
#undef X
OPENS(ShopWindowSignal, ScreenIds::SHOP_WINDOW, inHome)
OPENS(GiftPackWindowSignal, ScreenIds::GIFT_PACK_WINDOW, inHome)
OPENS(StarterPackagePopupSignal, ScreenIds::STARTER_PACK_POPUP, inHome)
OPENS(SuperSalePopupSignal, ScreenIds::SUPER_SALE_POPUP, inHome)
OPENS(LevelSelectWindowSignal, ScreenIds::LEVEL_SELECT_WINDOW, inHome)

static const ScreenRoute opensAnyWindow_(inHome, [](Component& controller, Ref<ScreenFrame> screens,
                                                    const OpenScreen& open) {
  // The null record means a window opened by id gets no properties. `open` is copied, as the
  // listener outlives this call.
  signal<BotPanelSignal>().add(&controller, [=](std::string_view id) { open(*screens, id, nullptr); });
});

}  // namespace Game
