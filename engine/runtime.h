#pragma once
// One run of the program: the frame loop, the scenes, and every state that would otherwise be global. A test makes its own.
//
// A frame: input -> first frames -> contacts -> frame hooks -> routines, jobs, tweens -> figures advance and raise their
// events -> late hooks -> layout and drawing -> end-of-frame waits -> what was destroyed goes.
#include "engine/node.h"

namespace engine {

struct RuntimeOptions {
  bool headless = true;  // no window, no sound card, no real time: each frame lasts `step`
  float step = 1 / 60.f;
  int width = 1280, height = 720;  // of the window
  std::string profile;             // the folder of preferences and saves; empty: nothing is kept
  std::uint64_t seed = 0;          // 0: a different one each time
};

class Runtime {
 public:
  explicit Runtime(RuntimeOptions options = {});
  ~Runtime();
  static Runtime& current();  // the one made last
  static bool exists();
  const RuntimeOptions options;

  // One frame. Without a time: `step` when headless, else what has passed since the last one.
  void frame();
  void frame(float realSeconds);
  void draw();  // into the window, or for the next picture (draw.h)
  void quit() { quitting_ = true; }
  bool isQuitting() const { return quitting_; }
  // Another program is in front. With `hidden` this one cannot be seen any more: then its end is a return from the
  // background.
  void setPaused(bool paused, bool hidden = true);
  bool isPaused() const { return paused_; }
  bool wasHidden() const { return hidden_; }  // in this pause; components still hear it at its end

  // ---- Scenes. The root of the running one, and a root for what outlives scene changes.
  Node& scene() { return *scene_; }
  Node& lasting() { return *lasting_; }
  const std::string& sceneName() const { return sceneName_; }  // before the first one: the one that was asked for
  // At the end of this frame: the old scene goes, the template scenes/<name> comes. Unknown names fail at once.
  void loadScene(const std::string& name);
  std::function<void(const std::string& name)> onSceneLoaded;
  void keepThroughScenes(Node& node);  // moves below lasting() with the next change

  // ---- State of the run, made when first asked for and gone with it: `Runtime::current().state<Purse>()`.
  template <class T> T& state() {
    static const std::size_t place = nextPlace();
    if (place >= states_.size() || !states_[place]) addState(place, std::make_shared<T>());
    return *static_cast<T*>(states_[place].get());
  }

 private:
  friend class Node;
  friend class Component;
  static std::size_t nextPlace();
  void addState(std::size_t place, std::shared_ptr<void> state);
  void runFirstFrames();
  void runHook(Component::Hook hook, void (Component::*call)());
  void advanceClock(float realSeconds);
  void buryTheDead();
  void changeScene();
  std::unique_ptr<Node> scene_, lasting_;
  std::string sceneName_, nextScene_;
  std::vector<std::shared_ptr<void>> states_;
  std::vector<std::size_t> order_;
  std::vector<Component*> hooked_[Component::HookCount], starting_;
  std::vector<Ref<Node>> dying_, kept_;
  std::uint64_t lastSerial_ = 0;
  double lastReal_ = -1;
  float shownWide_ = 0;  // of the screen
  bool quitting_ = false, paused_ = false, hidden_ = false;
  Runtime* before_ = nullptr;
};

}  // namespace engine
