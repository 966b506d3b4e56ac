/*
 * Lays curves over a node's place, turn, scale and alpha while it is enabled. For each value it
 * remembers the rest and what it wrote last; comparing the latter with what stands there now shows
 * whether somebody else changed it. enabled() must take these first, as apply() and disabled()
 * build on them.
 */
#include "engine/motion/motion.h"

namespace engine {

REGISTER(Motion)

void Motion::enabled() {
  Animated::enabled();
  track_ = {};
  track_.length = length;
  track_.loops = loop;
  Node& n = node();
  x_ = {n.position.x, n.position.x}, y_ = {n.position.y, n.position.y}, turn_ = {n.rotation, n.rotation};
  scaleX_ = {n.scale.x, n.scale.x}, scaleY_ = {n.scale.y, n.scale.y}, alpha_ = {n.alpha, n.alpha};
  // At once, so that the curves' start is seen before the first advance.
  apply();
}
void Motion::disabled() {
  Animated::disabled();
  Node& n = node();
  auto back = [](float& value, const Value& known, const Curve& curve) {
    // A value somebody else has changed since is theirs and stays.
    if (curve && value == known.written) value = known.rest;
  };
  back(n.position.x, x_, x), back(n.position.y, y_, y), back(n.rotation, turn_, turn);
  back(n.scale.x, scaleX_, scale), back(n.scale.y, scaleY_, scale), back(n.alpha, alpha_, alpha);
}

// What somebody else wrote since the last time moves the resting value, so that both movements are seen.
void Motion::add(float& value, Value& known, const Curve& curve) {
  if (!curve) return;
  // Rest 10 and curve 2 wrote 12; somebody makes it 15, so the rest becomes 13, and a curve of 3
  // then writes 16.
  known.rest += value - known.written;
  known.written = value = known.rest + curve.at(track_.time, track_.length);
}
void Motion::multiply(float& value, Value& known, const Curve& curve) {
  if (!curve) return;
  // A foreign value becomes the rest as it is, with no factor divided out, which a factor of 0
  // would forbid.
  if (value != known.written) known.rest = value;
  known.written = value = known.rest * curve.at(track_.time, track_.length);
}
void Motion::apply() {
  Node& n = node();
  add(n.position.x, x_, x);
  add(n.position.y, y_, y);
  add(n.rotation, turn_, turn);
  multiply(n.scale.x, scaleX_, scale);
  multiply(n.scale.y, scaleY_, scale);
  multiply(n.alpha, alpha_, alpha);
}

void Motion::advance(float seconds) {
  static const std::vector<TrackEvent> none;
  for (;;) {
    // next() lowers `seconds` to what is left: at 0.9 of length 1, a step of 0.25 ends the pass,
    // and a looping one goes on to 0.15.
    bool ended = track_.next(seconds, none) == Track::End;
    if (!ended) return apply();
    apply();
    onComplete.dispatch(*this);
    // A listener may have switched it off, and disabled() has then put the values back; another
    // apply() would overwrite them.
    if (!isEnabled() || isDying()) return;
  }
}

}  // namespace engine
