/*
 * Shows a share from 0 to 1 as the width of a sprite or through a Gauge, reads it back, and greys
 * or collects dots.
 */
#include "game/ui/fill_bars.h"
#include <algorithm>

namespace Game {

REGISTER(SpriteFillBar)
REGISTER(ImageFillBar)
REGISTER(Dot)
REGISTER(ListDot)

void SpriteFillBar::SetFillBar(float fillAmount) {
  // Relative to the full sprite: a share of 0.5 with a full scale of 4 gives 2. Value divides by
  // the same scale, and answers 0 when that is 0.
  fillImage->scale.x = std::clamp(fillAmount, 0.f, 1.f) * fullFillImage->scale.x;
}
float SpriteFillBar::Value() const { return fullFillImage->scale.x == 0 ? 0 : fillImage->scale.x / fullFillImage->scale.x; }

void ImageFillBar::SetFillBar(float fillAmount) {
  if (auto* gauge = _imgFill ? _imgFill->get<Gauge>() : nullptr) gauge->shownShare() = std::clamp(fillAmount, 0.f, 1.f);
}
float ImageFillBar::Value() const {
  auto* gauge = _imgFill->get<Gauge>();
  return gauge ? gauge->shownShare() : 0;
}

void Dot::setEffect(ImageEffect effect) { node().need("dot").need<Image>().effect = effect; }
void ListDot::created() {
  node().eachChild([this](Node& child) {
    if (auto* dot = child.get<Dot>()) _listDots.push_back(Ref<Dot>::lasting(dot));
  });
}

}  // namespace Game
