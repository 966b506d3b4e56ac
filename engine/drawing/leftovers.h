#pragma once
// What scenes leave behind: pictures that nobody looks at any more, and memory that nobody uses.
#include "engine/drawing/batch.h"

namespace engine {

class Leftovers {
 public:
  // Call it with each frame. When pictures go, the frame begins anew: `paint` paints it once more.
  void clear(Painter::Batch& batch, const std::function<void()>& paint);

 private:
  bool isCluttered(const Painter::Batch& batch, bool isTime) const;
  void giveMemoryBack();
  double looked_ = 0, dropped_ = -10;  // when
  int needed_ = 0;                     // textures, after that
  std::size_t givenBack_ = 0;          // bytes
};

}  // namespace engine
