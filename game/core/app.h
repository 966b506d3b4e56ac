#pragma once
// What lives from the menu to the end of the program: this object, and what `Begin` makes with it.
#include "game/core/singleton.h"

namespace Game {

class App : public Singleton<App> {
 public:
  PROPS(App, Singleton)
  // Makes everything that outlives scenes, in the order in which it needs each other. Later calls do nothing.
  static void Begin();
  void created() override;
};

}  // namespace Game
