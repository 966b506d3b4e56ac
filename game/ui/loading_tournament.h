#pragma once
// The wheel that turns over a ranking until the server has answered.
#include "engine/tree/node.h"
#include "game/prelude.h"

namespace Game {

class LoadingTournament : public Component {
 public:
  PROPS(LoadingTournament, Component)
  PROP(Ref<Node>, objBG);
  void Show() { objBG->setActive(true); }
  void Hide() { objBG->setActive(false); }
};

}  // namespace Game
