#pragma once
// Pictures of letters, each made once for a font, size and outline. They lie among the sprites, so that a text is part of
// the same draw call.
#include "engine/drawing/pictures.h"
#include <unordered_map>

namespace engine {

struct GlyphCell {
  Patch patch;            // without width: nothing to see
  int left = 0, top = 0;  // from the letter's point on the baseline, in pixels
};

struct GlyphKey {
  std::uint32_t glyph = 0;
  std::uint16_t font = 0;               // of Fonts::files()
  std::uint16_t size = 0, outline = 0;  // in 1/16 pixels of the window; half of the outline lies outside
  std::uint8_t right = 0, down = 0;     // the letter's point lies so many quarters of a pixel off
  std::uint32_t ink = 0xffffff;  // outlines have their colour in the picture: painting it on costs more (drawing/batch.h)
  bool operator==(const GlyphKey&) const = default;
};

class GlyphCells {
 public:
  static GlyphCells& of(Pictures& pictures);  // empty again after those were dropped
  const GlyphCell& cell(const GlyphKey& key);
  int age() const { return age_; }  // counts up when the cells were dropped
  void clear();

 private:
  struct Hash {
    std::size_t operator()(const GlyphKey& k) const {
      std::uint64_t h = (std::uint64_t(k.glyph) << 32 | std::uint32_t(k.size) << 16 | k.outline) * 0x9E3779B97F4A7C15u;
      return std::size_t((h ^ h >> 29) +
                         ((std::uint64_t(k.ink) << 24) + k.font * 16u + k.right * 4u + k.down) * 0xBF58476D1CE4E5B9u);
    }
  };
  std::unordered_map<GlyphKey, GlyphCell, Hash> cells_;
  Pictures* pictures_ = nullptr;
  unsigned generation_ = 0;
  int age_ = 0;
};

}  // namespace engine
