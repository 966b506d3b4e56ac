/*
 * Turns the laid-out letters of a text block into coloured pixel rectangles that point at cells of
 * the glyph pages. The result is kept until the age of the pages differs from the one noted. The
 * scale itself is not compared, so a new scale reaches finished blocks by way of the pages that
 * setTextScale clears. Outlines go in before all letters, so none covers a neighbouring letter.
 */
#include <algorithm>
#include "engine/text_layout.h"

namespace engine {
namespace {

constexpr float kOutlineDrop = 0.06f;                        // shares of the size
constexpr float kGradientFrom = 0.25f, kGradientTo = 0.85f;  // shares of the line's height

float currentTextScale = 1;

Color mixed(const Color& a, const Color& b, float t) {
  return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

}  // namespace

float textScale() { return currentTextScale; }
void setTextScale(float pixelsPerUnit) {
  if (pixelsPerUnit <= 0 || pixelsPerUnit == currentTextScale) return;
  currentTextScale = pixelsPerUnit;
  GlyphPages::all().clear();
}

const std::vector<TextBlock::Layout::Quad>& TextBlock::Layout::quads() const {
  GlyphPages& pages = GlyphPages::all();
  if (glyphAge_ == pages.age()) return quads_;
  // Noted before any cell is asked for: should the pages be renewed during the loops, the next
  // call sees another age and starts over.
  glyphAge_ = pages.age();
  quads_.clear();
  float scale = currentTextScale;

  // Baselines lie on whole pixels, letters on quarters of them: crisp, and evenly spaced.
  auto cellOf = [&](const Letter& letter, float outline, float drop, int& x, int& y) -> const GlyphCell& {
    // Positions count in quarter pixels: 10.3 becomes 41, which is pixel 10 and quarter 1. Shift
    // and mask also suit negatives: -1 gives pixel -1 and quarter 3.
    int quartersRight = int(std::lround(letter.x * scale * 4));
    // The baseline is rounded before it is multiplied, so it adds no quarters. At scale 1,
    // baseline 20.6 gives 84; a drop of 1.2 adds 5, and 89 is pixel 22, quarter 1.
    int quartersDown =
        int(std::lround(lines[letter.line].baseline * scale)) * 4 + int(std::lround((letter.lower + drop) * scale * 4));
    // Sizes are kept in sixteenths of a pixel, which 16 bits hold up to just under 4096 pixels.
    GlyphKey key{letter.glyph,
                 std::uint16_t(letter.font),
                 std::uint16_t(std::lround(letter.size * scale * 16)),
                 std::uint16_t(std::lround(outline * scale * 16)),
                 std::uint8_t(quartersRight & 3),
                 std::uint8_t(quartersDown & 3)};
    const GlyphCell& cell = pages.cell(key);
    x = (quartersRight >> 2) + cell.left;
    y = (quartersDown >> 2) + cell.top;
    return cell;
  };
  int x, y;
  if (style->outline > 0) {
    for (const Letter& letter : glyphs) {
      const GlyphCell& cell = cellOf(letter, style->outline * letter.size, kOutlineDrop * letter.size, x, y);
      Color ink = style->outlineColor;
      // A tag fades the outline along with its letter but doesn't recolour it.
      if (letter.color) ink.a *= letter.color->a;
      if (cell.w) quads_.push_back({&cell, x, y, 0, float(cell.h), ink, ink, letter.number});
    }
  }
  for (const Letter& letter : glyphs) {
    const GlyphCell& cell = cellOf(letter, 0, 0, x, y);
    if (!cell.w) continue;
    if (letter.color || color || !style->gradient) {
      const Color& plain = letter.color ? *letter.color : color ? *color : style->color;
      quads_.push_back({&cell, x, y, 0, float(cell.h), plain, plain, letter.number});
      continue;
    }
    // Plain above and below the gradient: a letter that reaches beyond it is cut there.
    const auto& [upper, lower] = *style->gradient;
    // The gradient spans the line, not the letter, so neighbours match in colour at the same
    // height. Begin and end count from the cell's upper edge. With top 0, height 40, scale 1 and a
    // cell 20 high at y 4, they are 6 and 30; the cuts are 0, 6, 20, 20, and the empty last piece
    // is skipped.
    const Line& line = lines[letter.line];
    float height = float(cell.h), begin = (line.top + line.height * kGradientFrom) * scale - float(y),
          end = (line.top + line.height * kGradientTo) * scale - float(y);
    float cuts[] = {0, std::clamp(begin, 0.f, height), std::clamp(end, 0.f, height), height};
    auto colorAt = [&](float row) { return mixed(upper, lower, std::clamp((row - begin) / (end - begin), 0.f, 1.f)); };
    for (int i = 0; i < 3; i++)
      if (cuts[i + 1] > cuts[i])
        quads_.push_back({&cell, x, y, cuts[i], cuts[i + 1], colorAt(cuts[i]), colorAt(cuts[i + 1]), letter.number});
  }
  return quads_;
}

}  // namespace engine
