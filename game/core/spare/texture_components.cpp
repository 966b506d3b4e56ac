/*
 * Draws a window into an endlessly repeated picture and moves that window over time. The
 * subclasses only change offset and tiling, both counted in pictures, and draw() reads them. A
 * flipbook is the same window, made one cell large and moved from cell to cell.
 */
#include "game/core/spare/texture_components.h"
#include "engine/globals/time.h"

namespace Game {
REGISTER(TextureView)
REGISTER(UVAnimation)
REGISTER(UVScrollAnimation)
REGISTER(SetTextureUVST_Mesh)
REGISTER(SetTextureUVST_Image)

std::optional<Rect> TextureView::bounds() const {
  Vec2 shown = size == Vec2{} ? sprite.size() : size;
  // Centred on the node's origin.
  return Rect{-shown.x / 2, -shown.y / 2, shown.x, shown.y};
}
void TextureView::draw(Painter& painter) {
  if (!sprite || tiling.x <= 0 || tiling.y <= 0) return;
  Rect all = *bounds();
  Vec2 picture{all.w / tiling.x, all.h / tiling.y};
  // Only the fraction matters, since the picture repeats; floor also brings -0.25 to 0.75.
  Vec2 from{offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)};
  // Offset 0.25 with tiling 1 draws two pieces across: 0.25 to 1, then 1 to 1.25 taken from the
  // picture's start. The 1e-4 keeps rounding errors from adding a sliver.
  for (float y = from.y; y < from.y + tiling.y - 1e-4f; y = std::floor(y + 1e-4f) + 1)  // one piece a picture that is seen
    for (float x = from.x; x < from.x + tiling.x - 1e-4f; x = std::floor(x + 1e-4f) + 1) {
      float w = std::min(std::floor(x + 1e-4f) + 1, from.x + tiling.x) - x,
            h = std::min(std::floor(y + 1e-4f) + 1, from.y + tiling.y) - y;
      painter.sprite(sprite,
                     {all.x + (x - from.x) * picture.x, all.y + (y - from.y) * picture.y, w * picture.x, h * picture.y},
                     {x - std::floor(x + 1e-4f), y - std::floor(y + 1e-4f), w, h}, {.color = colour});
    }
}

void UVAnimation::firstFrame() {
  offset = uvDefaultOffset;
  tiling = uvDefaultTiling;
}
void UVAnimation::frame() {
  offset += uvOffsetSpeed * (pauseTimer ? dt() : clock().unscaledDelta);
  // A step of one whole picture is not seen, and it keeps the number small.
  for (float* part : {&offset.x, &offset.y}) {
    if (*part > 1) *part -= 1;
    if (*part < -1) *part += 1;
  }
}
void UVScrollAnimation::frame() {
  if (!enableScrolling) return;
  offset += scrollVelocity * dt();
  offset = {offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)};
}

void SetTextureUVST_Mesh::firstFrame() {
  // These checks also guard the divisions and the remainder in run().
  if (width > 0 && height > 0 && fps > 0) start(run());
  else logOnce(LogLevel::Error, node().name + ": a flipbook needs cells and a speed");
}
Routine SetTextureUVST_Mesh::run() {
  tiling = {1 / float(width), 1 / float(height)};
  for (;; currentIndex = (currentIndex + 1) % (width * height)) {
    // With 4 by 2 cells, index 5 is column 1, row 1: offset 0.25, 0.5.
    offset = {tiling.x * float(currentIndex % width), tiling.y * float(currentIndex / width)};
    co_await Seconds(1 / fps);
  }
}

}  // namespace Game
