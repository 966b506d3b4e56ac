#pragma once
// Pages behind a row of buttons, with a marker under the chosen one.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class UITabView : public Component {
 public:
  struct TabViewProperties {
    Maybe<Ref<Button>> UIButton;
    Maybe<Ref<Node>> Content;
  };
  using OnClickEvent = std::function<void(int index)>;

  PROPS(UITabView, Component)
  PROP(Maybe<Ref<Node>>, m_focus);
  PROP(Vec2, m_offsetFocus);
  PROP(std::vector<TabViewProperties>, m_Container);

  void RegisterClickEvent(OnClickEvent click) { m_onClickBtn = std::move(click); }
  void RemoveClickEvent() { m_onClickBtn = nullptr; }
  void SetIndex(int index);  // silently; nothing happens beyond the last tab
  void OnClickBtnWithSound(int index);
  void firstFrame() override;

 private:
  void OnClickBtn(std::size_t index);
  OnClickEvent m_onClickBtn;
};

}  // namespace Game
