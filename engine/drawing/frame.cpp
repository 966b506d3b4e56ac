/*
 * Finds where one frame differs from the one before, so that only those places need painting
 * again. Two cursors walk the screen's own quads in step; where they part, a short search tells
 * quads that went from quads that came, and the places of both are gathered into a few rectangles.
 * It also counts how many quads from the first on are the same.
 */
#include "engine/drawing/frame.h"
#include <cmath>

namespace engine {
namespace {

class Places {  // few rectangles that hold all that was added
 public:
  explicit Places(std::vector<Rect>& out) : all_(out) {}
  void add(Rect one) {
    if (one.w <= 0 || one.h <= 0) return;
    for (std::size_t i = 0; i < all_.size();) {
      Rect both = around(all_[i], one);
      // Two rectangles of 10 by 10 side by side span 200, under 1.2 * 200 = 240, and become one;
      // with a gap of 10 they span 300 and stay apart, unless the list is full.
      if (size(both) > (size(all_[i]) + size(one)) * 1.2f && all_.size() < most) {
        ++i;
        continue;
      }
      one = both;
      all_.erase(all_.begin() + std::ptrdiff_t(i));
      // The grown rectangle may now be worth joining with ones passed before, so the search starts
      // over; each join shortens the list, so it ends.
      i = 0;
    }
    all_.push_back(one);
  }
  float covered() const {
    float sum = 0;
    for (auto& r : all_) sum += size(r);
    return sum;
  }

 private:
  static constexpr std::size_t most = 5;  // each takes a walk through all that is painted
  static float size(const Rect& r) { return r.w * r.h; }
  static Rect around(const Rect& a, const Rect& b) {
    float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.w, b.x + b.w) - x, std::max(a.y + a.h, b.y + b.h) - y};
  }
  std::vector<Rect>& all_;
};

struct SeenQuads {  // those that are painted on the screen itself, one after the other
  const Frame& frame;
  std::size_t at = 0, in = 0;
  explicit SeenQuads(const Frame& of) : frame(of) { settle(); }
  const Stretch& stretch() const { return frame.stretches[in]; }
  void settle() {
    while (at < frame.quads) {
      while (at >= frame.endOf(in)) ++in;
      if (stretch().kind == Stretch::Plain || stretch().kind == Stretch::Merged) return;
      at = frame.endOf(in);
    }
  }
  explicit operator bool() const { return at < frame.quads; }
  void next() {
    ++at;
    settle();
  }
  bool operator==(const SeenQuads& o) const {  // groups may have changed inside
    return stretch().kind == Stretch::Plain && o.stretch().kind == Stretch::Plain && stretch().clip == o.stretch().clip &&
           std::memcmp(frame.quad(at), o.frame.quad(o.at), 4 * sizeof(Vertex)) == 0;
  }
  Rect place() const { return placeOf(frame.quad(at), stretch().clip); }
};
int distanceTo(const SeenQuads& wanted, SeenQuads from) {  // how many quads further on it comes; 0: not soon
  constexpr int near = 12;
  for (int i = 1; from && wanted && i <= near; i++) {
    from.next();
    if (from && from == wanted) return i;
  }
  return 0;
}

}  // namespace

Changes changesBetween(const Frame& before, const Frame& now, float enough) {
  if (before.width != now.width || before.pixels != now.pixels || before.generation != now.generation)
    return {{now.screen()}};
  Changes found;
  SeenQuads was(before), is(now);
  for (; was && is && was == is; was.next(), is.next())
    if (was.at == is.at) found.still = is.at + 1;
  auto other = std::ranges::find_if(now.stretches, [](auto& s) { return s.kind != Stretch::Plain; });
  if (other != now.stretches.end()) found.still = std::min(found.still, other->first);

  Places places(found.places);
  while (was || is) {
    if (was && is && was == is) {
      was.next(), is.next();
      continue;
    }
    // With A B C before and A C now, C is found one step on in the old frame: B is gone, and its
    // place alone is added.
    int gone = distanceTo(is, was), come = gone ? 0 : distanceTo(was, is);
    // Neither turns up soon: take it as one quad replaced by another, which also moves on when one
    // frame has ended.
    if (!gone && !come) gone = come = 1;
    for (; gone > 0 && was; gone--, was.next()) places.add(was.place());
    for (; come > 0 && is; come--, is.next()) places.add(is.place());
    if (places.covered() > enough * now.width * Screen::height) {
      found.places.assign(1, now.screen());
      return found;
    }
  }
  for (Rect& r : found.places) {  // whole pixels of the window, and one more all around
    // At 1.5 pixels, x from 10 to 20 becomes pixels 14 to 31.
    float k = now.pixels, left = std::max(std::floor(r.x * k) - 1, 0.f), right = std::ceil((r.x + r.w) * k) + 1;
    float top = std::max(std::floor(r.y * k) - 1, 0.f), bottom = std::ceil((r.y + r.h) * k) + 1;
    r = {left / k, top / k, (right - left) / k, (bottom - top) / k};
  }
  return found;
}

}  // namespace engine
