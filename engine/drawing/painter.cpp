/*
 * Turns drawing calls into textured quads in a batch. Usually a call leaves out what cannot be
 * seen, asks the pictures for a patch of fitting size, and writes corners that have gone through
 * matrix and whose look carries colour and alpha. matrix and alpha are shared by all calls;
 * pushGroup saves and changes them, popGroup puts them back, and clips have a stack of their own.
 * Each push needs its pop, or later calls paint with the wrong state.
 */
#include "engine/drawing/painter.h"
#include "engine/drawing/batch.h"
#include <algorithm>

namespace engine {

// Paints the part of the picture, given as a share of it, into the rectangle; only what is not empty costs anything.
static void paintPart(Painter::Batch& batch, const Mat& matrix, const Sprite::Cell& cell, const Rect& to, const Rect& part,
                      const Look& look, float enlarged) {
  Vec2 size = cell.size;
  // The part is cut down to the box that is not empty, in pixels of the picture. Of a picture 100
  // wide with its box from 20 to 80, the left half leaves 20 to 50; painted 100 wide, that starts
  // at 40 and takes 60.
  float left = std::max(part.x * size.x, cell.box.x), right = std::min((part.x + part.w) * size.x, cell.box.x + cell.box.w);
  float top = std::max(part.y * size.y, cell.box.y), bottom = std::min((part.y + part.h) * size.y, cell.box.y + cell.box.h);
  if (left >= right || top >= bottom) return;
  // Callers make sure that the part has a size, or this would divide by zero.
  float wide = to.w / (part.w * size.x), high = to.h / (part.h * size.y);
  Rect at{to.x + (left - part.x * size.x) * wide, to.y + (top - part.y * size.y) * high, (right - left) * wide,
          (bottom - top) * high};
  if (!batch.isVisible(matrix, at)) return;
  const Patch& patch = batch.pictures.patch(cell, enlarged);
  auto* corners = batch.quad(matrix, at, patch, look);
  // In 1/32 texels per pixel of the picture: a patch 30 wide for a box of 60 gives 16, so a point
  // 10 pixels into the box lies 5 texels into the patch.
  float across = float(patch.width) * 32 / cell.box.w, down = float(patch.height) * 32 / cell.box.h;
  auto u = [&](float x) { return std::uint16_t(float(patch.x) * 32 + (x - cell.box.x) * across + 0.5f); };
  auto v = [&](float y) { return std::uint16_t(float(patch.y) * 32 + (y - cell.box.y) * down + 0.5f); };
  std::uint8_t level = batch.levelOf(matrix, at, (right - left) * across / 32, (bottom - top) * down / 32);
  for (int i = 0; i < 4; i++) corners[i].level = level;
  corners[0].u = corners[3].u = u(left), corners[1].u = corners[2].u = u(right);
  corners[0].v = corners[1].v = v(top), corners[2].v = corners[3].v = v(bottom);
}

float Painter::enlarged() const { return batch_.enlarged(matrix) * grows; }

void Painter::sprite(const Sprite& sprite, const Rect& to, const Paint& paint) {
  const auto* cell = sprite.cell();
  if (!cell || cell->baked.boxWidth == 0) return;
  float wide = to.w / cell->size.x, high = to.h / cell->size.y;
  Rect at{to.x + cell->box.x * wide, to.y + cell->box.y * high, cell->box.w * wide, cell->box.h * high};
  if (!batch_.isVisible(matrix, at)) return;
  batch_.quad(matrix, at, batch_.pictures.patch(*cell, enlarged() * std::abs(wide)), Look(paint, alpha));
  // Only when the solid part fills the whole box can the quad just added hide all that lies below
  // it.
  if (cell->solid == cell->box) batch_.dropHidden();
}
void Painter::sprite(const Sprite& sprite, const Rect& to, const Rect& part, const Paint& paint) {
  if (sprite && part.w > 0 && part.h > 0)
    paintPart(batch_, matrix, *sprite.cell(), to, part, Look(paint, alpha),
              enlarged() * std::abs(to.w / (part.w * sprite.size().x)));
}
void Painter::spriteAt(const Sprite& picture, Vec2 point, const Paint& paint) {
  Vec2 size = picture.size(), corner = point - picture.anchor();
  sprite(picture, {corner.x, corner.y, size.x, size.y}, paint);
}

void Painter::nineSlice(const Sprite& sprite, const Rect& to, const float margin[4], const Paint& paint) {
  if (!sprite || to.w <= 0 || to.h <= 0) return;
  const auto& cell = *sprite.cell();
  Look look(paint, alpha);
  // Margins of 20 and 20 in a width of 30 shrink by 0.75 to 15 each; the middle is then 0 wide and
  // is skipped below.
  float fitX = std::min(1.f, to.w / std::max(margin[0] + margin[2], 1.f)),
        fitY = std::min(1.f, to.h / std::max(margin[1] + margin[3], 1.f));
  float fromX[] = {0, margin[0], cell.size.x - margin[2], cell.size.x},
        fromY[] = {0, margin[1], cell.size.y - margin[3], cell.size.y};
  float toX[] = {0, margin[0] * fitX, to.w - margin[2] * fitX, to.w},
        toY[] = {0, margin[1] * fitY, to.h - margin[3] * fitY, to.h};
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 3; column++) {
      Rect at{to.x + toX[column], to.y + toY[row], toX[column + 1] - toX[column], toY[row + 1] - toY[row]};
      float left = fromX[column], right = fromX[column + 1];
      if (column == 1 && right - left > at.w) {  // squeezed it would blur into its neighbours: a part of it will do
        float middle = (left + right) / 2;
        left = middle - at.w / 2, right = middle + at.w / 2;
      }
      Rect part{left / cell.size.x, fromY[row] / cell.size.y, (right - left) / cell.size.x,
                (fromY[row + 1] - fromY[row]) / cell.size.y};
      if (part.w <= 0 || part.h <= 0 || at.w <= 0.01f || at.h <= 0.01f) continue;
      paintPart(batch_, matrix, cell, at, part, look, enlarged());
      const Rect& solid = cell.solid;
      if (row == 1 && column == 1 && left >= solid.x && right <= solid.x + solid.w && fromY[1] >= solid.y &&
          fromY[2] <= solid.y + solid.h && batch_.isVisible(matrix, at))
        batch_.dropHidden();
    }
}

