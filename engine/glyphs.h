#pragma once
// Pictures of letters, each made once for a font, size and outline, and kept in pages that the painter's texture shows.
#include <unordered_map>
#include "engine/base.h"

namespace engine {

struct GlyphCell {
  int page = 0, x = 0, y = 0, w = 0, h = 0;  // in the page, in pixels; w = 0: nothing to see
  int left = 0, top = 0;                     // from the letter's point on the baseline
};

struct GlyphKey {
  std::uint32_t glyph = 0;
  std::uint16_t font = 0;               // of Fonts::files()
  std::uint16_t size = 0, outline = 0;  // in 1/16 pixels of the window; the outline reaches half of it outwards
  std::uint8_t right = 0, down = 0;     // the letter's point lies so many quarters of a pixel off
  bool operator==(const GlyphKey&) const = default;
};

class GlyphPages {
 public:
  static constexpr int side = 2048;
  static GlyphPages& all();
  const GlyphCell& cell(const GlyphKey& key);
  int age() const { return age_; }  // counts up when all cells were dropped
  void clear();
  int pages() const { return int(pages_.size()); }
  const std::uint8_t* pixels(int page) const { return pages_[page].data(); }  // one byte each: how much is covered

 private:
  struct Hash {
    std::size_t operator()(const GlyphKey& k) const {
      std::uint64_t h = (std::uint64_t(k.glyph) << 32 | std::uint32_t(k.size) << 16 | k.outline) * 0x9E3779B97F4A7C15u;
      return std::size_t((h ^ h >> 29) + (k.font * 16u + k.right * 4u + k.down) * 0xBF58476D1CE4E5B9u);
    }
  };
  void place(GlyphCell& cell);
  std::unordered_map<GlyphKey, GlyphCell, Hash> cells_;
  std::vector<std::vector<std::uint8_t>> pages_;
  int age_ = 0, x_ = 0, y_ = 0, row_ = 0;
};

}  // namespace engine
