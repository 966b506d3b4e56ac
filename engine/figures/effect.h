/*
 * A component that shows a flipbook and tells timed events from its own track. `events` and the
 * length are read by restart(), while `speed`, `scale`, `flip` and `tint` are read anew whenever
 * the effect advances or is drawn.
 */
#pragma once
// A flipbook of data/art/effects.
#include "engine/drawing/painter.h"
#include "engine/globals/signal.h"
#include "engine/motion/track.h"

namespace engine {

struct EffectData;

class Effect : public Animated {
 public:
  PROPS(Effect, Component)
  PROP(std::string, effect);
  PROP(float, scale) = 1;
  PROP(bool, flip) = false;
  PROP(bool, play) = true;    // false: waits for restart()
  PROP(std::string, events);  // "0.3:1 0.42:2" = time:name, told as a figure's
  void restart();
  void stop();  // shows nothing; never completes
  // Differs from playing_, which stays true after the end until stop().
  bool isPlaying() const { return playing_ && (track_.loops || !track_.hasCompleted); }
  bool isComplete() const { return track_.hasCompleted; }
  float length() const;
  float speed = 1;
  Color tint;
  Signal<Effect&> onComplete;  // a looping one at each loop end
  Signal<Effect&, const std::string&> onEvent;
  static bool exists(std::string_view name);
  static std::vector<std::string> names();
  // Still there after completion; null only before the first restart() and after stop().
  const Track* track() const override { return playing_ ? &track_ : nullptr; }

  void enabled() override;
  void disabled() override;
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
  void check(const Report& report) const override;
  void advance(float seconds) override;

 private:
  EffectData* data() const;
  bool isShown() const;
  Rect place() const;
  // What `effect` stood for when shown_ was set; the two change together in data().
  mutable EffectData* data_ = nullptr;
  mutable std::string shown_;
  Track track_;
  // Sorted by time and within the track's length.
  std::vector<TrackEvent> told_;
  // Changes with each restart() and stop(), which ends an advance() that is under way.
  std::uint32_t turn_ = 0;
  bool playing_ = false;
};

}  // namespace engine
