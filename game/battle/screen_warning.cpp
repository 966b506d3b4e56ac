// Reddens the edges of the screen for a moment.
#include "engine/ui/ui.h"
#include "game/combat/field/pool_controller.h"

namespace Game {

class ScreenWarning : public PoolObject {
 public:
  PROPS(ScreenWarning, PoolObject)
  PROP(Ref<Image>, _imgWarning);
  void created() override {
    PoolObject::created();
    if (!_imgWarning) _imgWarning = get<Image>();
  }
  void enabled() override { Fade(); }

  void Cleanup() {
    _imgWarning->colour = {};
    _imgWarning->alpha = 0;
  }
  void Fade() {
    killTweens(*this);  // an earlier flash that was cut short would take this one back
    Cleanup();
    tween(*this, {.seconds = 0.2f,
                  .loops = 2,
                  .yoyo = true,
                  .step = [image = _imgWarning.get()](float t) { image->alpha = t / 2; },
                  .done = [this] { PoolRecycle(); }});
  }
};
REGISTER(ScreenWarning)

}  // namespace Game
