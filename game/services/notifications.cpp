/*
 * Queues the reminder when the game is paused and drops it on return, through the shared list of
 * pending notices.
 */
#include "game/services/notifications.h"
#include "engine/platform/platform.h"
#include "engine/text/translate.h"

namespace Game {

static constexpr double day = 86'400;

Notice NotificationController::PrepareNotificationContent() const {
  return {platform().name, translate("Notification/daily_reminder")};
}
void NotificationController::ScheduleLocalNotification(DateTime triggerDate) {
  Notice notice = PrepareNotificationContent();
  notice.at = triggerDate;
  pendingNotices().push_back(notice);
}
void NotificationController::ScheduleLocalNotificationRepeat(double delay) {
  ScheduleLocalNotification(localNow().plusSeconds(delay));
  // Relies on the call above having put its notice last.
  pendingNotices().back().repeat = day;
}
void NotificationController::CancelLocalNotification() { pendingNotices().clear(); }

void LocalNotificationTimer::appPaused(bool paused) {
  // 86400 + 28800 - 1 = 115199 seconds, one second short of 32 hours. Coming back clears the whole
  // list, so repeated pauses don't pile up.
  if (paused) App::Notification->ScheduleLocalNotification(localNow().plusSeconds(day + 8 * 3600 - 1));
  else App::Notification->CancelLocalNotification();
}

}  // namespace Game
