#pragma once
// A frame as data: its quads, in the order in which they are painted, and where it differs from the one before. Batch fills
// it, Graphics paints it.
#include "engine/drawing/painter.h"
#include <algorithm>
#include <cstring>

namespace engine {

inline std::uint8_t toByte(float share) { return std::uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); }

// How a corner comes out, ready for the shader. Make it once for many quads.
struct Look {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;  // premultiplied; with glow the alpha is lower
  std::uint8_t grey = 0, white = 0;
  Look() = default;
  explicit Look(const Paint& paint, float alpha = 1) : grey(toByte(paint.grey)), white(toByte(paint.white)) {
    float covers = std::clamp(paint.color.a * alpha, 0.f, 1.f);
    r = toByte(paint.color.r * covers), g = toByte(paint.color.g * covers), b = toByte(paint.color.b * covers);
    a = toByte(covers * (1 - paint.glow));  // what covers nothing is added to what lies below
  }
};

struct Vertex {
  float x, y;          // pixels of the 720-line screen
  std::uint16_t u, v;  // 1/32 texels
  Look look;
  std::uint8_t layer, level : 7, isSolid : 1;
};

struct Stretch {  // quads from here on
  std::size_t first = 0;
  Rect clip;
  enum Kind : std::uint8_t {
    Plain,
    Aside,   // into a picture as large as the screen
    Merged,  // one quad that shows some of that picture
    Kept     // into a page of pictures that stay
  } kind = Plain;
  std::uint8_t page = 0;  // of those
};

struct Frame {
  float width = 1280;            // of the screen
  float pixels = 1;              // of the window, for one of the screen
  unsigned generation = 0;       // of pictures: in another one the same texels may show something else
  std::vector<Vertex> vertices;  // four a quad, clockwise from the upper left one; room for more behind them
  std::size_t quads = 0;
  std::vector<Stretch> stretches = std::vector<Stretch>(1);  // never empty
  struct Cover {
    Rect place;
    std::size_t quad = 0;
  } cover;  // the largest solid one that leaves something of the screen: nothing is painted below it

  Rect screen() const { return {0, 0, width, Screen::height}; }
  Vertex* quad(std::size_t i) { return &vertices[i * 4]; }
  const Vertex* quad(std::size_t i) const { return &vertices[i * 4]; }
  std::size_t endOf(std::size_t stretch) const {
    return stretch + 1 < stretches.size() ? stretches[stretch + 1].first : quads;
  }
};

struct Viewport {  // where a frame is shown: pixels of the window or picture, y up
  int x, y, width, height;
  bool isTurned = false;  // upside down, as the rows of windows lie in memory
  bool operator==(const Viewport&) const = default;
};

inline Rect placeOf(const Vertex* quad, const Rect& clip) {  // what is seen of it
  auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
  auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
  return Rect{left, top, right - left, bottom - top}.within(clip);
}
inline bool isUpright(const Vertex* quad) {
  return quad[0].y == quad[1].y && quad[1].x == quad[2].x && quad[2].y == quad[3].y && quad[3].x == quad[0].x;
}
inline bool isEven(const Vertex* quad) {  // of one colour all over, and with no other effect
  return (quad->look.grey | quad->look.white) == 0 && std::memcmp(&quad[0].look, &quad[2].look, 4) == 0;
}

// Where all quads that touch a place are the same, in the same order, it looks the same.
struct Changes {
  std::vector<Rect> places;  // few; whole pixels of the window, counted in those of the screen
  std::size_t still = 0;     // so many quads, from the first one on, are the same
};
// Once more than that share of the screen has changed, all of it counts as changed, and nobody looks further.
Changes changesBetween(const Frame& before, const Frame& now, float enough);

}  // namespace engine
