#pragma once
// What comes back with the days. A load looks after it, and the home scene when it comes up or is still open at midnight.
#include "engine/globals/signal.h"
#include "game/prelude.h"

namespace Game {

class GameData;
void renewDay(GameData& data);  // whatever has had its day or week begins anew; the rest stays as it is

struct NewDaySignal : Signal<> {};  // the home scene saw midnight pass: show what has come back

}  // namespace Game
