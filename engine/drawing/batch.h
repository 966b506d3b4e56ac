#pragma once
// What a Painter paints into. A frame goes one way through this folder:
//   pictures, kept_pictures   where each picture lies in a texture: it gets its place when it is first painted
//   batch                     the painter's quads, and what is left out because nobody would see it
//   frame                     the result, plain data, and where it differs from the frame before
//   graphics                  brings new pictures to the driver, and paints; shaders and textures belong to it
// Only graphics needs a window, or waits for the graphics card. leftovers clears away what nobody needs any more.
//   batch.begin(width);  Painter(batch).sprite(...);  batch.flush(viewport);
#include "engine/drawing/kept_pictures.h"

namespace engine {

class Graphics;

struct Painter::Batch {
  Pictures pictures;
  KeptPictures kept;
  // No graphics card, the processor paints: each pixel counts, so figures are kept, and quads are cut to the screen. Set it
  // before the first flush.
  bool isSoftware = false;

  void begin(float screenWidth, float pixels = 1);  // a frame; pixels: of the window, for one of the screen
  const Frame& frame() const { return now_; }       // so far
  float pixels() const { return now_.pixels; }

  // ---- Quads.
  // The rectangle in the space of the matrix shows the texels; colours may differ above and below. Returns the corners,
  // clockwise from the upper left one: yours until the next quad.
  Vertex* quad(const Mat& matrix, const Rect& to, const Patch& from, const Look& upper, const Look& lower);
  Vertex* quad(const Mat& matrix, const Rect& to, const Patch& from, const Look& look) {
    return quad(matrix, to, from, look, look);
  }
  Vertex* add();                                            // four corners for you to fill, in a circle
  void dropHidden();                                        // the last quad is solid: nothing needs to be painted below it
  bool isVisible(const Mat& matrix, const Rect& to) const;  // does any of it lie in the clip rectangle?
  float enlarged(const Mat& m) const { return std::sqrt(m.a * m.a + m.b * m.b) * now_.pixels; }  // for Pictures::patch
  // Which of the picture's levels (full, half, quarter size) fits; the graphics card would ask that for every pixel.
  std::uint8_t levelOf(const Mat& matrix, const Rect& to, float texelsWide, float texelsHigh) const;
  void setClip(const Rect& clip);
  const Rect& clip() const { return now_.stretches.back().clip; }

  // Groups are painted aside first, side by side in a picture as large as the screen, and merged as one quad.
  std::optional<Rect> paintAside(Vec2 size);  // from now on, there; nothing when that picture is full
  void merge(const Rect& place, Vec2 to, float alpha, const Rect& clip);  // and on with the screen
  // Paints a picture that stays, with that matrix. Nothing when there is no room left in this frame.
  const KeptPictures::Picture* keep(std::uint64_t key, const Rect& box, const std::function<void(const Mat& matrix)>& paint);

  // ---- When all is painted.
  // Whoever still has the picture of the frame that was remembered last needs to paint only where this one differs: nowhere,
  // most of the time.
  const Changes& changes();
  void remember();                                                   // from now on frames are compared with this one
  void flush(const Viewport& to, const Changes* changes = nullptr);  // shows it, or only its changes; needs a context

  int textures() const { return pictures.layers() + kept.pages(); }  // some 20 MB each
  void dropPictures();    // all but those that stay and are shown; the frame must begin anew
  void forgetGraphics();  // the context is gone, or will be, and all pictures with it

  Batch();
  ~Batch();

 private:
  void beginStretch(const Rect& clip, Stretch::Kind kind);
  void finish();  // does no harm when it was done before
  Frame now_, before_;
  bool isCut_ = false, isRemembered_ = false;
  Changes changes_;
  Rect shelf_;  // the row of groups that is being filled: x = its used width
  std::unique_ptr<Graphics> graphics_;
};
Painter::Batch& screenBatch();  // the one that the window shows

inline Vertex* Painter::Batch::add() {
  if (now_.quads * 4 + 4 > now_.vertices.size()) now_.vertices.resize(now_.vertices.size() * 2 + 4096);
  return now_.quad(now_.quads++);
}
inline bool Painter::Batch::isVisible(const Mat& m, const Rect& to) const {
  float x = m.a * to.x + m.c * to.y + m.tx, wide = m.a * to.w, over = m.c * to.h;
  float y = m.b * to.x + m.d * to.y + m.ty, down = m.d * to.h, turn = m.b * to.w;
  float left = x + std::min(wide, 0.f) + std::min(over, 0.f), right = x + std::max(wide, 0.f) + std::max(over, 0.f);
  float top = y + std::min(down, 0.f) + std::min(turn, 0.f), bottom = y + std::max(down, 0.f) + std::max(turn, 0.f);
  const Rect& seen = clip();
  return right > seen.x && left < seen.x + seen.w && bottom > seen.y && top < seen.y + seen.h;
}
inline std::uint8_t Painter::Batch::levelOf(const Mat& m, const Rect& to, float texelsWide, float texelsHigh) const {
  float wide = to.w * std::sqrt(m.a * m.a + m.b * m.b) * now_.pixels,
        high = to.h * std::sqrt(m.c * m.c + m.d * m.d) * now_.pixels;
  float texels = std::max(texelsWide / std::max(std::abs(wide), 0.01f), texelsHigh / std::max(std::abs(high), 0.01f));
  std::uint8_t level = 0;
  for (; texels > 1.6818f && level + 1 < baked::levels; texels /= 2) ++level;
  return level;
}
inline Vertex* Painter::Batch::quad(const Mat& m, const Rect& to, const Patch& from, const Look& upper, const Look& lower) {
  Vertex* v = add();
  std::uint8_t level = levelOf(m, to, from.width, from.height);
  float x = m.a * to.x + m.c * to.y + m.tx, y = m.b * to.x + m.d * to.y + m.ty;
  float rightX = m.a * to.w, rightY = m.b * to.w, downX = m.c * to.h, downY = m.d * to.h;
  auto u0 = std::uint16_t(from.x * 32), v0 = std::uint16_t(from.y * 32);
  auto u1 = std::uint16_t(u0 + from.width * 32), v1 = std::uint16_t(v0 + from.height * 32);
  v[0] = {x, y, u0, v0, upper, from.layer, level, from.isSolid};
  v[1] = {x + rightX, y + rightY, u1, v0, upper, from.layer, level, from.isSolid};
  v[2] = {x + rightX + downX, y + rightY + downY, u1, v1, lower, from.layer, level, from.isSolid};
  v[3] = {x + downX, y + downY, u0, v1, lower, from.layer, level, from.isSolid};
  return v;
}

}  // namespace engine
