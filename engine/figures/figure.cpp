/*
 * Plays a figure's animations on one track and paints the pose they lead to. data() and look()
 * turn the names in the fields into pointers whenever a field has changed. advance() moves entry_,
 * copies its time to poseTime_ and tells listeners; draw() and bonePlace() read only pose_ and
 * poseTime_, which outlive the entry, so a cleared figure keeps its pose. turn_ goes up whenever
 * an entry begins or is cleared, and advance() compares it after each call to listeners. On a
 * software renderer draw() may show one kept picture in place of the parts.
 */
#include "engine/figures/figure.h"
#include "engine/drawing/batch.h"
#include "engine/figures/figure_data.h"
#include "engine/globals/time.h"
#include "engine/tree/box.h"
#include <algorithm>

namespace engine {

REGISTER(Figure)

static constexpr float scaleOnField = 0.78f;
// Poses are rounded to steps of 1/60 second, so that different moments can share a picture.
static constexpr float posesASecond = 60;  // where they are kept as pictures: half of them when there is little room

// ---- What is shown.
const FigureData* Figure::data() const {
  // The name is noted before the search, so an unknown figure is not sought at each call; the old
  // data then stays in use.
  if (shownFigure_ != figure) {
    shownFigure_ = figure;
    const FigureData* found = figure.empty() ? nullptr : FigureData::load(figure);
    if (found || figure.empty()) {
      data_ = found;
      // look_ points into the old figure's skins and pose_ counts its animations, so both must go
      // with it. isNew_ lets the next advance() begin the new figure's animation.
      look_ = nullptr;
      pose_ = -1;
      poseTime_ = 0;
      isNew_ = true;
    }
  }
  return data_;
}
const FigureSkin* Figure::look() const {
  if (!data()) return nullptr;
  if (!look_ || shownSkin_ != skin) {
    shownSkin_ = skin;
    int at = data_->skin(skin);
    if (at >= 0) look_ = &data_->skins[std::size_t(at)];
    else logOnce(LogLevel::Warning, "figure " + data_->id + " has no skin \"" + skin + "\"");
    // An unknown skin leaves the last one on; only a figure without one yet takes its first. There
    // is always a first, because the reader refuses figures without skins.
    if (!look_) look_ = &data_->skins.front();
  }
  return look_;
}
void Figure::setFigure(std::string_view id) {
  // Loading comes first, so that an unknown name leaves figure and animation as they are.
  if (id == figure || (!id.empty() && !FigureData::load(id))) return;
  figure = id;
  data();
  clear();
  if (isEnabled()) startOver();
}
bool Figure::setSkin(std::string_view name) {
  if (!data()) return false;
  if (data_->skin(name) < 0) {
    logOnce(LogLevel::Warning, "figure " + data_->id + " has no skin \"" + std::string(name) + "\"");
    return false;
  }
  skin = name;
  return true;
}

// ---- Playing.
void Figure::created() { data(); }
void Figure::enabled() {
  Animated::enabled();
  // What was begun before the node was switched on goes on.
  if (!playing_) startOver();
}
void Figure::disabled() {
  Animated::disabled();
  clear();
}
void Figure::startOver() {
  // Reset before the tests below, or a figure without animations would be started over at each
  // advance().
  isNew_ = false;
  if (!data() || data_->animations.empty()) return;
  // At rest, unless begin() finds an animation.
  pose_ = -1;
  // A figure without "idle" begins with its first animation.
  if (!animation.empty())
    begin(hasAnimation(animation) ? std::string_view(animation) : data_->animations.front().name, loop);
}
void Figure::begin(std::string_view name, bool loops) {
  // Built completely before entry_ is overwritten.
  Entry fresh;
  fresh.name = name;  // may be the name of the old entry
  fresh.loops = loops;
  isNew_ = false;
  animation_ = data_->animation(name);
  // An unknown name leaves pose_ alone, so the last pose stays in sight while the empty entry
  // waits to complete.
  if (animation_ >= 0) {
    fresh.length = data_->animations[std::size_t(animation_)].length;
    pose_ = animation_;
    poseTime_ = 0;
  } else logOnce(LogLevel::Error, "figure " + data_->id + " has no animation \"" + fresh.name + "\"");
  entry_ = std::move(fresh);
  playing_ = true;
  beganIn_ = clock().frame;
  ++turn_;
  // Comes last, when all fields are set, because a listener may begin another animation from here.
  // It gets a copy, which such a call cannot change.
  if (onStart.hasListeners()) onStart.dispatch(*this, Entry(entry_));
}
void Figure::play(std::string_view name, bool loops) {
  if (!isPlaying(name)) restart(name, loops);
}
void Figure::restart(std::string_view name, bool loops) {
  if (!data()) return;
  // Whatever was queued is dropped, also when the new name is unknown.
  next_.clear();
  begin(name, loops);
}
void Figure::queue(std::string_view name, bool loops) {
  if (!data()) return;
  // A finished animation completes no more, so nothing would ever fetch the next one: it begins at
  // once. Behind a looping one it waits for the next loop end.
  if (!playing_ || (entry_.hasCompleted && !entry_.loops)) begin(name, loops);
  else next_.emplace_back(name, loops);
}
void Figure::clear() {
  playing_ = false;
  ++turn_;
  next_.clear();
}

void Figure::advance(float seconds) {
  if (data(), isNew_) startOver();
  // A speed of 0 or less stands still; it does not play backwards.
  float left = seconds * speed;
  if (left <= 0) return;
  static const std::vector<TrackEvent> none;
  // Each round ends at one event or completion and next() takes the time used from `left`, so a
  // long frame is told moment by moment.
  while (playing_ && !isDying()) {
    if (animation_ < 0 && beganIn_ == clock().frame) return;  // what does not exist completes on the next frame
    auto& events = animation_ < 0 ? none : data_->animations[std::size_t(animation_)].events;
    auto moment = entry_.next(left, events);
    // Before the listeners are called, so that bonePlace() gives them the pose of this very
    // moment.
    if (animation_ >= 0) poseTime_ = entry_.time;
    if (moment == Track::Nothing) return;

    // Noted before the listeners run: any play, queue or clear that changes the entry shows as a
    // difference below.
    std::uint32_t turn = turn_;
    Entry told = entry_;  // listeners may replace it
    if (moment == Track::Event) onEvent.dispatch(*this, told, events[told.lastEvent()].name);
    else {
      onComplete.dispatch(*this, told);
      // Only when no listener has chosen something else in the meantime.
      if (turn == turn_ && !isDying() && !next_.empty()) {  // the next one goes on with the rest of the frame
        auto [name, loops] = std::move(next_.front());
        // Taken out before begin(), whose listeners may change the queue.
        next_.erase(next_.begin());
        begin(name, loops);
        // begin() has raised turn_ by one, from 5 to 6 for instance, and this follows. If a
        // listener of onStart began yet another, turn_ is 7 and the loop ends.
        ++turn;
      }
    }
    if (turn != turn_) return;
  }
}

// ---- Questions.
float Figure::length(std::string_view name) const {
  int at = data() ? data_->animation(name) : -1;
  return at < 0 ? 0 : data_->animations[std::size_t(at)].length;
}
bool Figure::hasAnimation(std::string_view name) const { return data() && data_->animation(name) >= 0; }
bool Figure::hasEvent(std::string_view name, std::string_view event) const {
  int at = data() ? data_->animation(name) : -1;
  if (at < 0) return false;
  auto& events = data_->animations[std::size_t(at)].events;
  // An empty `event` asks whether there is any event at all.
  return std::any_of(events.begin(), events.end(), [&](auto& e) { return event.empty() || e.name == event; });
}
std::vector<std::string> Figure::animations() const {
  std::vector<std::string> names;
  if (data())
    for (auto& a : data_->animations) names.push_back(a.name);
  return names;
}
std::vector<std::string> Figure::skins() const {
  std::vector<std::string> names;
  if (data())
    for (auto& s : data_->skins) names.push_back(s.name);
  return names;
}

// ---- Drawing.
Mat Figure::place() const {
  // With a box the figure stands on the middle of its lower edge, otherwise on the node's own
  // point.
  const Box* box = node().box();
  Vec2 point = box ? Vec2{box->size.x / 2, box->size.y} : Vec2{};
  float size = scale > 0 ? scale : box ? 1 : scaleOnField;
  // The move is applied after the scale, so x and y are not scaled. A negative scale mirrors
  // around the point where the figure stands.
  return Mat::translate(point.x + x, point.y + y) * Mat::scale(flip ? -size : size, flipY ? -size : size);
}
// `at` is in the bone's own coordinates; the pose takes it to the figure's, place() to the node's.
// Empty when there is no figure or no such bone.
std::optional<Vec2> Figure::bonePlace(std::string_view bone, Vec2 at) const {
  const FigureSkin* skin = look();
  if (!skin) return {};
  for (std::size_t i = 0; i < skin->bones.size(); i++)
    if (skin->bones[i].name == bone) return place() * (data_->pose(*skin, pose_, poseTime_).bones[i] * at);
  return {};
}
// Covers the animation as a whole, not just the present pose, so it does not change from frame to
// frame.
std::optional<Rect> Figure::bounds() const {
  const FigureSkin* skin = look();
  if (!skin) return {};
  return place().bounds(data_->bounds(*skin, pose_));
}

namespace {
struct InkStyle {
  std::uint32_t colour;
  float wider, alpha;  // beyond the outline that the art has; of the whole figure
};
// Indexed by Ink: the order must be the same, with one entry for each value.
constexpr InkStyle inkStyles[] = {
    {0x2b1738, 0, 1}, {0xc47a10, 0, 1}, {0xff3b4f, 1.8f, 1}, {0x3fc4f5, 1.3f, 1}, {0x6f5ad8, 0, 0.6f}};

Rect widened(const Rect& r, float by) { return {r.x - by, r.y - by, r.w + 2 * by, r.h + 2 * by}; }

// Only references, for use within one draw(). The pose is the one that FigureData::pose()
// overwrites, so no other pose may be worked out until this one is painted.
struct Posed {  // a skin in one pose, and its shadow on the ground
  const FigureSkin& skin;
  const FigurePose& pose;
  const InkStyle& ink;
  float shade;  // a thin one around the whole sets it apart from those behind it
  Rect shadow;