void Painter::radial(const Sprite& picture, const Rect& to, float fill, const Paint& paint) {
  if (fill >= 1) return sprite(picture, to, paint);
  const auto* cell = picture.cell();
  if (!cell || fill <= 0 || cell->baked.boxWidth == 0) return;
  // A fan around the middle: up, the corners that the hand has passed, and the hand.
  const Rect& box = cell->box;
  Vec2 middle{std::clamp(cell->size.x / 2, box.x, box.x + box.w), std::clamp(cell->size.y / 2, box.y, box.y + box.h)};
  // Where a ray from the middle meets the box; the angle is 0 upwards and grows clockwise. The
  // nearest of the sides ahead wins, and a side almost parallel to the ray is left out, as the
  // division would explode.
  auto edge = [&](float angle) {
    Vec2 way{std::sin(angle), -std::cos(angle)};
    float reach = 1e9f;
    if (way.x > 1e-6f) reach = std::min(reach, (box.x + box.w - middle.x) / way.x);
    if (way.x < -1e-6f) reach = std::min(reach, (box.x - middle.x) / way.x);
    if (way.y > 1e-6f) reach = std::min(reach, (box.y + box.h - middle.y) / way.y);
    if (way.y < -1e-6f) reach = std::min(reach, (box.y - middle.y) / way.y);
    return middle + way * reach;
  };
  constexpr float round = 2 * 3.14159265f;
  float end = fill * round;
  Vec2 points[7];
  int count = 0;
  points[count++] = edge(0);
  // Clockwise from the upper right, so that the points come in the order of their angles. In a
  // square at fill 0.5 the corners at 45 and 135 degrees are passed, which makes three triangles.
  for (Vec2 corner :
       {Vec2{box.x + box.w, box.y}, Vec2{box.x + box.w, box.y + box.h}, Vec2{box.x, box.y + box.h}, Vec2{box.x, box.y}}) {
    float angle = std::atan2(corner.x - middle.x, middle.y - corner.y);
    if ((angle < 0 ? angle + round : angle) < end) points[count++] = corner;
  }
  points[count++] = edge(end);
  Look look(paint, alpha);
  const Patch& patch = batch_.pictures.patch(*cell, enlarged() * std::abs(to.w / cell->size.x));
  float wide = to.w / cell->size.x, high = to.h / cell->size.y;
  std::uint8_t level = batch_.levelOf(matrix, {0, 0, box.w * wide, box.h * high}, patch.width, patch.height);
  for (int i = 1; i < count; i++) {
    auto* corner = batch_.add();
    // The last point comes twice: the quad's second triangle has no area then, and one triangle
    // remains.
    for (Vec2 p : {middle, points[i - 1], points[i], points[i]}) {
      Vec2 at = matrix * Vec2{to.x + p.x * wide, to.y + p.y * high};
      *corner++ = {at.x,
                   at.y,
                   std::uint16_t((float(patch.x) + (p.x - box.x) / box.w * float(patch.width)) * 32),
                   std::uint16_t((float(patch.y) + (p.y - box.y) / box.h * float(patch.height)) * 32),
                   look,
                   patch.layer,
                   level};
    }
  }
}

