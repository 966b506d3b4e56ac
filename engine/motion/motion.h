#pragma once
// Moves its object by curves about where it stands; others may move it meanwhile. What has no curve is left alone.
#include "engine/globals/signal.h"
#include "engine/motion/curve.h"
#include "engine/motion/track.h"

namespace engine {

class Motion : public Animated {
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

}  // namespace engine
