#pragma once
// The baked art: its index, which is read once and needs no window, and the packed pixels, which are read when painted.
#include "engine/art/baked.h"
#include "engine/art/sprite.h"

namespace engine {

// Where a picture lies in the textures, in texels.
struct Patch {
  std::uint16_t x = 0, y = 0, width = 0, height = 0;
  std::uint8_t layer = 0;
  bool isSolid = false;  // nothing shines through it
};

struct Sprite::Cell {
  std::string_view name;  // "atlas/name"
  Vec2 size, anchor;      // of the whole picture, in pixels of the screen
  Rect box;               // the part of it that is not empty
  Rect solid;             // and that nothing shines through
  baked::Cell baked;
  mutable Patch patch;  // valid while `loaded` is the generation of Pictures
  mutable unsigned loaded = 0;
  mutable bool isLarge = false;
};

// The block of a cell, level after level, in one of its two sizes.
// Unreadable files give a placeholder and one message.
struct Block {
  int width = 0, height = 0, border = 0;
};
Block blockOf(const Sprite::Cell& cell, bool large);
std::size_t bytesOf(const Sprite::Cell& cell, bool large);
inline std::size_t bytesOf(const Patch& block) {  // with its smaller levels
  std::size_t full = std::size_t(block.width) * block.height * 4;
  return full + full / 4 + full / 16;
}
bool readPixels(const Sprite::Cell& cell, bool large, char* out);  // so many bytes, by any thread

// All sprites whose names begin so: "card/", "figures/Kai/set 1/"; "" is all there are.
std::pair<const Sprite::Cell*, const Sprite::Cell*> cellsBelow(std::string_view prefix);

}  // namespace engine
