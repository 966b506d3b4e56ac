/*
 * Lights, darkens or greys a button's face and sets its label; absent parts are skipped. While
 * m_gray is set, touches can't change the face.
 */
#include "game/ui/ui_button.h"

namespace Game {

REGISTER(UIButton)
REGISTER(SwapSprite)

void UIButton::created() {
  if (m_text) m_rawColor = m_text->colour;
}
void UIButton::SetText(std::string_view text) {
  if (m_text) m_text->set(text);
}
void UIButton::SetTextColor(std::string_view colour) {
  if (m_text) m_text->colour = colour;
}
void UIButton::SetGray(bool bGray) {
  // Must come before SetShader(), which would refuse None while the flag is still set.
  m_gray = bGray;
  SetShader(bGray ? Gray : None);
}
void UIButton::SetShader(eBtnEffectTpye type) {
  if (!m_image || (m_gray && type != Gray)) return;
  m_image->effect = ImageEffect(type);  // the same numbers
}

void SwapSprite::Swap(bool isOn, bool resize) {
  _img->sprite = isOn ? _pressed : _disabled;
  if (resize) _img->fit = Fit::native;
}
void showLocked(Image& face, bool isLocked) {
  face.effect = isLocked ? ImageEffect::grey : ImageEffect::none;
  // "Lock" is looked for from the face's parent, not below the face.
  face.node().parent()->need("Lock").setActive(isLocked);
}

}  // namespace Game
