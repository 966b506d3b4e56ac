#pragma once
// What a text block paints: places of letters and icons in its box. Independent of the window; the letters' pictures
// are looked up when it is first painted (text_draw.cpp).
#include "engine/text/glyphs.h"
#include "engine/text/text.h"

namespace engine {

struct TextBlock::Layout {
  struct Line {
    float baseline, top;  // from the upper edge of the box
    float height, width;
  };
  struct Letter {
    int font;  // of Fonts::files()
    std::uint32_t glyph;
    float size, x, lower;        // from the left edge of the box, and from the baseline
    int line, number;            // number: which letter of the text, for the reveal
    std::optional<Color> color;  // of a tag
  };
  struct Icon {
    Sprite sprite;
    Rect to;
    int line, number;
  };
  const TextStyle* style = nullptr;
  std::optional<Color> color;  // in place of the style's
  Vec2 size;
  Rect ink;  // what letters and outlines may cover, a little more than they do
  int letters = 0;
  bool rightToLeft = false;
  std::vector<Line> lines;
  std::vector<Letter> glyphs;
  std::vector<Icon> icons;

  // Ready to paint, for one scale of the window: rectangles in its pixels, counted from the box's corner.
  struct Quad {
    Rect to;
    Patch from;
    Color upper, lower;
    int number;
  };
  const std::vector<Quad>& quads(Pictures& pictures) const;  // all outlines, then all letters
  mutable std::size_t outlines = 0;                          // how many of them those are
 private:
  mutable std::vector<Quad> quads_;
  mutable int glyphAge_ = -1;  // quads are made anew when the cells were
};

std::shared_ptr<const TextBlock::Layout> layOut(const TextSpec& spec);

}  // namespace engine
