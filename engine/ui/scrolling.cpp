/*
 * Scrolls content by finger, wheel or timed glide, and shows long lists with just a few rows. A
 * ScrollView keeps its offset in position and the farthest one in reach_; a drag sets position and
 * measures speed_, and frame() then lets the speed run out and pulls back what went too far.
 * move() tells listeners of each change. TileList reads that position in lateFrame(), works out
 * which entries are near the view and hands the rows that left it to the entries that come in.
 */
#include "engine/globals/time.h"
#include "engine/platform/input.h"
#include "engine/ui/layout.h"
#include <algorithm>

namespace engine {

REGISTER(ScrollView)
REGISTER(TileList)

static constexpr float glideStops = 8;   // pixels a second
// The speed falls exponentially, so a fling covers about speed / friction: 1600 pixels a second go
// some 500 pixels.
static constexpr float friction = 3.2f;  // of the speed, a second
static constexpr float pullBack = 14;    // how fast content that was pulled too far returns

// An end below 0 counts as 0, because std::clamp must not be given an upper bound under the lower
// one.
static float clampTo(float value, float end) { return std::clamp(value, 0.f, std::max(0.f, end)); }
static Vec2 clampTo(Vec2 value, Vec2 end) { return {clampTo(value.x, end.x), clampTo(value.y, end.y)}; }

Vec2 ScrollView::share() const {
  // Without reach there is nothing to divide by, and the share is 0. Position 150 of a reach of
  // 600 gives 0.25; pulling past an end still gives 0 or 1.
  return {reach_.x > 0 ? std::clamp(position.x / reach_.x, 0.f, 1.f) : 0,
          reach_.y > 0 ? std::clamp(position.y / reach_.y, 0.f, 1.f) : 0};
}
void ScrollView::move(Vec2 to) {
  position = to;
  if (position == told_) return;
  told_ = position;
  // A listener may destroy this view, so onChange is reached only if it still exists.
  Ref<ScrollView> self = this;
  moved.dispatch(position);
  if (self) onChange(*this, share());
}
void ScrollView::settle(Vec2 reach) {
  reach_ = {std::max(0.f, reach.x), std::max(0.f, reach.y)};
  // Fewer entries than before: at once. Pulled by a finger: that comes back by itself.
  if (!held_ && speed_ == Vec2{} && !glide_.isPlaying()) position = clampTo(position, reach_);
}
void ScrollView::scrollTo(Vec2 where, float seconds) {
  glide_.kill();
  speed_ = {};
  // Content may have just changed; reach_ must be up to date before the target is clamped to it.
  layoutNow(node());
  Vec2 to = clampTo(where, reach_), from = position;
  if (seconds <= 0) {
    move(to);
    return layoutNow(node());
  }
  glide_ = tween(*this, {.seconds = seconds, .ease = Ease::InOutQuad, .unscaled = true, .step = [this, from, to](float t) {
                           move(lerp(from, to, t));
                         }});
}
void ScrollView::show(Node& child, float seconds) {
  layoutNow(node());
  Rect r = (node().matrix().inverse() * child.matrix()).bounds(child.box()->rect());
  Vec2 size = node().box()->size, to = position;
  // A child too wide for the view is aligned at its start, otherwise it moves just far enough: in
  // a view of 300, a child at 280 that is 50 wide needs 30 more. scrollTo() clamps the result.
  if (r.x < 0 || r.w > size.x) to.x += r.x;
  else if (r.x + r.w > size.x) to.x += r.x + r.w - size.x;
  if (r.y < 0 || r.h > size.y) to.y += r.y;
  else if (r.y + r.h > size.y) to.y += r.y + r.h - size.y;
  scrollTo(to, seconds);
}

bool ScrollView::wantsDrag(Vec2 by) const {
  if (!interactable) return false;
  bool across = std::abs(by.x) > std::abs(by.y);
  return direction == Direction::both || across == (direction == Direction::horizontal);
}
Vec2 ScrollView::along(Vec2 by) const {
  return {direction == Direction::vertical ? 0 : by.x, direction == Direction::horizontal ? 0 : by.y};
}
bool ScrollView::isFlying() const { return isFlung_ && speed_.length() > 100; }
void ScrollView::pressed(const TouchEvent&) {
  glide_.kill();
  speed_ = {};
  // Gives dragBegan() the moment from which it measures its first speed.
  lastTime_ = clock().unscaledNow;
}
void ScrollView::dragBegan(const TouchEvent& e) {
  held_ = isFlung_ = true;
  last_ = e.at;
  float passed = float(clock().unscaledNow - lastTime_);
  // Start minus current, because the content's offset grows as the finger moves back: 40 pixels to
  // the left in 0.02 seconds make 2000 a second.
  if (passed > 0) speed_ = along(e.start - e.at) * (1 / passed);  // a flick may be over in two frames
  lastTime_ = clock().unscaledNow;
}
void ScrollView::dragged(const TouchEvent& e) {
  Vec2 by = along(last_ - e.at);
  auto resist = [](float at, float step, float end) {  // beyond the end it follows only half
    return at + (at + step < 0 || at + step > end ? step / 2 : step);
  };
  move({resist(position.x, by.x, reach_.x), resist(position.y, by.y, reach_.y)});
  float passed = float(clock().unscaledNow - lastTime_);
  // Averaging with the earlier speed evens out jerky events. When no time has passed since the
  // last one, the speed is kept rather than divided by zero.
  if (passed > 0) speed_ = lerp(speed_, by * (1 / passed), 0.5f);
  last_ = e.at;
  lastTime_ = clock().unscaledNow;
}
void ScrollView::dragEnded(const TouchEvent&) {
  held_ = false;
  if (clock().unscaledNow - lastTime_ > 0.08) speed_ = {};  // the finger had come to rest
}
void ScrollView::disabled() {
  // Left set, held_ would stop frame() from moving anything and settle() from clamping.
  held_ = false;
  speed_ = {};
  glide_.kill();
}
void ScrollView::frame() {
  if (held_ || glide_.isPlaying()) return;
  if (Vec2 wheel = input().wheel(); wheel != Vec2{} && interactable) {
    auto under = touchedAt(input().pointer());
    // Only the nearest scroll view around what is under the pointer takes the wheel, so nested
    // ones do not move together.
    if (!under.empty() && under.front()->getInParents<ScrollView>() == this) {
      if (direction == Direction::horizontal && wheel.x == 0) wheel.x = wheel.y;
      // A wheel step of 100 adds 320 pixels a second, which friction uses up after about 100
      // pixels.
      speed_ += along(wheel) * friction;  // it comes to rest after just that distance
      isFlung_ = false;
    }
  }
  Vec2 rest = clampTo(position, reach_);
  if (speed_ == Vec2{} && rest == position) return;
  float passed = clock().unscaledDelta;
  // The exponentials make the motion nearly independent of the frame rate. Past an end the
  // overshoot shrinks as well: at 60 frames a second, 100 pixels become about 79 in one frame.
  // Below half a pixel it snaps to the end; otherwise it would creep on and the view would be slow
  // to come to rest.
  auto step = [passed](float at, float& speed, float end) {
    at += speed * passed;
    speed *= std::exp(-friction * passed);
    float limit = clampTo(at, end);
    if (at == limit) return at;
    speed *= std::exp(-pullBack * passed);
    at = limit + (at - limit) * std::exp(-pullBack * passed);
    return std::abs(at - limit) < 0.5f ? limit : at;
  };
  Vec2 to{step(position.x, speed_.x, reach_.x), step(position.y, speed_.y, reach_.y)};
  if (speed_.length() < glideStops) speed_ = {};
  move(to);
}

// ---- TileList.
void TileList::setCount(std::size_t entries, std::function<void(Node&, std::size_t)> show) {
  count_ = entries;
  show_ = std::move(show);
  update(true);
}
void TileList::refresh() { update(true); }
void TileList::lateFrame() { update(false); }

Ref<Node> TileList::makeRow() {
  // Rows are reused for other entries, so a tap looks up the row's present place instead of a
  // stored number: the third row with first_ at 10 reports 12.
  Ref<Node> row = itemTemplate.make(*itemList);
  if (auto* button = row->get<Button>())
    button->clicked.add(this, [this, row] {
      if (auto it = std::find(rows_.begin(), rows_.end(), row); it != rows_.end())
        tapped.dispatch(first_ + std::size_t(it - rows_.begin()));
    });
  return row;
}
void TileList::update(bool anew) {
  if (!itemList || !itemTemplate || !show_) return;
  auto& arrangement = itemList->need<Arrangement>();
  auto& scroll = need<ScrollView>();
  std::erase_if(rows_, [](auto& row) { return !row || row->isDying(); });
  if (rows_.empty() && count_ > 0) rows_.push_back(makeRow());  // tells how large they are
  arrangement.total = count_;
  if (anew) {
    // first_ may lie beyond a list that has become shorter; an empty one gives 0 instead of
    // wrapping below it.
    arrangement.skipped = std::min(first_, count_ ? count_ - 1 : 0);
    layoutNow(node());
  }
  // The entries in view, and one line before and behind.
  Vec2 size = node().box()->size, room = itemList->box()->size;
  std::size_t first = 0, end = 0;
  if (count_ > 0) {
    Rect zero = arrangement.entry(0, room), next = arrangement.entry(1, room);
    // Counts the entries on one line of a grid: with three columns, entry 3 is the first with
    // another y, so wide ends at 3. Without a Grid, entries side by side are a list that scrolls
    // across, and wide stays 1.
    std::size_t wide = 1;
    while (wide < count_ && next.y == zero.y && next.x > zero.x && itemList->get<Grid>())
      next = arrangement.entry(++wide, room);
    bool across = next.y == zero.y;
    float step = std::max(1.f, across ? next.x - zero.x : next.y - zero.y);
    float at = (across ? scroll.position.x - zero.x : scroll.position.y - zero.y) / step;
    float lines = (across ? size.x : size.y) / step;
    // Always the same number of lines, so that rows move on and none has to be made.
    std::size_t all = (count_ + wide - 1) / wide, many = std::min(all, std::size_t(std::ceil(lines)) + 3);
    std::size_t line = std::min(std::size_t(std::max(0.f, std::floor(at) - 1)), all - many);
    first = line * wide;
    end = std::min(count_, (line + many) * wide);
  }
  if (!anew && first == first_ && end - first == rows_.size()) return;

  // Rows that stay in view keep their entries; the others are filled anew.
  std::size_t before = first_, had = anew ? 0 : rows_.size();
  std::vector<Ref<Node>> rows(end - first), spare;
  for (std::size_t i = 0; i < rows_.size(); i++) {
    std::size_t entry = before + i;
    if (i < had && entry >= first && entry < end) rows[entry - first] = rows_[i];
    else spare.push_back(rows_[i]);
  }
  first_ = first;
  arrangement.skipped = first;
  std::vector<std::size_t> fresh;
  for (std::size_t i = 0; i < rows.size(); i++) {
    if (rows[i]) continue;
    if (spare.empty()) rows[i] = makeRow();
    else {
      auto take = anew ? spare.begin() : spare.end() - 1;  // shown anew, each row keeps its place
      rows[i] = *take;
      spare.erase(take);
    }
    fresh.push_back(i);
  }
  for (auto& row : spare) row->destroy();
  // Stored before show_ runs, and the loops below use the local copy, because show_ may itself
  // call setCount() or refresh().
  rows_ = rows;
  for (std::size_t i = 0; i < rows.size(); i++)
    if (rows[i]->siblingIndex() != i) rows[i]->setSiblingIndex(i);
  for (std::size_t i : fresh)
    if (rows[i]) contained(rows[i]->name, [&] { show_(*rows[i], first + i); });
}
// Also visits the spare lines just outside the view. It works on copies, so visit may change the
// list.
void TileList::eachVisible(const std::function<void(Node&, std::size_t)>& visit) {
  auto rows = rows_;
  std::size_t first = first_;
  for (std::size_t i = 0; i < rows.size(); i++)
    if (rows[i]) visit(*rows[i], first + i);
}
void TileList::scrollToStart() { need<ScrollView>().scrollTo({}); }
void TileList::scrollToEntry(std::size_t entry, float seconds) {
  if (!itemList || entry >= count_) return;
  layoutNow(node());
  Rect r = itemList->need<Arrangement>().entry(entry, itemList->box()->size);
  need<ScrollView>().scrollTo({r.x, r.y}, seconds);
  // After a jump the rows are there when this returns; during a glide lateFrame() brings them.
  if (seconds <= 0) update(false);
}

}  // namespace engine
