/*
 * Gathers the quads of a frame and prepares them for Graphics. begin opens the frame with one
 * stretch over the whole screen; painting adds quads, and a new stretch starts whenever the clip
 * or the kind of target changes. At the end finish completes the data, changes compares it with
 * the remembered frame, and flush hands it to the driver. The current stretch is the last one in
 * now_.stretches, which is never empty after begin.
 */
#include "engine/drawing/batch.h"
#include "engine/drawing/graphics.h"
#include <algorithm>
#include <array>

namespace engine {

Painter::Batch::Batch() = default;
Painter::Batch::~Batch() = default;
Painter::Batch& screenBatch() {
  static auto* batch = new Painter::Batch;  // graphics drivers do not like to be called at the very end
  return *batch;
}

void Painter::Batch::begin(float screenWidth, float pixels) {
  // The swap waits until here so that a remembered frame can still be compared and flushed.
  // Without remember, before_ stays and now_ is overwritten.
  if (std::exchange(isRemembered_, false)) std::swap(now_, before_);
  isCut_ = false;
  now_.width = screenWidth;
  now_.pixels = pixels;
  now_.quads = 0;
  now_.stretches.assign(1, {0, now_.screen()});
  now_.cover = {};
  shelf_ = {};
  kept.beginFrame();
}
void Painter::Batch::beginStretch(const Rect& clip, Stretch::Kind kind) {
  // An empty stretch gives way to the next one, but for those aside: they have that picture cleared, whether anything is
  // painted there or not.
  Stretch& last = now_.stretches.back();
  if (last.first < now_.quads || last.kind == Stretch::Aside) now_.stretches.push_back({now_.quads, clip, kind});
  else last = {now_.quads, clip, kind};
}
void Painter::Batch::setClip(const Rect& to) {
  if (to != clip()) beginStretch(to, now_.stretches.back().kind);
}

void Painter::Batch::dropHidden() {
  std::array<Vertex, 4> v;
  // A copy, since moving the kept quads below may overwrite the original.
  std::copy_n(now_.quad(now_.quads - 1), 4, v.begin());
  Stretch last = now_.stretches.back();
  // Only an upright quad with full alpha above and below, painted straight to the screen, can hide
  // what lies under it.
  if (last.kind != Stretch::Plain || v[0].look.a != 255 || v[2].look.a != 255 || !isUpright(v.data())) return;
  Rect place = placeOf(v.data(), last.clip);
  if (place != now_.screen()) {
    constexpr float muchAs = 0.8f;  // the upper one hides more
    const Rect& other = now_.cover.place;
    // Replaces the remembered cover even if somewhat smaller: against an area of 1000, anything
    // over 800 wins.
    if (isSoftware && place.w * place.h > other.w * other.h * muchAs) now_.cover = {place, now_.quads - 1};
    return;
  }
  // The whole screen is covered, so everything but the kept stretches goes. These move to the
  // front: if quads 10 and 11 are kept, they become 0 and 1, and the solid quad becomes 2.
  now_.cover = {};
  std::size_t quads = 0, stretches = 0;  // pictures that stay are needed later, too
  for (std::size_t i = 0; i < now_.stretches.size(); i++) {
    Stretch kept = now_.stretches[i];
    if (kept.kind != Stretch::Kept) continue;
    std::size_t many = now_.endOf(i) - kept.first;
    std::copy_n(now_.quad(kept.first), many * 4, now_.quad(quads));
    // Takes the old count as the new start and raises the count by the quads just moved.
    kept.first = std::exchange(quads, quads + many);
    now_.stretches[stretches++] = kept;
  }
  now_.stretches.resize(stretches);
  now_.stretches.push_back({quads, last.clip});
  now_.quads = quads;
  std::copy(v.begin(), v.end(), add());
}

std::optional<Rect> Painter::Batch::paintAside(Vec2 size) {
  // Starts a new row below the highest group of this one: at a screen width of 1000 and with 900
  // used, a group 200 wide goes to x = 0 of the next row.
  if (shelf_.x + size.x > now_.width) shelf_ = {0, shelf_.y + shelf_.h, 0, 0};
  if (shelf_.x + size.x > now_.width || shelf_.y + size.y > Screen::height) return {};
  Rect place{shelf_.x, shelf_.y, size.x, size.y};
  shelf_.x += size.x;
  shelf_.h = std::max(shelf_.h, size.y);
  beginStretch(place, Stretch::Aside);
  return place;
}
void Painter::Batch::merge(const Rect& place, Vec2 to, float alpha, const Rect& clip) {
  beginStretch(clip, Stretch::Merged);
  Vertex* corner = add();
  Look look({.color = {1, 1, 1, alpha}});
  for (Vec2 at : {Vec2{0, 0}, Vec2{place.w, 0}, Vec2{place.w, place.h}, Vec2{0, place.h}}) {
    // Upside down, because GL has the first row of a painted picture at the bottom: the upper edge
    // of the screen is at 1. Half way across becomes 32768.
    float across = (place.x + at.x) / now_.width, up = 1 - (place.y + at.y) / Screen::height;
    *corner++ = {to.x + at.x, to.y + at.y, std::uint16_t(across * 65535 + 0.5f), std::uint16_t(up * 65535 + 0.5f), look};
  }
  // The merged stretch holds just this quad, as its texture is the picture aside; what follows
  // belongs to the screen again.
  beginStretch(clip, Stretch::Plain);
}
const KeptPictures::Picture* Painter::Batch::keep(std::uint64_t key, const Rect& box,
                                                  const std::function<void(const Mat& matrix)>& paint) {
  const KeptPictures::Picture* made = kept.add(key, box);
  if (!made) return nullptr;
  // A copy, as beginStretch may replace the last stretch or move the whole list.
  Stretch before = now_.stretches.back();
  // One pixel for each unit while the picture is painted, whatever the window has; the old value
  // returns below.
  float pixels = std::exchange(now_.pixels, 1.f);
  // What is painted lies upside down: upright in the texture.
  const Patch& patch = made->patch;
  // Measured from the other end: in a texture 2048 high, a patch at 100 with height 50 is painted
  // from 1898 to 1948.
  float left = patch.x, bottom = float(textureSide - patch.y);
  beginStretch({left, bottom - patch.height, float(patch.width), float(patch.height)}, Stretch::Kept);
  now_.stretches.back().page = std::uint8_t(KeptPictures::pageOf(patch));
  paint(Mat::translate(left + made->point.x, bottom - made->point.y) * Mat::scale(1, -1));
  now_.pixels = pixels;
  beginStretch(before.clip, before.kind);
  return made;
}

// Quads within the screen are painted faster (Shaders::bare).
static void cutToScreen(Frame& frame) {
  // Shortens one side of a quad to 0..limit and its texels by the same share: from -50 to 150 with
  // texels 0 to 200 and a limit of 100, it becomes 0 to 100 with texels 50 to 150. Mirrored sides
  // work too, as length is then negative like the distance from the start.
  auto cut = [](float& a, float& b, std::uint16_t& from, std::uint16_t& to, float limit) {
    float length = b - a, texels = float(to) - float(from), whole = float(from);
    if (length == 0 || (std::min(a, b) >= 0 && std::max(a, b) <= limit)) return;
    float first = a, start = std::clamp(a, 0.f, limit), end = std::clamp(b, 0.f, limit);
    auto texelAt = [&](float place) {  // one that lies outside as a whole keeps none
      return std::uint16_t(whole + texels * std::clamp((place - first) / length, 0.f, 1.f) + 0.5f);
    };
    from = texelAt(start);
    to = texelAt(end);
    a = start, b = end;
  };
  for (std::size_t i = 0; i < frame.stretches.size(); i++) {
    // Kept stretches, for one, have coordinates in their texture, for which the edges of the
    // screen mean nothing.
    if (frame.stretches[i].kind != Stretch::Plain) continue;
    for (std::size_t quad = frame.stretches[i].first; quad < frame.endOf(i); quad++) {
      Vertex* v = frame.quad(quad);
      if (!isEven(v) || !isUpright(v)) continue;
      cut(v[0].x, v[1].x, v[0].u, v[1].u, frame.width);
      cut(v[0].y, v[3].y, v[0].v, v[3].v, Screen::height);
      // Only corners 0, 1 and 3 were cut, each along one side; the other values follow from them
      // because the quad is upright.
      v[3].x = v[0].x, v[3].u = v[0].u, v[2].x = v[1].x, v[2].u = v[1].u;
      v[1].y = v[0].y, v[1].v = v[0].v, v[2].y = v[3].y, v[2].v = v[3].v;
    }
  }
}
void Painter::Batch::finish() {
  now_.generation = pictures.generation() + kept.generation();
  // Cuts once a frame, however often finish is called; begin allows it again.
  if (isSoftware && !std::exchange(isCut_, true)) cutToScreen(now_);
}

const Changes& Painter::Batch::changes() {
  finish();
  changes_ = changesBetween(before_, now_, isSoftware ? 0.7f : 0);  // a graphics card paints all anew anyway
  if (graphics_) graphics_->endBase(changes_.still);
  return changes_;
}
void Painter::Batch::remember() {
  finish();
  isRemembered_ = true;
}
void Painter::Batch::flush(const Viewport& to, const Changes* changes) {
  finish();
  // isSoftware is read only here, so changing it later does not reach the Graphics already made.
  if (!graphics_) graphics_ = std::make_unique<Graphics>(isSoftware);
  // Before paint, whose quads refer to these pictures.
  graphics_->bring(now_, pictures, kept);
  graphics_->paint(now_, to, changes);
  kept.painted();
}

void Painter::Batch::dropPictures() {
  pictures.drop();
  kept.clearUnseen();
}
void Painter::Batch::forgetGraphics() {
  // Unlike dropPictures this also clears every kept picture, as their pixels go with the context;
  // the next flush makes a new Graphics.
  graphics_.reset();
  kept.clear();
  pictures.drop();
}

}  // namespace engine
