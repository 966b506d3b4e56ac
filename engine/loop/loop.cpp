// What calls all other rooms: a frame, step after step, and the change of scenes.
#include "engine/drawing/painter.h"
#include "engine/globals/time.h"
#include "engine/motion/track.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "engine/platform/http.h"
#include "engine/platform/input.h"
#include "engine/platform/platform.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "engine/templates/template.h"
#include "engine/tree/routine.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "engine/ui/canvases.h"
#include <algorithm>
#include <cmath>

namespace engine {

static constexpr float longestFrame = 0.05f;   // a hitch must not teleport anything
static constexpr float longestPicture = 0.2f;  // nobody plays at less than five a second
static constexpr float mostUnplayed = 0.3f;    // of what hangs

void Runtime::advanceClock(float realSeconds) {
  auto& time = state<Clock>();
  time.unscaledDelta = std::clamp(realSeconds, 0.f, longestFrame);
  time.delta = time.unscaledDelta * timeScale().value();
  time.now += time.delta;
  time.unscaledNow += time.unscaledDelta;
  ++time.frame;
}

// Who sees few pictures plays as fast as others, and with double speed it is still the same game: what passes between two
// pictures is played in short frames.
// Only one that hangs among quick ones counts for less: what it brings would else be half over when it is first seen.
void Runtime::frame() {
  state<Clock>().shown = clock().unscaledNow;
  if (options.headless) return play(options.step, int(std::lround(timeScale().speed())));
  double now = realNow(), last = std::exchange(lastReal_, now);
  float passed = last < 0 || paused_ ? options.step : std::min(float(now - last), longestPicture);
  if (passed <= longestFrame) {
    mayHang_ = std::min(mayHang_ + passed / 20, mostUnplayed);
  } else {
    float hung = std::min(passed - longestFrame, mayHang_);
    mayHang_ -= hung;
    passed -= hung;
  }
  play(passed, int(std::lround(passed * timeScale().speed() * 60)));
}
void Runtime::play(float realSeconds, int frames) {
  frames = std::max(1, frames);
  auto* scene = scene_.get();
  for (int left = frames; left > 0 && scene == scene_.get(); left--) frame(realSeconds / float(frames), left);
}
void Runtime::frame(float realSeconds, int untilPicture) {
  tellNotices();
  if (std::exchange(shownWide_, screen().width) == screen().width && paused_) {  // everything waits but the web
    carryHttp();
    return sound().update();
  }
  if (paused_) realSeconds = 0;  // but what is seen fits its window
  advanceClock(realSeconds);
  input().beginFrame(untilPicture);
  deliverTouches();
  runFirstFrames();
  if (clock().delta > 0) physics().step();
  runHook(Component::Frame, &Component::frame);
  pollHttp();
  runRoutines();
  runSchedule();
  runTweens();
  advanceFigures();
  runHook(Component::Late, &Component::lateFrame);
  layoutScreens();
  runEndOfFrameRoutines();
  buryTheDead();
  if (!nextScene_.empty()) changeScene();
  sound().update();
}

void Runtime::setPaused(bool paused, bool hidden) {
  hidden_ |= paused && hidden;
  if (std::exchange(paused_, paused) == paused) return;
  tellAll([paused](Component& c) {
    if (c.isEnabled()) c.appPaused(paused);
  });
  hidden_ &= paused;
  sound().update();
  lastReal_ = -1;
}

void Runtime::loadScene(const std::string& name) {
  if (!Prefab::exists("scenes/" + name)) fail("there is no scene \"" + name + "\"");
  nextScene_ = name;
  if (sceneName_.empty()) sceneName_ = name;
}
void Runtime::changeScene() {
  std::string name = std::exchange(nextScene_, {});
  for (auto& node : std::exchange(kept_, {}))
    if (node && !node->isDying() && node->isInside(*scene_)) node->setParent(*lasting_);
  scene_->sleep();
  scene_->release();
  scene_ = std::make_unique<Node>("Scene");
  scene_->awake_ = true;
  dying_.clear();
  forgetPools();
  unloadAtlases();
  timeScale().reset();
  sceneName_ = name;
  contained("the scene " + name, [&] { Prefab::load("scenes/" + name).make(*scene_); });
  if (onSceneLoaded) contained("the scene " + name, [&] { onSceneLoaded(name); });
  lastReal_ = -1;           // its time begins when it is seen
  mayHang_ = mostUnplayed;  // the first pictures take long
}

}  // namespace engine
