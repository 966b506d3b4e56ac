#pragma once
// How anything plays: figures, effects and motions. A track goes on from one notable moment to the next, so that each
// event is told exactly once and in order, and the end after all of them, however long a frame was.
#include "engine/tree/node.h"

namespace engine {

struct TrackEvent {
  float time = 0;
  std::string name;
};

struct Track {
  float time = 0, length = 0;                // of the current pass
  bool loops = false, hasCompleted = false;  // played to its end at least once

  enum Moment : std::uint8_t { Nothing, Event, End };
  // Uses up `left` until something happens; told with Event: events[lastEvent()]. Times of events rise and lie in the
  // length.
  Moment next(float& left, const std::vector<TrackEvent>& events) {
    if (atEnd_) {
      if (!loops || length <= 0) return Nothing;
      atEnd_ = false;
      time = 0;
      event_ = 0;
    }
    if (left < 0) left = 0;
    float reached = time + left;
    if (event_ < events.size() && events[event_].time <= reached) {
      float at = std::max(time, events[event_].time);
      left -= at - time;
      time = at;
      ++event_;
      return Event;
    }
    if (reached < length) {
      time = reached;
      left = 0;
      return Nothing;
    }
    left = reached - length;
    time = length;
    atEnd_ = hasCompleted = true;
    return End;
  }
  std::size_t lastEvent() const { return event_ - 1; }

 private:
  std::size_t event_ = 0;
  bool atEnd_ = false;
};

// Components that play. The frame loop advances those that are switched on, in the order in which they were, in game time.
class Animated : public Component {
 public:
  void enabled() override;
  void disabled() override;
  virtual void advance(float seconds) = 0;                // the loop calls it; tests may
  virtual const Track* track() const { return nullptr; }  // what plays; null: nothing does

 private:
  friend void advanceFigures();
  std::int32_t place_ = -1;  // in the list of those that play
};
void advanceFigures();  // figures, effects and motions; the loop calls it

}  // namespace engine
