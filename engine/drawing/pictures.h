#pragma once
// Where pictures lie in textures. Those of the art, letters and other shapes share layers: each gets its place when it is
// first painted, and its pixels are made when a frame is shown.
#include "engine/art/atlas.h"
#include "engine/drawing/frame.h"
#include <optional>
#include <unordered_map>

namespace engine {

constexpr int textureSide = 2048;

// Finds places for rectangles in a texture, which is filled from above.
class Skyline {
 public:
  std::optional<Patch> add(int width, int height);  // where it lies highest; nothing: there is no room
  float filled() const;                             // 0 to 1

 private:
  struct Step {  // of the lower edge of what lies there
    int x, y, width;
  };
  std::vector<Step> steps_{{0, 0, textureSide}};
};

class Pictures {
 public:
  // `enlarged`: pixels of the window for one of the picture; from a certain size on the art's larger one is taken.
  const Patch& patch(const Sprite::Cell& cell, float enlarged) {
    bool large = enlarged > 0.6f * float(cell.baked.scale);
    if (cell.loaded != generation_ || (large && !cell.isLarge)) load(cell, large);
    return cell.patch;
  }
  // A letter or another white shape; one byte a pixel tells how much is covered. Its edges should be empty. It is drawn
  // later, on any thread.
  using Shape = std::function<void(std::uint8_t* covered, int bytesARow)>;
  Patch addShape(int width, int height, Shape shape, const Look& look = {});
  const Patch& white() { return plain({}); }  // for plain areas
  const Patch& plain(const Look& colour);     // for large ones: colours in the picture cost less than those painted on it
  const Patch& disc();                        // fills its patch

  void drop();                                         // all of them
  unsigned generation() const { return generation_; }  // counts up with that: Patches are void then
  int layers() const { return int(layers_.size()); }
  bool hasNew() const { return !new_.empty(); }
  // Much of what the layers hold is not shown, and the frame brings nothing new: a good time to drop all.
  bool isLittered(const Frame& frame) const;
  // Makes the pixels of what is new, on several cores: level after level. What the frame hides, as the picture before a new
  // scene does, comes little by little.
  void bring(const Frame& frame, const std::function<void(const Patch& block, const char* pixels)>& upload);

 private:
  struct New {
    Patch block;
    const Sprite::Cell* cell;
    bool isLarge;
    std::function<void(char* out)> draw;  // what is no picture of the art
    std::size_t bytes() const { return cell ? bytesOf(*cell, isLarge) : bytesOf(block); }
  };
  class Shown;
  void load(const Sprite::Cell& cell, bool large);
  Patch reserve(int width, int height);
  std::vector<Skyline> layers_;
  std::vector<New> new_;
  std::unordered_map<std::uint32_t, Patch> plain_;
  Patch disc_;
  unsigned generation_ = 1;
};

}  // namespace engine
