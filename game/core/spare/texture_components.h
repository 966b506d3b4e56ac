#pragma once
// Pictures that scroll or run through cells. New templates use an Effect.
#include "engine/drawing/painter.h"
#include "engine/tree/routine.h"
#include "game/prelude.h"

namespace Game {

// A window into a picture that repeats itself endlessly.
class TextureView : public Component {
 public:
  PROPS(TextureView, Component)
  PROP(Sprite, sprite);
  PROP(Vec2, size) = { 0, 0 };  // in pixels; 0,0: that of the sprite
  PROP(Color, colour);
  Vec2 offset, tiling{1, 1};  // in pictures
  void draw(Painter& painter) override;
  std::optional<Rect> bounds() const override;
};

class UVAnimation : public TextureView {
 public:
  PROPS(UVAnimation, TextureView)
  PROP(bool, pauseTimer) = false;  // stands still with the game
  PROP(Vec2, uvDefaultTiling) = { 1, 1 };
  PROP(Vec2, uvDefaultOffset);
  PROP(Vec2, uvOffsetSpeed);  // pictures a second
  void firstFrame() override;
  void frame() override;
};
class UVScrollAnimation : public TextureView {
 public:
  PROPS(UVScrollAnimation, TextureView)
  PROP(bool, enableScrolling) = false;
  PROP(Vec2, scrollVelocity);
  void frame() override;
};
class SetTextureUVST_Mesh : public TextureView {  // a flipbook of equal cells, row by row
 public:
  PROPS(SetTextureUVST_Mesh, TextureView)
  PROP(int, width) = 1;
  PROP(int, height) = 1;
  PROP(float, fps) = 10;
  int currentIndex = 0;
  void firstFrame() override;

 private:
  Routine run();
};
class SetTextureUVST_Image : public SetTextureUVST_Mesh {
 public:
  PROPS(SetTextureUVST_Image, SetTextureUVST_Mesh)
};

}  // namespace Game
