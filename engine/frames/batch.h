#pragma once
// All quads of a frame, in the order in which they are painted, and the layers of textures that hold their pictures. A new
// draw call begins where the layer, the level or the clip rectangle changes. Painting never waits for the graphics card:
// pictures get their place when first painted and are uploaded by the next flush(). Without a window nothing else happens.
#include "engine/frames/kept_pictures.h"
#include <optional>
#include <unordered_map>

namespace engine {

struct Painter::Batch {
  // ---- Pictures.
  Pictures pictures;
  KeptPictures kept;
  float enlarged(const Mat& m) const { return std::sqrt(m.a * m.a + m.b * m.b) * now_.pixels; }
  void dropPictures();
  void forgetGraphics();  // the context is gone, or will be, and all of this with it

  // ---- Quads.
  // The rectangle in the space of the matrix shows the texels; colours may differ above and below. Returns the corners,
  // clockwise from the upper left one: yours until the next quad.
  Vertex* quad(const Mat& matrix, const Rect& to, const Patch& from, const Look& upper, const Look& lower);
  Vertex* quad(const Mat& matrix, const Rect& to, const Patch& from, const Look& look) {
    return quad(matrix, to, from, look, look);
  }
  bool isVisible(const Mat& matrix, const Rect& to) const;  // does any of it lie in the clip rectangle?
  // Which of the picture's levels (full, half, quarter size) fits; the graphics card would ask that for every pixel.
  std::uint8_t levelOf(const Mat& matrix, const Rect& to, float texelsWide, float texelsHigh) const;
  Vertex* add();      // four corners for you to fill, in a circle
  void dropHidden();  // the last quad is solid: nothing needs to be painted below it
  void setClip(const Rect& clip);
  const Rect& clip() const { return now_.stretches.back().clip; }

  // Groups are painted aside first, side by side in a picture as large as the screen, and merged as one quad.
  // Where a group of that size goes; nothing when the picture is full.
  std::optional<Vec2> placeAside(Vec2 size);
  void paintAside(const Rect& place);                                     // from now on
  void merge(const Rect& place, Vec2 to, float alpha, const Rect& clip);  // and on with the screen

  // Paints a picture that stays, with that matrix. Nothing when there is no room left in this frame.
  const KeptPictures::Picture* keep(std::uint64_t key, const Rect& box, const std::function<void(const Mat& matrix)>& paint);
  bool keeps = false;  // it pays where the processor paints; set it before the first flush
  float pixels() const { return now_.pixels; }

  // ---- A frame.
  void begin(float screenWidth, float pixels = 1);  // pixels: of the window, for one of the screen
  // pixels of the window or picture, y up
  struct Viewport {
    int x, y, width, height;
    bool isTurned = false;  // upside down, as the rows of windows lie in memory
    bool operator==(const Viewport&) const = default;
  };
  void flush(const Viewport& to);  // needs a graphics context
  // The next frames are compared with this one. Whoever still has its picture needs to paint only where they differ:
  // nowhere, most of the time. All places in pixels of the screen.
  void remember() {
    finish();
    isRemembered_ = true;
  }
  const Changes& changes();
  void flush(const Viewport& to, const Changes& changes);
  const Frame& frame() const { return now_; }
  int calls() const { return calls_; }                               // of the graphics driver, by the last flush
  int textures() const { return pictures.layers() + kept.pages(); }  // some 20 MB each

  Batch();
  ~Batch();

 private:
  void flush(const Viewport& to, const std::vector<Rect>& parts, const std::size_t* still);
  void begin(const Rect& clip, Stretch::Kind kind);
  struct Graphics;  // batch_graphics.cpp
  std::unique_ptr<Graphics> graphics_;
  Frame now_, before_;
  bool isRemembered_ = false, isCropped_ = false;
  Changes changes_;
  Rect shelf_;  // the row of groups that is being filled: x = its used width
  int calls_ = 0;
  struct {
    Viewport to{};
    std::size_t quads = 0;         // that it shows; 0: there is none
    std::size_t still = SIZE_MAX;  // in all of the last frames
    int frames = 0;
    bool isPainted = false;
  } base_;
  bool chooseBase(const Viewport& to, std::size_t still);
  void addBase(bool isTurned);
  struct Canvas;
  void paint(std::size_t stretch, const Canvas& to, const Rect& clip, std::size_t from = 0, std::size_t until = SIZE_MAX);
  void paintPart(const Canvas& to, const Rect& part, std::size_t from, std::size_t until);
  void paintAroundCover(const Canvas& to, const Rect& part, std::size_t from, std::size_t until);
  void finish();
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
  v[0] = {x, y, u0, v0, upper, from.layer, level};
  v[1] = {x + rightX, y + rightY, u1, v0, upper, from.layer, level};
  v[2] = {x + rightX + downX, y + rightY + downY, u1, v1, lower, from.layer, level};
  v[3] = {x + downX, y + downY, u0, v1, lower, from.layer, level};
  return v;
}

}  // namespace engine
