#pragma once
// The question whether the player likes the game. "Not now" is asked again on a later day.
#include "game/services/service.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct RateGamePopupSignal : Signal<> {};

class RateController : public Service<RateController, &App::Rate> {
 public:
  void OpenStore();   // the game's own page
  void RateNow();     // there; nobody asks again
  void ShowPrompt();  // the same question at other moments: once a run, and never to those who have given already

 private:
  bool isAsked_ = false;
};

}  // namespace Game
