#pragma once
// After a defeat: what the player could do about it right now.
#include "game/save/game_data.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct Advice {
  LoseNavigation place;   // where it is done
  std::string_view term;  // of "Common"
  std::string hero;       // whom it names
};
// The most telling first; none: there is nothing to be paid with.
std::vector<Advice> adviceNow(bool isRealm = currentScene() == inRealm);

}  // namespace Game
