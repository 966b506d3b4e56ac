#pragma once
// A short message that slides up and away:   toast("Notification/coming_soon");
#include "engine/motion/tween.h"
#include "engine/text/translate.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct ToastPanelProperties {
  std::string Message;
};
struct ToastPanelSignal : Signal<ToastPanelProperties> {};
void toast(std::string_view term, const TextParams& params = {});
void endToast();  // the player has done what it asked for

class ToastPanelController : public Panel<ToastPanelProperties> {
 public:
  PROPS(ToastPanelController, ScreenController)
  PROP(Ref<Text>, message);
  PROP(float, _toastDuration) = 0.5f;
  PROP(float, _toastPause) = 2;
  PROP(Ease, _toastEase) = Ease::Linear;
  ToastPanelController() { priority = PanelPriority::Toast; }

  void created() override { place_ = node().position; }
  void propertiesSet() override;
  void hiding() override;

 private:
  Vec2 place_;
  bool _isToasting = false;  // meanwhile other messages are dropped
};

}  // namespace Game
