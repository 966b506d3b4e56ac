#pragma once
// What lives from the menu to the end of the program.
#include "game/core/singleton.h"

namespace Game {

class App : public Singleton<App> {
 public:
  PROPS(App, Singleton)
  // Makes everything that outlives scenes, in the order in which it needs each other. Later calls do nothing.
  static void Begin();
  static void Save();  // the player's progress, now

  static constexpr std::string_view version = "1.0.0";
};

}  // namespace Game
