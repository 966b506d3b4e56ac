/*
 * Steps an Image through a list of sprites at a fixed rate, or gives it a random one when switched
 * on.
 */
#include "game/core/spare/image_components.h"
#include "game/core/random_utils.h"

namespace Game {
REGISTER(SpriteAnimator)
REGISTER(RandomSprite)

void SpriteAnimator::frame() {
  // FPS is tested before the division.
  if (!IsAnimating || Sprites.empty() || FPS <= 0 || !next_.Check(1 / FPS)) return;
  next_.Reset();
  CurrentFrame = (CurrentFrame + 1) % int(Sprites.size());
  show();
}
void SpriteAnimator::show() {
  // A negative index becomes huge as size_t, so it too leaves the picture unchanged.
  if (std::size_t(CurrentFrame) < Sprites.size()) need<Image>().sprite = Sprites[std::size_t(CurrentFrame)];
}
void RandomSprite::enabled() {
  auto* image = get<Image>();
  if (image && !_sprites.empty()) image->sprite = RandomUtils::AnyOf(_sprites);
}

}  // namespace Game
