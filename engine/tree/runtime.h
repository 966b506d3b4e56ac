#pragma once
// The frames and scenes of a run. A test makes its own. What calls the rooms above stands above them, in loop/loop.cpp.
//
// A frame: input -> first frames -> contacts -> frame hooks -> routines, jobs, tweens -> figures advance and raise their
// events -> late hooks -> layout and drawing -> end-of-frame waits -> what was destroyed goes.
#include "engine/globals/run.h"
#include "engine/tree/node.h"

namespace engine {

class Runtime : public Run {
 public:
  explicit Runtime(RuntimeOptions options = {});
  ~Runtime();
  static Runtime& current() { return static_cast<Runtime&>(Run::current()); }  // the one made last

  // One frame, and what the player did until then. Without a time: `step` when headless, else what has passed since the last
  // picture, in as many frames as that takes; at double speed they are twice as many, not longer.
  void frame();
  void frame(float realSeconds, int untilPicture = 1);
  void draw();  // into the window, or for the next picture (window/window.h)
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

 private:
  friend class Node;
  friend class Component;
  void tellAll(const std::function<void(Component&)>& tell);
  void play(float realSeconds, int frames);
  void runFirstFrames();
  void runHook(Component::Hook hook, void (Component::*call)());
  void advanceClock(float realSeconds);
  void buryTheDead();
  void changeScene();
  std::unique_ptr<Node> scene_, lasting_;
  std::string sceneName_, nextScene_;
  std::vector<Component*> hooked_[Component::HookCount], starting_;
  std::vector<Ref<Node>> dying_, kept_;
  std::uint64_t lastSerial_ = 0;
  double lastReal_ = -1;  // when the last picture's time began; -1 when it begins anew
  float mayHang_ = 0;     // seconds that hanging pictures may still take unplayed; each scene and each quick one bring more
  float shownWide_ = 0;   // of the screen
  bool quitting_ = false, paused_ = false, hidden_ = false;
};

}  // namespace engine
