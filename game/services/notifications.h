#pragma once
// The reminder for who has gone away: the daily login reward waits. Whoever comes back in time never sees it.
#include "game/services/service.h"

namespace engine {
struct DateTime;
struct Notice;
}  // namespace engine

namespace Game {

class NotificationController : public Service<NotificationController, &App::Notification> {
 public:
  Notice PrepareNotificationContent() const;
  void ScheduleLocalNotification(DateTime triggerDate);  // on the clock of the wall
  void ScheduleLocalNotificationRepeat(double delay);    // seconds; then every day
  void CancelLocalNotification();                        // all that wait
};

class LocalNotificationTimer : public Singleton<LocalNotificationTimer> {
 public:
  void appPaused(bool paused) override;
};

}  // namespace Game
