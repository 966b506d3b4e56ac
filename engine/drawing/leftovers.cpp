#include "engine/drawing/leftovers.h"
#include "engine/globals/time.h"
#include <malloc.h>

namespace engine {

void Leftovers::clear(Painter::Batch& batch, const std::function<void()>& paint) {
  double now = clock().unscaledNow;
  bool isTime = now > looked_ + 2;
  if (isCluttered(batch, isTime)) {
    batch.dropPictures();
    paint();
    dropped_ = now;
    needed_ = batch.textures();
  }
  if (!isTime) return;
  giveMemoryBack();
  looked_ = now;
}

// Whoever has looked into every window of a scene leaves his pictures behind. They go in a calm moment, or at the latest
// before one more texture is made for them. A crowd fills pages, but few layers, and keeps them.
bool Leftovers::isCluttered(const Painter::Batch& batch, bool isTime) const {
  constexpr int manyLayers = 3, manyTextures = 5, tooMany = 7;
  bool isRare = clock().unscaledNow > dropped_ + 4;
  int mayStay = std::max(isRare ? manyTextures : tooMany, needed_ + 1);
  if (batch.pictures.layers() > manyLayers && batch.textures() > mayStay) return true;
  return isRare && isTime && batch.pictures.isLittered(batch.frame());
}

// A graphics driver without a card frees a lot, which malloc keeps. It still counts what it has given back, so only what
// came since then is worth a walk through all of it.
void Leftovers::giveMemoryBack() {
  constexpr std::size_t worthIt = 8 << 20;
  std::size_t unused = mallinfo2().fordblks;
  givenBack_ = std::min(givenBack_, unused);
  if (unused < givenBack_ + worthIt) return;
  malloc_trim(0);
  givenBack_ = unused;
}

}  // namespace engine
