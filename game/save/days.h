#pragma once
// Days, for all that comes back with them or ends after some. This is the place that judges which day it is: the clock of
// the machine may be years behind or ahead at one start and right at the next.
//
// - Days are counted along the days of play, in the order in which they were played. What was done on a day that the clock
//   has left again counts from the day that it really was. So a day that the player has had brings nothing a second time,
//   and nothing waits for a date that came by mistake.
// - What comes back believes the clock at once: who was away for a month finds all of it.
// - What was paid for or begun keeps the day that was written down. A start counts as the day after the last, until midnight
//   in the open game or a later start, on another day, confirms the clock.
// - If by two starts in a row it began in the future, or more than a year ago, the clock was wrong then: it began on the
//   first of the two.
#include "engine/globals/time.h"
#include "game/prelude.h"

namespace Game {

void noteDay();  // at the beginning of each day of play

// Midnights since then, for what comes back. A stored moment is corrected when a wrong clock has left it.
int daysSince(DateTime then);
int daysSince(std::string& readable, std::string& binary);
// For sure: that day has come; what was paid for or begun at that moment, for so many days, is over. Nothing is sure
// at a start whose clock has gone back.
bool isPast(DateTime day);
bool hasEnded(std::string& readable, std::string& binary, int days);

// When something began, or was to end. Once a wrong clock has left that day: the day that it really was.
DateTime realMoment(std::string& readable, std::string& binary);

// For countdowns, 0 and less once it is there: until so many midnights after a moment have brought something back; until
// something ends; and until a wait of hours or minutes is over, which never is on a day that the player has had before.
double secondsToMidnightAfter(DateTime then, int days = 1);
double secondsToEnd(DateTime begin, int days);
double secondsToReturn(DateTime moment);

}  // namespace Game
