#pragma once
// Events without a server go by the calendar: every two weeks another guest of DB_Event_Summon_Weekly comes for the summon
// event, and Rova two weeks after the player has first looked out for her.
#include "game/prelude.h"

namespace Game {

// In the server's own words; nothing when it is asked for anything else.
std::string answerByCalendar(std::string_view path);

}  // namespace Game
