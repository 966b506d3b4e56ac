// Reddens the edges of the screen for a moment.
#include "engine/ui.h"
#include "game/core/pool_controller.h"

namespace Game {

class ScreenWarning : public PoolObject {
 public:
  PROPS(ScreenWarning, PoolObject)
  PROP(Ref<Image>, _imgWarning);
  void enabled() override {
    tween(*this, {.seconds = 0.2f,
                  .loops = 2,
                  .yoyo = true,
                  .step = [image = _imgWarning.get()](float t) { image->alpha = t / 2; },
                  .done = [this] { PoolRecycle(); }});
  }
};
REGISTER(ScreenWarning)

}  // namespace Game
