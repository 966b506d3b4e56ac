#pragma once
// After a defeat: what the player could do about it right now.
#include "game/save/game_data.h"

namespace Game {

struct Advice {
  LoseNavigation place;   // where it is done
  std::string_view term;  // of "Common"
  std::string hero;       // whom it names
};
std::vector<Advice> adviceNow();  // the most telling first; none: there is nothing to be paid with

}  // namespace Game
