#pragma once
// Faces that answer the finger: lit, dark or grey; and two-state pictures.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class UIButton : public TouchTarget {
 public:
  PROPS(UIButton, TouchTarget)
  PROP(Maybe<Ref<Button>>, m_Button);
  PROP(Maybe<Ref<Picture>>, m_image);
  PROP(Maybe<Ref<Text>>, m_text);
  enum eBtnEffectTpye : std::uint8_t { None, Light, Dark, Gray };

  void SetText(std::string_view text);
  void SetTextColor(std::string_view colour);
  void SetTextRawColor() { SetTextColor(m_rawColor); }
  void SetGray(bool bGray);
  void SetShader(eBtnEffectTpye type);

  void created() override;
  void entered() override { SetShader(Light); }
  void left() override { SetShader(None); }
  void pressed(const TouchEvent&) override { SetShader(Dark); }
  void released(const TouchEvent&, bool) override { SetShader(None); }
  void disabled() override { SetShader(None); }

 private:
  std::string m_rawColor;
  bool m_gray = false;
};

class SwapSprite : public Component {
 public:
  PROPS(SwapSprite, Component)
  PROP(Ref<Image>, _img);
  PROP(Sprite, _pressed);
  PROP(Sprite, _disabled);
  void Swap(bool isOn, bool resize = false);
};

// The face of a switch that the player may not use yet: grey, and its "Lock" is there.
void showLocked(Image& face, bool isLocked);

}  // namespace Game
