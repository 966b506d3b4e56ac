/*
 * Draws images, bars and rays with the painter, and tells the layout what size a picture has by
 * nature. Picture::paint turns colour, alpha and effect into the paint that Image and NineSlice
 * use. Drawing only reads the state of a component; ProgressBar changes its value through a tween
 * and Spin its node in frame().
 */
#include "engine/globals/time.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pieces.h"
#include <algorithm>

namespace engine {

REGISTER(Image)
REGISTER(NineSlice)
REGISTER(ProgressBar)
REGISTER(Rays)
REGISTER(Spin)
REGISTER(Clip)
REGISTER(CanvasGroup)
REGISTER(HorizontalStack)
REGISTER(VerticalStack)
REGISTER(Grid)

Paint Picture::paint() const {
  Paint paint{colour};
  // Only a picture at full alpha is made paler below an unusable button; any other alpha is kept
  // as it was set.
  paint.color.a *= alpha == 1 && isDrawnOff() ? 0.75f : alpha;
  if (effect == ImageEffect::grey) paint.grey = 1;
  if (effect == ImageEffect::light) paint.white = 0.15f;
  if (effect == ImageEffect::dark) paint.color.r *= 0.7f, paint.color.g *= 0.7f, paint.color.b *= 0.7f;
  return paint;
}

// ---- Image. On a screen it fills its object; in the world its anchor lies on the object's point.
void Image::draw(Painter& painter) {
  Paint paint = this->paint();
  if (paint.color.a <= 0) return;
  Box* box = node().box();
  if (!sprite) {
    // Without a sprite the box becomes a plain rectangle, but only if its colour was changed from
    // the default.
    if (box && colour != Color{}) painter.plain({0, 0, box->size.x * fill, box->size.y}, paint);
    return;
  }
  Vec2 size = sprite.size();
  if (flip) {
    float middle = box ? box->size.x / 2 : 0;
    // Mirrors about the middle of the box: at a width of 100, x = 10 goes to 90. Without a box the
    // mirror stands at the object's point.
    painter.matrix = painter.matrix * Mat{-1, 0, 0, 1, 2 * middle, 0};
  }
  if (!box) {
    // The tiles share the size of one sprite instead of adding to it: two columns of a sprite 100
    // wide are 50 wide each.
    Vec2 point = anchor.value_or(sprite.anchor());
    for (float row = 0; row < tiles.y; row++)
      for (float column = 0; column < tiles.x; column++)
        painter.sprite(
            sprite,
            {size.x * column / tiles.x - point.x, size.y * row / tiles.y - point.y, size.x / tiles.x, size.y / tiles.y},
            paint);
    return;
  }
  Rect to = box->rect(), part{0, 0, 1, 1};
  if (fit != Fit::stretch && size.x > 0 && size.y > 0) {
    float wide = to.w / size.x, high = to.h / size.y;
    float k = fit == Fit::native ? 1 : fit == Fit::cover ? std::max(wide, high) : std::min(wide, high);
    if (fit == Fit::cover) {
      if (k <= 0) return;
      // Covering shows only the middle of the sprite. For a box of 200 by 100 and a sprite of 100
      // by 100, k is 2, so half of its height is shown, from 0.25 on.
      part.w = to.w / (size.x * k), part.h = to.h / (size.y * k);
      part.x = (1 - part.w) / 2, part.y = (1 - part.h) / 2;
    } else {
      to = {(to.w - size.x * k) / 2, (to.h - size.y * k) / 2, size.x * k, size.y * k};
    }
  }
  float share = std::clamp(fill, 0.f, 1.f);
  if (share <= 0) return;
  if (radial && share < 1) return painter.radial(sprite, to, share, paint);
  // Target and part are cut alike, so a partly filled image is uncovered rather than squeezed.
  if (share < 1) to.w *= share, part.w *= share;
  if (part == Rect{0, 0, 1, 1}) painter.sprite(sprite, to, paint);
  else painter.sprite(sprite, to, part, paint);
}
std::optional<Rect> Image::bounds() const {
  if (const Box* box = node().box()) return box->rect();
  if (!sprite) return {};
  Vec2 size = sprite.size(), point = anchor.value_or(sprite.anchor());
  // Mirrored about the point, a sprite 100 wide with its anchor at 30 reaches from -70 to 30
  // instead of from -30 to 70.
  return Rect{flip ? point.x - size.x : -point.x, -point.y, size.x, size.y};
}
std::optional<Vec2> Image::naturalSize(Vec2) {
  if (!sprite) return {};
  return sprite.size();
}

// ---- NineSlice.
void NineSlice::draw(Painter& painter) {
  if (piece.empty()) return;
  Rect to = node().box()->rect();
  // The width lets findPiece choose among pieces made for several widths.
  drawPiece(painter, findPiece(piece, {}, to.w), to, paint());
}
std::optional<Vec2> NineSlice::naturalSize(Vec2) {
  if (piece.empty()) return {};
  return findPiece(piece).plainSize();
}

// ---- ProgressBar: frame, ghost, fill and gloss; a fill is never narrower than high.
void ProgressBar::glideTo(float target, float seconds) {
  // An earlier glide would go on writing the same value. The new one starts from wherever that had
  // come.
  killTweens(*this);
  float from = value;
  tween(*this, {.seconds = seconds, .step = [this, from, target](float t) { value = lerp(from, target, t); }});
}
void ProgressBar::draw(Painter& painter) {
  Rect all = node().box()->rect();
  auto part = [&](float share) { return Rect{0, 0, std::max(all.h, all.w * std::clamp(share, 0.f, 1.f)), all.h}; };
  drawPiece(painter, findPiece("bar_frame"), all);
  if (ghost > 0) drawPiece(painter, findPiece("bar_ghost"), part(ghost));
  // An empty bar has to stop here, because part() would still give a piece as wide as the bar is
  // high.
  if (value <= 0) return;
  // One string is used again for each bar, so its memory is kept between frames.
  static std::string fillName;
  fillName = "bar_fill_";
  fillName += colour;
  drawPiece(painter, findPiece(fillName), part(value));
  drawPiece(painter, findPiece("bar_gloss"), part(value));
}

// ---- Rays: wide at the rim, and paler there.
void Rays::draw(Painter& painter) {
  Vec2 size = node().box()->size, middle = size * 0.5f;
  double steps = std::abs(speed) <= 6 ? 20 : 30;  // a second: the slower they turn, the more frames have nothing new
  // Time advances in steps: at 20 a second, 1.234 becomes 1.2. The small addition keeps a time
  // that falls just short of a step from dropping to the one before.
  double now = std::floor(clock().unscaledNow * steps + 0.01) / steps;
  // The rays end outside the box, whose corners are half the diagonal away. The remainder is taken
  // in double, so that a long running time does not make the turning coarse.
  float reach = size.length() * 0.75f, turn = float(std::fmod(now * double(speed), 360.0));
  float full = alpha, slice = 360.f / float(std::max(1, count));
  Color near = colour.withAlpha(colour.a * full), far = colour.withAlpha(colour.a * full * 0.35f);
  for (int i = 0; i < count; i++) {
    auto rim = [&](float share) { return middle + Mat::rotate(turn + (float(i) + share) * slice) * Vec2{reach, 0}; };
    // A ray covers half of its slice: with 12 of them a slice has 30 degrees, and the first
    // reaches from 3 to 18.
    Vec2 points[3] = {middle, rim(0.1f), rim(0.6f)};
    Color colors[3] = {near, far, far};
    painter.triangle(points, colors);
  }
}
// The remainder keeps the angle small however long it turns. Unscaled time means that it does not
// follow the scale of the game's time.
void Spin::frame() { node().rotation = std::fmod(node().rotation + speed * clock().unscaledDelta, 360.f); }

}  // namespace engine