void Painter::plain(const Rect& to, const Paint& paint) {
  if (!batch_.isVisible(matrix, to)) return;
  constexpr float large = 100000;  // such veils have few colours, and fade
  Look look(paint, alpha);
  // The area is taken before matrix: 300 by 300 uses the white patch, 400 by 300 goes on below if
  // it has no effects.
  if (to.w * to.h < large || (look.grey | look.white) != 0 || paint.glow > 0)
    return void(batch_.quad(matrix, to, batch_.pictures.white(), look));
  // The opaque colour goes into the patch and the fade into the corners, so a veil that fades asks
  // for the same patch in each frame.
  const Patch& colour = batch_.pictures.plain(Look({.color = paint.color.withAlpha(1)}));
  batch_.quad(matrix, to, colour, Look({.color = Color().withAlpha(paint.color.a)}, alpha));
}
void Painter::ellipse(const Rect& to, const Paint& paint) {
  if (batch_.isVisible(matrix, to)) batch_.quad(matrix, to, batch_.pictures.disc(), Look(paint, alpha));
}
void Painter::triangle(const Vec2 points[3], const Color colors[3], float glow) {
  const Patch& white = batch_.pictures.white();
  auto* corner = batch_.add();
  // All corners take one texel, two in from the edge of the white patch, so filtering brings in no
  // neighbours; the colours alone vary.
  auto u = std::uint16_t((white.x + 2) * 32), v = std::uint16_t((white.y + 2) * 32);
  for (int i : {0, 1, 2, 2}) {
    Vec2 at = matrix * points[i];
    Look look({.color = colors[i], .glow = glow}, alpha);
    *corner++ = {at.x, at.y, u, v, look, white.layer};
  }
}

void Painter::pushClip(const Rect& to) {
  clips_.push_back(batch_.clip());
  // The clip stays upright and within the one before: under a turned matrix it is the rectangle
  // around the turned one.
  batch_.setClip(matrix.bounds(to).within(clips_.back()));
}
void Painter::popClip() {
  if (clips_.empty()) fail("popClip without pushClip");
  batch_.setClip(clips_.back());
  clips_.pop_back();
}

void Painter::pushGroup(const Rect& around, float groupAlpha) {
  Group group{matrix, alpha, groupAlpha, batch_.clip(), {}, {}, false};
  Rect box = matrix.bounds(around);
  const Rect& clip = group.clip;
  // Whole pixels, and an empty one all around.
  float left = std::floor(std::max(box.x, clip.x)) - 1, right = std::ceil(std::min(box.x + box.w, clip.x + clip.w)) + 1;
  float top = std::floor(std::max(box.y, clip.y)) - 1, bottom = std::ceil(std::min(box.y + box.h, clip.y + clip.h)) + 1;
  // A group within one that is painted aside is not put aside again; it multiplies its alpha into
  // its quads, as does one that gets no place.
  bool isWithin = std::any_of(groups_.begin(), groups_.end(), [](auto& g) { return g.isAside; });
  bool isEmpty = right <= left || bottom <= top;
  if (auto place = isWithin || isEmpty ? std::nullopt : batch_.paintAside({right - left, bottom - top})) {
    group.isAside = true;
    group.to = {left, top};
    group.place = *place;
    // The shift is applied after matrix, in pixels of the screen, so it moves the group's corner
    // to its place whatever matrix does. The alpha waits until popGroup merges the picture.
    matrix = Mat::translate(place->x - left, place->y - top) * matrix;
    alpha = 1;
  } else {
    alpha *= groupAlpha;
  }
  groups_.push_back(group);
}
void Painter::popGroup() {
  if (groups_.empty()) fail("popGroup without pushGroup");
  Group group = groups_.back();
  groups_.pop_back();
  matrix = group.matrix;
  alpha = group.alpha;
  // The alpha from outside and the group's own are applied once, to the whole picture, so
  // overlapping quads in it do not show through each other.
  if (group.isAside) batch_.merge(group.place, group.to, group.alpha * group.own, group.clip);
}

void loadAtlas(std::string_view atlas) {
  auto [first, end] = cellsBelow(std::string(atlas) + "/");
  for (; first != end; ++first)
    if (first->baked.sameAs < 0) screenBatch().pictures.patch(*first, screenBatch().enlarged({}));
}
void unloadAtlases() {
  constexpr int mayStay = 3;  // textures: most scenes share their widgets, so what fits is kept
  // Past that, the pictures of all atlases go at once, not those of one.
  if (screenBatch().textures() > mayStay) screenBatch().dropPictures();
}

}  // namespace engine
