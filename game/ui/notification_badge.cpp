/*
 * Starts each badge with its dot off, then lets the signal switch it; a key unanswered by waits()
 * leaves the dot unchanged.
 */
#include "game/ui/notification_badge.h"

namespace Game {
REGISTER(NotificationBadge)

void NotificationBadge::created() {
  DisableDot();
  signal<NotificationBadgeSignal>().add(this, [this](std::string_view key) { OnNotificationBadge(key); });
}
void NotificationBadge::OnNotificationBadge(std::string_view eventName) {
  if (auto on = waits(eventName)) _badgeDot->setActive(*on);
}

}  // namespace Game
