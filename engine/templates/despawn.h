#pragma once
// Components that take their object away again when it is done.
#include "engine/motion/track.h"

namespace engine {

// Back to the pool after some game time.
class DespawnAfter : public Animated {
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
  std::vector<Animated*> watched_;  // on the same object, else below
};

}  // namespace engine
