#include "game/ui/scene_loader.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/ui/toast_panel.h"

namespace Game {

REGISTER(ScreenLoader_WindowController)
REGISTER(LoadingScene)
OPENS(ScreenLoader_WindowSignal, ScreenIds::SCREEN_LOADER_PANEL, inMenu | inHome | inBattles)

void ScreenLoader_WindowController::propertiesSet() {
  if (!sound().currentMusic().empty()) music_ = sound().currentMusic();
  sound().stopMusic();
  if (!_sceneLoading) {
    progress->value = 0;
    tip->setTerm("Tips/i2_tip_" + std::to_string(generalRandom().range(0, 10)));
  }
  ++wishes_;
  afterReal(0.1f, [this, wanted = properties()] { wishes_ = std::max(wishes_ - 1, 0), load(wanted); }, this);
  player().Save();
}

void ScreenLoader_WindowController::load(const ScreenLoader_WindowProperties& wanted) {
  if (_sceneLoading || !isVisible()) return wanted.OnFailed ? wanted.OnFailed() : void();  // it may have been paid for
  std::string path = "scenes/" + wanted.SceneName;
  try {
    Prefab::load(path);
  } catch (...) {
    reportFailure(path);
    return fail(wanted, "Notification/error");
  }
  _sceneLoading = true;
  startRoutine(leave(wanted.SceneName), this);
}
void ScreenLoader_WindowController::fail(const ScreenLoader_WindowProperties& wanted, const std::string& why) {
  if (wishes_ == 0) hide(false);  // else the next one needs the picture
  toast(why);
  if (wanted.OnFailed) wanted.OnFailed();
}
void ScreenLoader_WindowController::hiding() {
  wishes_ = 0;
  _sceneLoading = false;
  if (!music_.empty()) sound().music(music_);
}
void ScreenLoader_WindowController::appQuit() {
  if (!isVisible()) return;
  if (auto failed = std::exchange(properties().OnFailed, nullptr)) failed();
}

Routine ScreenLoader_WindowController::leave(std::string sceneName) {
  constexpr float seconds = 0.4f;  // shorter, and the picture would only flicker
  tween(*this, {.seconds = seconds, .unscaled = true, .step = [this](float t) { progress->value = t; }});
  co_await RealSeconds(seconds);
  Runtime::current().loadScene(sceneName);
  // The picture outlives its scene, and uncovers the new one once that has drawn itself.
  Node& picture = *sceneLoader;
  picture.setParent(Runtime::current().lasting());
  addCanvas(picture, ScreenFrame::Blocker);
  bool isMap = sceneName == "levelmap";  // a hasty second tap on "Home" would open what lies there
  picture.add<CanvasGroup>().input = isMap;
  if (!isMap)  // who already holds a finger on the field shoots
    for (auto& touch : input().touches()) input().markOverUi(touch.id, false);
  fadeTo(picture, 0, {.seconds = 0.25f, .delay = 0.1f, .unscaled = true, .done = [&picture] { picture.destroy(); }});
}

void LoadingScene::frame() {
  if (isDone) return;
  if (loaded_ == 0) {  // one frame is seen before the work begins
    loaded_ = 0.01f;
    return;
  }
  Prefab::load("scenes/game");
  loaded_ = 0.9f;
  _progress->value = lerp(_progress->value, loaded_ + 0.1f, std::min(1.f, 2 * dt()));
  if (_progress->value < 0.99f) return;
  isDone = true;
  _progress->value = 1;
  Runtime::current().loadScene("game");
}

}  // namespace Game
