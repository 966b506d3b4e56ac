#include "game/services/event_calendar.h"
#include "engine/globals/time.h"
#include "game/save/days.h"
#include "game/save/game_data.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/rova_preorder_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_event_summon.h"

namespace Game {

static std::string summonEvent(DateTime now) {
  constexpr std::int64_t turn = 14, firstDay = 1;  // from Tuesday to the Monday after next, which is between two guests
  std::int64_t turns = (now.dayNumber() - firstDay) / turn;
  DateTime starts{(turns * turn + firstDay) * DateTime::day};
  auto guests = tables().DB_Event_Summon_Weekly->Models();
  std::string guest = guests[std::size_t(turns) % guests.size()]->Week;
  // Who was there at the last look stays until it is sure that her time has passed: today's date may be wrong.
  auto& event = *player().EventSummonPrefs;
  if (DateTime since;
      !event.LastGuest.empty() && DateTime::read(event.LastStart, since) && secondsToEnd(since, turn - 1) > 0)
    guest = event.LastGuest, starts = since;
  return toJson(EventSummonOnline{.id = std::to_string(turns),
                                  .heroName = guest,
                                  .startTime = starts.write(),
                                  .closeTime = now.plusSeconds(std::ceil(secondsToEnd(starts, turn - 1))).write(),
                                  .isOpen = "1",
                                  .timeNow = now.write()});
}

std::string answerByCalendar(std::string_view path) {
  DateTime now = utcNow();
  if (path == "Korvanth/EventSummon.php") return summonEvent(now);
  if (path == "Korvanth/TimeEndEvent.php")
    return toJson(RovaEventOnline{.timeNow = now.write(),
                                  .timeOpen = player().RovaPreorderPrefs->GetStartTime().plusDays(14).write()});
  return {};
}

}  // namespace Game
