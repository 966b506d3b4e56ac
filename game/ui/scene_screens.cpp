/*
 * Collects routes from static objects and connects those that fit when a scene starts. The
 * "screens" attribute of the scene's prefab names a folder, the folder gives one bit, and that bit
 * is tested against the set of each route. The frame gets its folders before any route or screen
 * uses it.
 */
#include "game/ui/scene_screens.h"
#include "engine/templates/template.h"
#include "engine/tree/runtime.h"

namespace Game {

HANDLES(PopupHideAllWindow_Signal, inHome, [](ScreenFrame& screens) {
  screens.closeAllWindows();
  screens.hidePanel(ScreenIds::SCREEN_LOADER_PANEL);
})

static std::vector<const ScreenRoute*>& screenRoutes() {
  // Made at first use, so routes of other source files can register in whatever order they are
  // constructed.
  static std::vector<const ScreenRoute*> all;
  return all;
}
ScreenRoute::ScreenRoute(Scenes offeredIn, Answer what) : scenes(offeredIn), answer(std::move(what)) {
  // Only the address is kept: a route has to outlive every later startScreens().
  screenRoutes().push_back(this);
}

static std::string screenFolder() {
  std::string path = "scenes/" + Runtime::current().sceneName();
  return Prefab::exists(path) ? std::string(Prefab::load(path).attribute("screens")) : std::string();
}
static Scenes sceneOf(std::string_view folder) {
  static constexpr std::string_view folders[] = {"menu",     "home",  "adventure",  "gold",     "material",
                                                 "fragment", "realm", "tournament", "tutorial", "test"};
  // The order has to match the constants in the header: "gold" at index 3 gives 8, which is
  // inGold.
  for (std::size_t i = 0; i < std::size(folders); i++)
    if (folder == folders[i]) return Scenes(1 << i);
  return 0;
}
Scenes currentScene() { return sceneOf(screenFolder()); }

ScreenFrame& startScreens(Component& controller, const std::vector<std::string>& screens, OpenScreen open) {
  if (!open)
    open = [](ScreenFrame& frame, std::string_view id, ScreenRecord record) { frame.showScreen(id, std::move(record)); };
  std::string folder = screenFolder();
  Scenes scene = sceneOf(folder);
  auto& frame = Runtime::current().scene().addChild("Screens").add<ScreenFrame>();
  std::vector<std::string> folders{folder};
  if (scene & inBattles) folders.push_back("battle");
  folders.push_back("common");
  frame.setFolders(std::move(folders));
  for (auto* route : screenRoutes())
    if (route->scenes & scene) route->answer(controller, Ref<ScreenFrame>::lasting(&frame), open);
  for (auto& id : screens) frame.load(id);
  return frame;
}

}  // namespace Game
