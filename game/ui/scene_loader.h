#pragma once
// The one way to another scene:   signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
// The game is saved first. A second wish during a load fails, as does a scene that cannot be loaded: everything stays as
// it was.
#include "engine/tree/routine.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct ScreenLoader_WindowProperties {
  std::string SceneName;
  std::function<void()> OnFailed;
};
struct ScreenLoader_WindowSignal : Signal<ScreenLoader_WindowProperties> {};

class ScreenLoader_WindowController : public Panel<ScreenLoader_WindowProperties> {
 public:
  PROPS(ScreenLoader_WindowController, ScreenController)
  PROP(Ref<Node>, sceneLoader);  // the picture that stays until the new scene stands
  PROP(Ref<ProgressBar>, progress);
  PROP(Ref<LocalizedText>, tip);
  ScreenLoader_WindowController() { priority = PanelPriority::Blocker; }

  void propertiesSet() override;
  void hiding() override;   // nobody leaves
  void appQuit() override;  // the wanted scene will not come, either

 private:
  void load(const ScreenLoader_WindowProperties& wanted);
  void fail(const ScreenLoader_WindowProperties& wanted, const std::string& why);
  Routine leave(std::string sceneName);
  bool _sceneLoading = false;
  int wishes_ = 0;     // that have not been looked at
  std::string music_;  // to go on with when the load fails
};

// Loads "game" behind a bar of its own. No scene has it yet.
class LoadingScene : public Component {
 public:
  PROPS(LoadingScene, Component)
  PROP(Ref<ProgressBar>, _progress);
  void frame() override;

 private:
  float loaded_ = 0;
  bool isDone = false;
};

}  // namespace Game
