#pragma once
// All quads of a frame, in the order in which they are painted, and the layers of textures that hold their pictures. A new
// draw call begins where the layer, the level or the clip rectangle changes. Painting never waits for the graphics card:
// pictures get their place when first painted and are uploaded by the next flush(). Without a window nothing else happens.
#include "engine/atlas.h"
#include "engine/frames/frame.h"
#include <optional>
#include <unordered_map>

namespace engine {

// How a corner comes out, ready for the shader. Make it once for many quads.
struct Look {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;  // premultiplied; with glow the alpha is lower
  std::uint8_t grey = 0, white = 0;
  Look() = default;
  explicit Look(const Paint& paint, float alpha = 1);
};

struct Painter::Batch {
  // ---- Pictures.
  static constexpr int side = 2048;                    // of a layer
  unsigned generation() const { return generation_; }  // counts up when all pictures were dropped: Patches are void then
  // `enlarged`: pixels of the window for one of the picture; from a certain size on it is taken from the art's larger one.
  const Patch& patch(const Sprite::Cell& cell, float enlarged) {
    bool large = enlarged > 1.2f && cell.baked.scale == 2;
    if (cell.loaded != generation_ || (large && !cell.isLarge)) load(cell, large);
    return cell.patch;
  }
  float enlarged(const Mat& m) const { return std::sqrt(m.a * m.a + m.b * m.b) * now_.pixels; }
  // A letter or another white shape; one byte a pixel tells how much is covered. Its edges should be empty. The next flush
  // asks for it, on any thread.
  using Shape = std::function<void(std::uint8_t* covered, int bytesARow)>;
  Patch addShape(int width, int height, Shape shape, const Look& look = {});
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
  Vertex* add();                              // four corners for you to fill, in a circle
  void dropHidden();                          // the last quad is solid: nothing needs to be painted below it
  const Patch& white() { return plain({}); }  // for plain areas
  const Patch& plain(const Look& colour);     // for large ones: colours in the picture cost less than those painted on it
  const Patch& disc();                        // fills its patch
  void setClip(const Rect& clip);
  const Rect& clip() const { return now_.stretches.back().clip; }

  // Groups are painted aside first, side by side in a picture as large as the screen, and merged as one quad.
  // Where a group of that size goes; nothing when the picture is full.
  std::optional<Vec2> placeAside(Vec2 size);
  void paintAside(const Rect& place);                                     // from now on
  void merge(const Rect& place, Vec2 to, float alpha, const Rect& clip);  // and on with the screen

  // ---- Pictures that stay: painted once, and one quad from then on. A texel is a pixel of the window.
  struct KeptPicture {
    Patch patch;
    Vec2 point;  // where the painter's origin lies in it
  };
  static constexpr std::uint8_t keptLayer = 255;  // of the first page; then downwards
  static constexpr int keptPages = 4;             // each takes 16 MB once it is needed
  const KeptPicture* kept(std::uint64_t key);
  // Paints a new one from now on, with that matrix, until endKeeping(). Nothing when there is no room left in this frame.
  const KeptPicture* keep(std::uint64_t key, const Rect& box, Mat& matrix);
  void endKeeping();
  bool isKeepingEasy() const { return pages_.size() <= 2; }  // there is room for many more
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
  int calls() const { return calls_; }  // of the graphics driver, by the last flush
  int layers() const { return int(skylines_.size()); }
  // Much of what the layers hold is not shown, and this frame brings nothing new: a good time to drop all.
  bool isLittered() const;
  int textures() const { return layers() + int(pages_.size()); }  // some 20 MB each

  Batch();
  ~Batch();

 private:
  void flush(const Viewport& to, const std::vector<Rect>& parts, const std::size_t* still);
  void load(const Sprite::Cell& cell, bool large);
  void begin(const Rect& clip, Stretch::Kind kind);
  struct Step {  // of the upper edge of what a layer holds
    int x, y, width;
  };
  struct Upload {
    Patch block;
    const Sprite::Cell* cell;
    bool isLarge;
    std::function<void(char* out)> draw;  // what is no picture of the art
  };
  Patch reserve(int width, int height);
  static int place(std::vector<Step>& steps, int width, int height, int& x);  // its y; -1: no room
  struct Graphics;                                                            // batch_graphics.cpp
  void bring(Graphics& to);                                                   // the uploads
  std::unique_ptr<Graphics> graphics_;
  Frame now_, before_;
  bool isRemembered_ = false, isCropped_ = false;
  Changes changes_;
  Rect shelf_;  // the row of groups that is being filled: x = its used width
  std::unordered_map<std::uint64_t, KeptPicture> kept_;
  struct Page {
    std::vector<Step> steps{{0, 0, side}};
    unsigned begun = 0, shown = 0;  // frames; not begun: empty
  };
  std::vector<Page> pages_;
  void empty(std::size_t page);
  unsigned frame_ = 0;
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
  unsigned places_ = 0;  // counts up when what was painted before may have lost its place to others
  void finish();
  bool isKeptFull_ = false, areKeptPainted_ = true;
  struct {
    Rect clip;
    Stretch::Kind kind;
    float pixels;
  } beforeKept_;
  std::vector<std::vector<Step>> skylines_;
  std::vector<Upload> uploads_;
  unsigned generation_ = 1;
  std::unordered_map<std::uint32_t, Patch> plain_;
  unsigned plainLoaded_ = 0;
  Patch disc_;
  unsigned discLoaded_ = 0;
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
  v[0] = {x, y, u0, v0, upper.r, upper.g, upper.b, upper.a, from.layer, upper.grey, upper.white, level};
  v[1] = {x + rightX, y + rightY, u1, v0, upper.r, upper.g, upper.b, upper.a, from.layer, upper.grey, upper.white, level};
  v[2] = {x + rightX + downX, y + rightY + downY, u1,          v1,   lower.r, lower.g, lower.b, lower.a,
          from.layer,         lower.grey,         lower.white, level};
  v[3] = {x + downX, y + downY, u0, v1, lower.r, lower.g, lower.b, lower.a, from.layer, lower.grey, lower.white, level};
  return v;
}

}  // namespace engine
