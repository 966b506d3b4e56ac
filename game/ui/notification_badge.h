#pragma once
// The red dots on buttons. Whoever changes something dispatches its key, and the badges of that key look anew:
//   signal<NotificationBadgeSignal>().dispatch("badge_summon");
// A new badge is a class with its condition (home/badges.cpp): `waits` answers nothing for keys of others.
#include "engine/globals/signal.h"
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game {

struct NotificationBadgeSignal : Signal<std::string_view> {};

class NotificationBadge : public Component {
 public:
  PROPS(NotificationBadge, Component)
  PROP(Ref<Node>, _badgeDot);
  virtual void OnNotificationBadge(std::string_view eventName);
  void created() override;
  bool IsActive() const { return _badgeDot->activeSelf(); }
  void EnableDot() { _badgeDot->setActive(true); }
  void DisableDot() { _badgeDot->setActive(false); }

 protected:
  virtual std::optional<bool> waits(std::string_view /*eventName*/) { return {}; }
};

}  // namespace Game
