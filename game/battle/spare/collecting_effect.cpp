// A shower of icons that burst out of a point and gather at another; the space key starts it where a scene carries it.
#include "engine/globals/random.h"
#include "engine/motion/tween.h"
#include "engine/platform/input.h"
#include "engine/templates/pool.h"
#include "engine/tree/routine.h"
#include "game/core/random_utils.h"

namespace Game {

// One icon of the shower. Play() starts its flight, and at the end the icon gives itself back.
class CurrencyCollectingAnimation : public Component {
 public:
  PROPS(CurrencyCollectingAnimation, Component)
  PROP(float, _radius) = 1;
  PROP(float, _duration1) = 1;
  PROP(Ease, _ease1) = Ease::OutQuart;
  PROP(float, _duration2) = 1;
  PROP(Ease, _ease2) = Ease::InQuart;
  void Play(Vec2 target) {
    Vec2 burst = node().worldPosition() + RandomUtils::InCircle(generalRandom(), _radius);
    // The second flight starts from the end of the first, so the durations add up: two seconds by
    // default. Both ignore the time scale.
    moveToWorld(node(), burst, {.seconds = _duration1, .ease = _ease1, .unscaled = true, .done = [=, this] {
                                  moveToWorld(node(), target,
                                              {.seconds = _duration2, .ease = _ease2, .unscaled = true, .done = [this] {
                                                 release(node());
                                               }});
                                }});
  }
};
REGISTER(CurrencyCollectingAnimation)

class CurrencyCollectingController : public Component {
 public:
  PROPS(CurrencyCollectingController, Component)
  PROP(PrefabOf<CurrencyCollectingAnimation>, _itemPrefab);
  PROP(Ref<Node>, _target);
  void frame() override {
    if (!input().keyDown(Key::Space)) return;
    // The random delay grows with the index: the first icon starts without delay, the last waits
    // up to 0.2 * 19 = 3.8 seconds. This spreads the shower out.
    for (int i = 0; i < 20; i++) start(SpawnItem(generalRandom().range(0.f, 0.2f) * float(i)));
  }

 private:
  Routine SpawnItem(float delay) {
    co_await Seconds(delay);
    // The target's place is read after the delay, so a target that has moved meanwhile is still
    // met; once Play() has it, it is fixed.
    take(_itemPrefab, node().worldPosition()).Play(_target->worldPosition());
  }
};
REGISTER(CurrencyCollectingController)

}  // namespace Game
