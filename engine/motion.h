#pragma once
// Small components that move an object, or take it away again when it is done.
#include "engine/curve.h"
#include "engine/signal.h"
#include "engine/track.h"

namespace engine {

// Moves its object by curves about where it stands; others may move it meanwhile. What has no curve is left alone.
class Motion : public Player {
 public:
  PROPS(Motion, Component)
  PROP(float, length) = 1;
  PROP(bool, loop) = false;
  PROP(Curve, x);  // added to the place, in its measure: units, on screens pixels
  PROP(Curve, y);
  PROP(Curve, scale);  // factors
  PROP(Curve, alpha);
  PROP(Curve, turn);  // degrees, added
  const Track* track() const override { return &track_; }
  bool isComplete() const { return track_.hasCompleted; }
  Signal<Motion&> onComplete;  // a looping one at each loop end

  void enabled() override;
  void disabled() override;  // puts the object back
  void advance(float seconds) override;

 private:
  void apply();
  struct Value {
    float rest = 0, written = 0;
  };
  void add(float& value, Value& known, const Curve& curve);
  void multiply(float& value, Value& known, const Curve& curve);
  Track track_;
  Value x_, y_, turn_, scaleX_, scaleY_, alpha_;
};

// Back to the pool after some game time.
class DespawnAfter : public Player {
 public:
  PROPS(DespawnAfter, Component)
  PROP(float, seconds) = 1;
  void enabled() override;
  void advance(float seconds) override;

 private:
  float left_ = 0;
};

// Back to the pool when its Effect, Figure or Motion has played to the end, and after everybody heard of it. Of several the
// longest counts; one that loops has no end, so that it counts only when it is alone.
class DespawnOnComplete : public Component {
 public:
  PROPS(DespawnOnComplete, Component)
  void created() override;
  void lateFrame() override;

 private:
  std::vector<Player*> watched_;  // on the same object, else below
};

}  // namespace engine
