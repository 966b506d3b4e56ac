#pragma once
// The form of baked art, which tools/bake writes and atlas.cpp reads. One file of packed pictures for each atlas, and
// one index of all of them. Everything is written as it lies in memory: the files never leave the machine that made them.
#include <cstdint>

namespace engine::baked {

constexpr std::uint32_t format = 9;  // raise it when the files change: everything is baked anew
constexpr int border = 4;            // pixels around each picture that repeat its edge, so that the mipmaps stay clean
constexpr int levels = 3;            // full, half and quarter size, one after the other

// Each picture is there in two sizes, one twice as large as the other, and only the one that is needed is read. Pixels and
// boxes count the larger one; its border is twice as wide, so that one level serves as the next smaller one of the other.
struct Cell {
  std::uint32_t name, nameLength;  // in the names of the index: "ui/window"
  std::int32_t sameAs;             // another name for that cell; -1 for cells of their own
  float width, height;             // as drawn, in pixels of a 720-line screen
  float anchorX, anchorY;          // the pixel that lies on an object's point
  std::uint32_t scale;             // pixels for one of the screen: 2, for windows of more lines, or 1 in large pictures
  // The part that is not empty, in pixels; with its border it is a block whose sides are multiples of 4.
  std::uint16_t boxX, boxY, boxWidth, boxHeight;
  std::uint32_t clearEdge;  // so many of them may be clear on each side of it: nothing shines through the rest
  std::uint32_t atlas;      // which file
  // Packed by zstd, premultiplied BGRA: first the largest level, then those of the smaller size. What is long is packed in
  // parts, which several cores can unpack at once.
  std::uint32_t offset, largeBytes, bytes;
  std::uint32_t isBroken;  // the file could not be drawn: a placeholder stands in
};
inline int blockSide(int boxSide) { return (boxSide + 2 * border + 3) / 4 * 4; }

struct Atlas {
  std::uint32_t file, fileLength;  // in the names
  std::uint64_t sources;           // tells whether they have changed
};

struct Index {  // then the atlases, the cells sorted by name, and the names
  std::uint32_t format;
  std::uint32_t atlasCount, cellCount, nameBytes;
};

}  // namespace engine::baked
