#pragma once
// Values that glide. A tween belongs to an object and ends with it; a new one does not stop an older one of the same
// object: kill that first (killTweens).
//   moveTo(coin, {3, 2}, {.seconds = 0.4f, .ease = Ease::InQuart, .done = [this] { arrive(); }});
//   tween(node(), {.seconds = 1, .step = [this](float t) { bar->value = t; }});
#include "engine/types/ref.h"

namespace engine {

enum class Ease : std::uint8_t {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InSine,
  OutSine,
  InOutSine,
  InBack,
  OutBack,
  InOutBack,
  OutBounce,
  OutElastic,
};
float ease(Ease kind, float t, float overshoot = 1.70158f);  // t from 0 to 1

struct Tween {
  float seconds = 0;
  Ease ease = Ease::OutQuad;
  float delay = 0;
  int loops = 1;                      // -1 = without end
  bool yoyo = false;                  // every other loop runs backwards
  bool unscaled = false;              // in real time: for what must move while the game stands still
  float overshoot = 1.70158f;         // of the Back curves
  std::function<void(float t)> step;  // eased t; runs with exactly 1 (yoyo: 0) at the end
  std::function<void()> done;         // not after a kill without completing
};

class TweenHandle {
 public:
  TweenHandle() = default;
  void kill(bool complete = false);  // complete: jumps to the end and runs `done`
  bool isPlaying() const;

 private:
  friend class Tweens;
  std::uint64_t id_ = 0;
};

TweenHandle tween(Object& owner, Tween how);
void killTweens(Object& owner, bool complete = false);

// Common ones. The start value is read when the delay is over.
TweenHandle moveTo(Node& node, Vec2 position, Tween how);  // local place
TweenHandle moveToWorld(Node& node, Vec2 worldPosition, Tween how);
TweenHandle scaleTo(Node& node, Vec2 scale, Tween how);
TweenHandle rotateTo(Node& node, float degrees, Tween how);
TweenHandle fadeTo(Node& node, float alpha, Tween how);
// Shakes about the resting place and returns to it, also when killed with complete.
struct Shake {
  Vec2 strength;          // in the node's own measure
  int vibrato = 10;       // jolts a second, times ten
  float randomness = 90;  // degrees
  bool fadeOut = true;
};
TweenHandle shakePosition(Node& node, Shake shake, Tween how);
TweenHandle shakeRotation(Node& node, float degrees, Tween how);

void runTweens();  // the loop calls it

}  // namespace engine
