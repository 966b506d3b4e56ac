#pragma once
// Tells the player something that leaves nothing to choose:
//   signal<NoticePopupSignal>().dispatch({translate("Notification/error")});
#include "game/ui/scene_screens.h"

namespace Game {

struct NoticePopupProperties {
  std::string Message;
};
struct NoticePopupSignal : Signal<NoticePopupProperties> {};
class NoticePopupController : public Popup<NoticePopupProperties> {
 public:
  PROPS(NoticePopupController, ScreenController)
  PROP(Ref<Text>, message);
  void propertiesSet() override { message->set(properties().Message); }
};

// The scene of a game that cannot begin: it tells why, and ends.
struct WhyClosed {  // of this run; empty: nothing is wrong
  std::string message;
};
class ClosedController : public Component {
 public:
  PROPS(ClosedController, Component)
  void firstFrame() override;
  void frame() override;
};

}  // namespace Game
