/*
 * Runs values that glide over time: each tween counts its own time, turns it into a pass and a
 * part of that pass, eases the part and hands it to a step function. Gliding and shaking are only
 * such step functions, built over the same list. An id of 0 marks a tween as over; entries are
 * removed solely at the end of a run, so steps and `done` may start or kill tweens at will.
 */
#include "engine/motion/tween.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include <deque>

namespace engine {

float ease(Ease kind, float t, float overshoot) {
  // Needs n of at least 1.
  auto power = [](float u, int n) {
    float r = u;
    while (--n) r *= u;
    return r;
  };
  // The first half is the power curve at half size, the second its mirror image: for n = 2, t =
  // 0.25 gives 0.125 and t = 0.75 gives 0.875.
  auto inOut = [&](int n) { return t < 0.5f ? power(2 * t, n) / 2 : 1 - power(2 - 2 * t, n) / 2; };
  constexpr float pi = 3.14159265f;
  switch (kind) {
    case Ease::Linear: return t;
    case Ease::InQuad: return t * t;
    case Ease::OutQuad: return 1 - power(1 - t, 2);
    case Ease::InOutQuad: return inOut(2);
    case Ease::InCubic: return power(t, 3);
    case Ease::OutCubic: return 1 - power(1 - t, 3);
    case Ease::InOutCubic: return inOut(3);
    case Ease::InQuart: return power(t, 4);
    case Ease::OutQuart: return 1 - power(1 - t, 4);
    case Ease::InOutQuart: return inOut(4);
    case Ease::InQuint: return power(t, 5);
    case Ease::OutQuint: return 1 - power(1 - t, 5);
    case Ease::InOutQuint: return inOut(5);
    case Ease::InSine: return 1 - std::cos(t * pi / 2);
    case Ease::OutSine: return std::sin(t * pi / 2);
    case Ease::InOutSine: return (1 - std::cos(t * pi)) / 2;
    // Dips below 0 first, to about -0.09 at t = 0.5 with the default overshoot; OutBack rises
    // above 1 in the same way. Step functions must bear both.
    case Ease::InBack: return t * t * ((overshoot + 1) * t - overshoot);
    case Ease::OutBack: {
      float u = t - 1;
      return 1 + u * u * ((overshoot + 1) * u + overshoot);
    }
    case Ease::InOutBack: {
      float s = overshoot * 1.525f, u = 2 * t;
      if (u < 1) return u * u * ((s + 1) * u - s) / 2;
      u -= 2;
      return 1 + u * u * ((s + 1) * u + s) / 2;
    }
    case Ease::OutBounce: {
      // Four pieces of parabola that meet at 1, each with a higher low point: 0, 0.75, 0.9375,
      // 0.984375.
      float u = t, k = 7.5625f;
      if (u < 1 / 2.75f) return k * u * u;
      if (u < 2 / 2.75f) {
        u -= 1.5f / 2.75f;
        return k * u * u + 0.75f;
      }
      if (u < 2.5f / 2.75f) {
        u -= 2.25f / 2.75f;
        return k * u * u + 0.9375f;
      }
      u -= 2.625f / 2.75f;
      return k * u * u + 0.984375f;
    }
    case Ease::OutElastic:
      // The ends are given outright, as the formula alone would make about 1.0005 of t = 1.
      return t <= 0 ? 0 : t >= 1 ? 1 : std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
  }
  return t;
}

class Tweens {
 public:
  TweenHandle add(Object& owner, Tween how) {
    TweenHandle handle;
    // Counted up before use, so that no tween gets 0, the id of an empty handle.
    handle.id_ = ++lastId_;
    all_.push_back({handle.id_, &owner, std::move(how), 0});
    return handle;
  }
  void run() {
    // The count is taken beforehand: a tween added by a step or by `done` begins with the next
    // run. The deque keeps `t` valid while others are appended.
    for (std::size_t i = 0, n = all_.size(); i < n; i++) {
      Entry& t = all_[i];
      if (!t.id) continue;
      // The owner is gone, and its tween ends without another step and without `done`.
      if (!t.owner) {
        t.id = 0;
        continue;
      }
      float passed = t.how.unscaled ? clock().unscaledDelta : clock().delta;
      // While its clock stands, a tween is not stepped at all.
      if (passed == 0) continue;
      t.time += passed;
      if (t.time < t.how.delay) continue;
      // Passes played so far, with the fraction: delay 0.5, seconds 2 and time 3.5 give 1.5, half
      // of the second pass. Without a duration the number is huge, so that any finite count of
      // loops is over at once.
      float loop = t.how.seconds > 0 ? (t.time - t.how.delay) / t.how.seconds : 1e9f;
      if (t.how.loops >= 0 && loop >= float(t.how.loops)) finish(t);
      else call(t, loop);
    }
    std::erase_if(all_, [](const Entry& t) { return t.id == 0; });
  }
  // Only marks, because it may be called from within run(). Those that a `done` adds meanwhile are
  // beyond n and stay untouched.
  template <class Fits> void kill(bool complete, Fits fits) {
    for (std::size_t i = 0, n = all_.size(); i < n; i++) {
      Entry& t = all_[i];
      if (!t.id || !fits(t)) continue;
      if (complete && t.owner) finish(t);
      else t.id = 0;
    }
  }
  void kill(std::uint64_t id, bool complete) {
    kill(complete, [id](const Entry& t) { return t.id == id; });
  }
  void killOf(const Object& owner, bool complete) {
    kill(complete, [&](const Entry& t) { return t.owner.get() == &owner; });
  }
  bool isPlaying(std::uint64_t id) const {
    for (auto& t : all_)
      if (id && t.id == id) return true;
    return false;
  }

