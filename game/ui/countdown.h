#pragma once
// How long something still takes:   text->set(translate("Common/refresh_in") + " " + countdown(seconds, Hours));
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game {

enum CountdownForm : std::uint8_t {
  Hours,        // 3:04:05
  HoursPadded,  // 03:04:05
  Minutes,      // 04:05
  Days,         // 4d:09:26:51
  DaysInWords,  // 4d:09h:26m:51s
};
std::string countdown(double seconds, CountdownForm form);  // in the colour of all countdowns; whole seconds, never below 0
void whileShown(Component& part, std::function<void()> refresh);  // each second, as long as that part of a screen is there

}  // namespace Game
