/*
 * Switches between pages by a row of buttons. Clicks come with a sound, SetIndex() without; both
 * end in OnClickBtn(), which tells the listener first, then moves the marker and hides the other
 * tabs' pages.
 */
#include "game/ui/ui_tab_view.h"
#include "engine/platform/sound.h"

namespace Game {

REGISTER(UITabView)

void UITabView::firstFrame() {
  // Each handler keeps its index, so the order of m_Container must not change afterwards.
  for (std::size_t i = 0; i < m_Container.size(); i++)
    if (Button* button = m_Container[i].UIButton) button->clicked.add(this, [this, i] { OnClickBtnWithSound(int(i)); });
}
void UITabView::SetIndex(int index) {
  if (index >= 0 && std::size_t(index) < m_Container.size()) OnClickBtn(std::size_t(index));
}
void UITabView::OnClickBtnWithSound(int index) {
  sound().play("button_click");
  OnClickBtn(std::size_t(index));
}
void UITabView::OnClickBtn(std::size_t index) {
  if (auto click = m_onClickBtn) click(int(index));  // a copy: the listener may replace itself
  const auto& tab = m_Container.at(index);
  if (m_focus) {
    if (tab.UIButton) m_focus->setParent(tab.UIButton->node());
    // Set after the change of parent, so the same offset holds under each button.
    m_focus->position = m_offsetFocus;
    m_focus->setSiblingIndex(1);
    if (tab.Content) {  // off and on: the page starts afresh
      tab.Content->setActive(false);
      tab.Content->setActive(true);
    }
  }
  for (std::size_t i = 0; i < m_Container.size(); i++)
    if (i != index && m_Container[i].Content) m_Container[i].Content->setActive(false);
}

}  // namespace Game