 private:
  struct Entry {
    std::uint64_t id;
    Ref<Object> owner;
    Tween how;
    float time;
  };
  static void call(Entry& t, float loop) {
    int turn = int(loop);
    float part = loop - float(turn);
    // Turned round before easing, so that the way back retraces the same curve.
    if (t.how.yoyo && turn % 2) part = 1 - part;
    step(t, ease(t.how.ease, part, t.how.overshoot));
  }
  static void step(Entry& t, float value) {
    if (!t.how.step) return;
    try {
      t.how.step(value);
    } catch (...) {
      reportFailure("a tween");
      // A failing step ends its own tween; the others go on.
      t.id = 0;
    }
  }
  static void finish(Entry& t) {
    // Cleared first, so that a step or `done` that kills with complete does not finish it a second
    // time.
    t.id = 0;
    // Past ease(), so that the end is exact. With yoyo, 2 loops end at 0 and 3 at 1.
    step(t, t.how.yoyo && t.how.loops % 2 == 0 ? 0.f : 1.f);
    if (t.how.done) contained("the end of a tween", t.how.done);
  }
  std::deque<Entry> all_;
  std::uint64_t lastId_ = 0;
};

static Tweens& tweens() { return Runtime::current().state<Tweens>(); }

TweenHandle tween(Object& owner, Tween how) { return tweens().add(owner, std::move(how)); }
void killTweens(Object& owner, bool complete) { tweens().killOf(owner, complete); }
void TweenHandle::kill(bool complete) {
  if (id_) tweens().kill(id_, complete);
}
bool TweenHandle::isPlaying() const { return tweens().isPlaying(id_); }
void runTweens() { tweens().run(); }

// A glide of one value of a node; where it starts is known when the delay is over.
template <class T, class Get, class Set> static TweenHandle glide(Node& node, T to, Tween how, Get get, Set set) {
  // The node may be held by reference because it also owns the tween: run() and kill() check the
  // owner before they call a step.
  how.step = [&node, to, get, set, from = std::optional<T>(), also = std::move(how.step)](float t) mutable {
    // Still empty if killed with complete during the delay; the start is then read here and the
    // value goes straight to its end.
    if (!from) from = get(node);
    set(node, *from + (to - *from) * t);
    if (also) also(t);
  };
  return tween(node, std::move(how));
}
TweenHandle moveTo(Node& node, Vec2 position, Tween how) {
  return glide(node, position, std::move(how), [](Node& n) { return n.position; }, [](Node& n, Vec2 v) { n.position = v; });
}
TweenHandle moveToWorld(Node& node, Vec2 worldPosition, Tween how) {
  return glide(
      node, worldPosition, std::move(how), [](Node& n) { return n.worldPosition(); },
      [](Node& n, Vec2 v) { n.setWorldPosition(v); });
}
TweenHandle scaleTo(Node& node, Vec2 scale, Tween how) {
  return glide(node, scale, std::move(how), [](Node& n) { return n.scale; }, [](Node& n, Vec2 v) { n.scale = v; });
}
TweenHandle rotateTo(Node& node, float degrees, Tween how) {
  return glide(node, degrees, std::move(how), [](Node& n) { return n.rotation; }, [](Node& n, float v) { n.rotation = v; });
}
TweenHandle fadeTo(Node& node, float alpha, Tween how) {
  return glide(node, alpha, std::move(how), [](Node& n) { return n.alpha; }, [](Node& n, float v) { n.alpha = v; });
}

struct JoltChance {
  Random chance{7};
};
// Jolts in turn to opposite sides of the resting place, each a little off the line; the last one leads home.
// They come from a source of their own: looks must not change what a battle draws.
static std::vector<Vec2> jolts(Vec2 strength, const Shake& how, float seconds) {
  auto& chance = Runtime::current().state<JoltChance>().chance;
  // At least 2, so that there is one jolt between the resting places at both ends.
  int many = std::max(2, int(float(how.vibrato) * seconds));
  std::vector<Vec2> places(std::size_t(many) + 1);
  float angle = chance.range(0.f, 360.f);
  for (int i = 1; i < many; i++) {
    // Half a turn puts each jolt opposite the last; a randomness of 90 shifts it by up to 45
    // degrees either way.
    angle += 180 + chance.range(-how.randomness, how.randomness) / 2;
    // With 4 steps the three jolts fade to 0.75, 0.5 and 0.25 of the strength.
    float radians = angle * 3.14159265f / 180, left = how.fadeOut ? 1 - float(i) / float(many) : 1;
    places[std::size_t(i)] = {std::cos(radians) * strength.x * left, std::sin(radians) * strength.y * left};
  }
  return places;
}
static Vec2 along(const std::vector<Vec2>& places, float t) {
  float at = t * float(places.size() - 1);
  // At t = 1 with 5 places `at` is 4; the limit of 3 keeps i + 1 inside and the lerp lands on the
  // last place.
  std::size_t i = std::min(std::size_t(at), places.size() - 2);
  return lerp(places[i], places[i + 1], at - float(i));
}
TweenHandle shakePosition(Node& node, Shake shake, Tween how) {
  // along() needs t between 0 and 1, which the Back curves would leave.
  how.ease = Ease::Linear;
  how.step = [&node, places = jolts(shake.strength, shake, how.seconds), last = Vec2()](float t) mutable {
    Vec2 now = along(places, t);
    // Adds only the change since the last step, so that other movement survives: offsets 3, -2, 0
    // add 3, -5, 2, together nothing.
    node.position += now - last;
    last = now;
  };
  return tween(node, std::move(how));
}
TweenHandle shakeRotation(Node& node, float degrees, Tween how) {
  how.ease = Ease::Linear;
  // The strength lies in x alone, and x is what is read below as degrees.
  how.step = [&node, places = jolts({degrees, 0}, {.randomness = 0}, how.seconds), last = 0.f](float t) mutable {
    float now = along(places, t).x;
    node.rotation += now - last;
    last = now;
  };
  return tween(node, std::move(how));
}

}  // namespace engine
