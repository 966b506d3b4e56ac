#pragma once
// Change the picture of the Image on their object.
#include "engine/ui/ui.h"
#include "game/core/spare/delay.h"

namespace Game {

class SpriteAnimator : public Component {  // on an Image
 public:
  PROPS(SpriteAnimator, Component)
  PROP(std::vector<Sprite>, Sprites);
  PROP(float, FPS) = 2;
  PROP(int, CurrentFrame) = 0;
  PROP(bool, IsAnimating) = true;
  void Restart() { CurrentFrame = 0; }
  void firstFrame() override { show(); }
  void frame() override;

 private:
  void show();
  Timer next_;
};
class RandomSprite : public Component {  // another one each time it is switched on
 public:
  PROPS(RandomSprite, Component)
  PROP(std::vector<Sprite>, _sprites);
  void enabled() override;
};

}  // namespace Game
