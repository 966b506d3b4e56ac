#pragma once
// Bars that fill, and rows of dots.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class SpriteFillBar : public Component {  // in the world: by the scale of a sprite
 public:
  PROPS(SpriteFillBar, Component)
  PROP(Ref<Node>, fullFillImage);
  PROP(Ref<Node>, fillImage);
  void SetFillBar(float fillAmount);
  float Value() const;
  void FadeIn() { node().setActive(true); }
  void FadeOut() { node().setActive(false); }
  bool IsActive() const { return node().active(); }
  void firstFrame() override { fillImage->scale.x = 0; }
};

class ImageFillBar : public Component {
 public:
  PROPS(ImageFillBar, Component)
  PROP(Maybe<Ref<Node>>, _imgFill);  // carries a bar, or a picture that fills
  void SetFillBar(float fillAmount);
  float Value() const;
  void firstFrame() override { SetFillBar(1); }
};

class Dot : public Component {  // its picture is the child "dot"
 public:
  PROPS(Dot, Component)
  void SetOpen() { setEffect(ImageEffect::none); }
  void SetClose() { setEffect(ImageEffect::grey); }

 private:
  void setEffect(ImageEffect effect);
};
class ListDot : public Component {
 public:
  PROPS(ListDot, Component)
  const std::vector<Ref<Dot>>& dots() const { return _listDots; }
  void created() override;

 private:
  std::vector<Ref<Dot>> _listDots;
};

}  // namespace Game
