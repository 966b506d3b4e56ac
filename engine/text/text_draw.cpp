/*
 * Turns a finished layout into quads and paints them. TextBlock::Layout::quads fetches the
 * letters' pictures at the present text scale and lists first the outlines, then the letters, with
 * positions in window pixels; the list is kept until the age of the glyph cells changes.
 * Painter::text scales it back to units, works out the looks for the paint and sends the quads to
 * the batch, with icons last. setTextScale drops the pictures, since they were made for the former
 * scale.
 */
#include "engine/drawing/batch.h"
#include "engine/text/text_layout.h"
#include <algorithm>
#include <tuple>

namespace engine {
namespace {

constexpr float kOutlineDrop = 0.06f;                        // shares of the size
constexpr float kGradientFrom = 0.25f, kGradientTo = 0.85f;  // shares of the line's height

float currentTextScale = 1;

Color mixed(const Color& a, const Color& b, float t) {
  return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

}  // namespace

void setTextScale(float pixelsPerUnit) {
  // Zero and less are refused because Painter::text divides by the scale.
  if (pixelsPerUnit <= 0 || pixelsPerUnit == currentTextScale) return;
  currentTextScale = pixelsPerUnit;
  screenBatch().dropPictures();
}

const std::vector<TextBlock::Layout::Quad>& TextBlock::Layout::quads(Pictures& pictures) const {
  GlyphCells& cells = GlyphCells::of(pictures);
  if (glyphAge_ == cells.age()) return quads_;
  glyphAge_ = cells.age();
  quads_.clear();
  float scale = currentTextScale;

  auto add = [&](const Letter& letter, float outline, float drop, const Color* gradient, const Color& plain,
                 std::uint32_t ink = 0xffffff) {
    // Baselines lie on whole pixels, letters on quarters of them: crisp, and evenly spaced.
    int right = int(std::lround(letter.x * scale * 4));
    int down =
        int(std::lround(lines[letter.line].baseline * scale)) * 4 + int(std::lround((letter.lower + drop) * scale * 4));
    const GlyphCell& cell =
        cells.cell({letter.glyph, std::uint16_t(letter.font), std::uint16_t(std::lround(letter.size * scale * 16)),
                    std::uint16_t(std::lround(outline * scale * 16)), std::uint8_t(right & 3), std::uint8_t(down & 3), ink});
    // The quarters split into whole pixels and a rest for the picture's key: x 10.3 at scale 1.5
    // is 15.45 pixels, so 62 quarters, pixel 15 and rest 2. Shift and mask round down below zero
    // too: -3 gives pixel -1 and rest 1.
    int x = (right >> 2) + cell.left, y = (down >> 2) + cell.top, height = cell.patch.height;
    if (height == 0) return;
    auto rows = [&](int from, int to, const Color& upper, const Color& lower) {
      Patch part = cell.patch;
      part.y = std::uint16_t(part.y + from);
      part.height = std::uint16_t(to - from);
      quads_.push_back(
          {{float(x), float(y + from), float(part.width), float(to - from)}, part, upper, lower, letter.number});
    };
    if (!gradient) return rows(0, height, plain, plain);
    // One colour above and one below the gradient: a letter that reaches beyond it is cut there.
    const Line& line = lines[letter.line];
    // Counted in rows of the letter's picture. Begin 3 and end 16 in a picture of 20 rows give the
    // cuts 0, 3, 16, 20: a plain strip, the blend and another plain strip. Empty strips are left
    // out below.
    int begin = int(std::lround((line.top + line.height * kGradientFrom) * scale)) - y;
    int end = int(std::lround((line.top + line.height * kGradientTo) * scale)) - y;
    int cuts[] = {0, std::clamp(begin, 0, height), std::clamp(end, 0, height), height};
    auto colorAt = [&](int row) {
      return mixed(gradient[0], gradient[1], std::clamp(float(row - begin) / float(end - begin), 0.f, 1.f));
    };
    for (int i = 0; i < 3; i++)
      if (cuts[i + 1] > cuts[i]) rows(cuts[i], cuts[i + 1], colorAt(cuts[i]), colorAt(cuts[i + 1]));
  };
  // The rim comes first, so that the outline is painted over it.
  for (auto [width, colour] : {std::pair(style->rim, style->rimColor), std::pair(style->outline, style->outlineColor)}) {
    if (width <= 0) continue;
    for (const Letter& letter : glyphs) {
      auto part = [](float share) { return std::uint32_t(std::lround(std::clamp(share, 0.f, 1.f) * 255)); };
      // The picture already holds the outline's colour, so the quad is white and carries just the
      // opacity; a letter's own colour lends its alpha.
      Color shown{1, 1, 1, colour.a * (letter.color ? letter.color->a : 1)};
      add(letter, width * letter.size, kOutlineDrop * letter.size, nullptr, shown,
          part(colour.r) << 16 | part(colour.g) << 8 | part(colour.b));
    }
  }
  outlines = quads_.size();
  Color gradient[2];
  if (style->gradient) std::tie(gradient[0], gradient[1]) = *style->gradient;
  for (const Letter& letter : glyphs) {
    // A colour from a tag wins over that of the spec, and that over the style's; either of the
    // first two also switches the gradient off.
    bool isPlain = letter.color || color || !style->gradient;
    add(letter, 0, 0, isPlain ? nullptr : gradient, letter.color ? *letter.color : color ? *color : style->color);
  }
  return quads_;
}

void Painter::text(const TextBlock& text, Vec2 upperLeft, const Paint& paint) {
  const TextBlock::Layout* layout = text.layout();
  if (!layout || alpha <= 0 || paint.color.a <= 0) return;
  if (!batch_.isVisible(matrix * Mat::translate(upperLeft.x, upperLeft.y), layout->ink)) return;
  float pixel = 1 / currentTextScale;
  Mat place = matrix * Mat::translate(upperLeft.x, upperLeft.y) * Mat::scale(pixel, pixel);
  auto isNear = [](float a, float b) { return std::abs(a - b) < 1e-4f; };
  // Text that is neither turned nor scaled is moved to whole pixels, or its pictures would blur:
  // 10.3 units at scale 1.5 are 15.45 pixels and become 15, which is 10 units.
  if (isNear(place.a, pixel) && isNear(place.d, pixel) && isNear(place.b, 0) && isNear(place.c, 0))
    place = {pixel,
             0,
             0,
             pixel,
             std::round(place.tx * currentTextScale) * pixel,
             std::round(place.ty * currentTextScale) * pixel};

  int shown = text.revealed() < 0 ? layout->letters : text.revealed();
  // Letters get their colour here, but for their outlines, and not from a picture: grey and white have to be mixed in here
  // too. Outlines of neighbours overlap, and letters lie on them: they fade first, or they would show through.
  bool isOutline = false;
  auto lookOf = [&](const Color& c) {
    if (isOutline) {
      Paint outline = paint;
      outline.color.a *= c.a;
      // At an alpha of 0.5 outlines keep 0.25 while letters keep 0.5.
      return Look(outline, alpha * alpha);
    }
    float r = c.r * paint.color.r, g = c.g * paint.color.g, b = c.b * paint.color.b, grey = 0.3f * r + 0.59f * g + 0.11f * b;
    auto tint = [&](float part) { return lerp(lerp(part, grey, paint.grey), 1, paint.white); };
    return Look({.color = {tint(r), tint(g), tint(b), c.a * paint.color.a}, .glow = paint.glow}, alpha);
  };
  const Color* last = nullptr;  // most letters are of one colour
  Look look;
  const auto& quads = layout->quads(batch_.pictures);
  for (std::size_t i = 0; i < quads.size(); i++) {
    const auto& quad = quads[i];
    // A white letter's colour equals the white of an opaque outline quad, yet needs a different
    // look; without the reset it would take over the outline's.
    if (i == layout->outlines) last = nullptr;
    isOutline = i < layout->outlines;
    // Outlines and letters repeat the same numbers, so the loop can't end at the first hidden one.
    if (quad.number >= shown) continue;
    if (!last || !(*last == quad.upper)) look = lookOf(quad.upper);
    last = &quad.upper;
    batch_.quad(place, quad.to, quad.from, look, quad.upper == quad.lower ? look : lookOf(quad.lower));
  }
  for (const auto& icon : layout->icons)
    if (icon.number < shown && icon.sprite)
      sprite(icon.sprite, {upperLeft.x + icon.to.x, upperLeft.y + icon.to.y, icon.to.w, icon.to.h}, paint);
}

}  // namespace engine