  void paintShadow(Painter& painter, float covers) const {
    if (shadow.w > 0) painter.ellipse(shadow, {.color = Color::hex(0x1c1030, 0.32f * covers)});
  }
  void paint(Painter& painter, const Paint& inks, const Paint& paints) const {
    // Each part sets the matrix anew from this one. It is not put back at the end; the callers do
    // that.
    Mat base = painter.matrix;
    if (shade > 0)
      for (auto& part : skin.parts) {
        if (part.under || !part.inkSprite || !pose.shows(part)) continue;
        painter.matrix = base * pose.bones[std::size_t(part.bone)];
        painter.sprite(part.inkSprite, widened(part.ink, shade), {.color = Color::hex(0x2b1738, 0.2f)});
      }
    // First the parts that lie under the figure, then the outlines of the others, then their
    // paint. Outlines of neighbours thus never cover paint, and the parts look like one body.
    enum { Glows, Inks, Paints, Passes };
    for (int pass = Glows; pass < Passes; pass++)
      for (auto& part : skin.parts) {
        const Sprite& sprite = pass == Inks ? part.inkSprite : part.paintSprite;
        if (part.under != (pass == Glows) || !sprite || !pose.shows(part)) continue;
        painter.matrix = base * pose.bones[std::size_t(part.bone)];
        if (pass == Inks) painter.sprite(sprite, widened(part.ink, ink.wider), inks);
        else painter.sprite(sprite, part.paint, paints);
      }
  }
  // Begins with the shadow and grows by each visible part, including the widest border that
  // paint() may add.
  Rect reach() const {
    float left = shadow.x, right = shadow.x + shadow.w, top = shadow.y, bottom = shadow.y + shadow.h;
    for (auto& part : skin.parts) {
      if (!pose.shows(part)) continue;
      for (const Rect& r : {part.ink, part.paint}) {
        if (r.w <= 0) continue;
        Rect box = pose.bones[std::size_t(part.bone)].bounds(widened(r, std::max(ink.wider, shade)));
        left = std::min(left, box.x), right = std::max(right, box.x + box.w);
        top = std::min(top, box.y), bottom = std::max(bottom, box.y + box.h);
      }
    }
    return {left, top, right - left, bottom - top};
  }
};

// The picture of that key, painted when there is none yet. Nothing when there is no room left in this frame.
const KeptPictures::Picture* keptPicture(Painter& painter, std::uint64_t key, const Posed& figure, float wide, float high) {
  auto& batch = painter.batch();
  if (auto* kept = batch.kept.find(key)) return kept;
  Rect all = figure.reach();
  // Neither mirrored nor `grown`: draw() adds both when it places the picture, so they need no
  // picture of their own.
  return batch.keep(key, {all.x * wide, all.y * high, all.w * wide, all.h * high}, [&](const Mat& inside) {
    // The picture is kept at full strength and without tint or grey. Those come with the quad, so
    // a fading figure goes on using it.
    float outer = std::exchange(painter.alpha, 1.f);
    painter.matrix = inside * Mat::scale(wide, high);
    figure.paintShadow(painter, 1);
    figure.paint(painter, {.color = Color::hex(figure.ink.colour)}, {});
    painter.alpha = outer;
  });
}

void findSprites(const FigureSkin& skin) {
  // Once for each skin, however many figures wear it.
  if (std::exchange(skin.hasSprites, true)) return;
  for (auto& part : skin.parts) {
    std::string name = skin.atlas + "/" + part.name;
    if (part.ink.w > 0) part.inkSprite = Sprite::find(name + ".ink");
    if (part.paint.w > 0) part.paintSprite = Sprite::find(name + ".paint");
  }
}
}  // namespace

void Figure::draw(Painter& painter) {
  const FigureSkin* skin = look();
  // The bounds exist because there is a skin. Asking for them here also stores them, which the
  // group further down relies on.
  if (!skin || !painter.batch().isVisible(painter.matrix, *bounds())) return;
  findSprites(*skin);
  // Where the processor paints, a pose that was painted before is one quad.
  auto& batch = painter.batch();
  // `there` leaves out `grown`. The size of a kept picture comes from it, so small changes of
  // `grown` need no new one.
  Mat before = painter.matrix, there = before * place(), here = there * Mat::scale(grown, grown);
  // On the field, where many fight, one pixel of a large window shows half a pixel or less of theirs.
  float sharp = node().box() ? batch.pixels() : std::min(batch.pixels(), 1.f);
  float wide = std::abs(there.a) * sharp, high = there.d * sharp;
  // False at the first drawing too, since shownWide_ begins at 0.
  bool isCalm = std::exchange(shownWide_, wide) == wide;  // while it grows, nothing would be seen twice
  // Turned, slanted or upside down figures are painted part by part.
  bool isUpright = here.b == 0 && here.c == 0 && wide > 0 && high > 0;
  bool keeps = batch.isSoftware && isCalm && isUpright && white == 0;
  // 0.05 seconds are step 3. Without room the lowest bit is cleared, which makes it 2, so two
  // neighbouring steps share a picture.
  int step = int(poseTime_ * posesASecond + 0.5f);
  if (!batch.kept.hasRoom()) step &= ~1;
  // What rests stands on whole pixels, so that its picture is sharp; what moves glides between them. A flash, which is
  // painted part by part, must not shift the figure: the same place and the same pose.
  if (batch.isSoftware && isUpright) {
    // The place is stored before rounding, or a slow glide would be compared with a rounded value.
    // With two pixels to a unit, 10.3 becomes 10.5.
    Vec2 last = std::exchange(shownAt_, {here.tx, here.ty});
    float k = batch.pixels();
    if (last.x == here.tx) here.tx = std::round(here.tx * k) / k;
    if (last.y == here.ty) here.ty = std::round(here.ty * k) / k;
  }
  // Takes the rounded time where pictures are kept, so that the pose fits the step in the key.
  const FigurePose& pose = data_->pose(*skin, pose_, batch.isSoftware ? float(step) / posesASecond : poseTime_);
  const InkStyle& style = inkStyles[std::size_t(ink)];
  float alpha = pose.alpha * tint.a * style.alpha;
  if (alpha <= 0) return;
  // A shadow of 50 at scale 1 gives an ellipse 100 wide and 24 high.
  Rect shadow{-data_->shadow * data_->scale, 0, 2 * data_->shadow * data_->scale, 0.48f * data_->shadow * data_->scale};
  shadow.x += (data_->facesLeft ? -pose.shadowX : pose.shadowX) * data_->scale;
  shadow.y = data_->scale - shadow.h / 2;
  Posed posed{*skin, pose, style, node().box() ? 0.f : 4.f, shadow};

  if (keeps) {
    // Whatever changes the painted pixels must be in the key: skin, animation, step, ink and size
    // in 1/256 of a pixel. Mirroring, tint, grey and alpha are left out because they are applied
    // to the quad.
    std::uint64_t key = reinterpret_cast<std::uintptr_t>(skin);
    for (int part : {pose_, step, int(ink), int(wide * 256 + 0.5f), int(high * 256 + 0.5f)}) {
      key = (key ^ std::uint64_t(part)) * 0x9E3779B97F4A7C15u;
      key ^= key >> 29;
    }
    if (auto* kept = keptPicture(painter, key, posed, wide, high)) {
      // The picture is measured in pixels, so `sharp` is divided out again: with 2 pixels to a
      // unit and `grown` at 1.1 the factor is 0.55.
      float k = grown / sharp;
      painter.matrix = {here.a < 0 ? -k : k, 0, 0, k, here.tx, here.ty};
      Rect to{-kept->point.x, -kept->point.y, float(kept->patch.width), float(kept->patch.height)};
      Look look({.color = tint.withAlpha(1), .grey = grey}, alpha * painter.alpha);
      if (batch.isVisible(painter.matrix, to)) batch.quad(painter.matrix, to, kept->patch, look);
      painter.matrix = before;
      return;
    }
  }
  Color outline = Color::hex(style.colour);
  outline.r *= tint.r, outline.g *= tint.g, outline.b *= tint.b;
  painter.matrix = here;
  posed.paintShadow(painter, alpha);
  bool fades = alpha * painter.alpha < 1;
  // Painted as a group, so that overlapping parts do not shine through each other as the whole
  // fades. These bounds were stored by the test at the top; working them out only now would
  // overwrite the pose that `posed` refers to.
  if (fades) painter.pushGroup(data_->bounds(*skin, pose_), alpha);
  posed.paint(painter, {.color = outline, .grey = grey}, {.color = tint.withAlpha(1), .grey = grey, .white = white});
  if (fades) painter.popGroup();
  painter.matrix = before;
}

void Figure::check(const Report& report) const {
  if (figure.empty()) return;
  if (!FigureData::exists(figure)) return report("figure", "there is no figure \"" + figure + "\"");
  const FigureData* known = FigureData::load(figure);
  if (!known) return report("figure", "\"" + figure + "\" cannot be read");
  // "default" and "idle" are excused, because a figure without them falls back on its first skin
  // and first animation.
  if (skin != "default" && known->skin(skin) < 0) report("skin", figure + " has no skin \"" + skin + "\"");
  if (!animation.empty() && animation != "idle" && known->animation(animation) < 0)
    report("animation", figure + " has no animation \"" + animation + "\"");
}

}  // namespace engine
