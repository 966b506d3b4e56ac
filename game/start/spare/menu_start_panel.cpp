#include "game/start/menu.h"

namespace Game {

// An older way to start. No scene shows it: its button clicks, and that is all.
struct MenuStartPanelProperties {
  Ref<MenuController> Controller;
};
struct MenuStartPanelSignal : Signal<MenuStartPanelProperties> {};
class MenuStartPanelController : public Panel<MenuStartPanelProperties> {
 public:
  PROPS(MenuStartPanelController, ScreenController)
  ACTION(tapToStart) {}
};
REGISTER(MenuStartPanelController)

}  // namespace Game
