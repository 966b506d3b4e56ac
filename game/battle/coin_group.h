#pragma once
// The counter to which coins fly: it counts up, and its coin swells.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class CoinGroup : public Component {
 public:
  PROPS(CoinGroup, Component)
  PROP(Ref<Node>, _imgIcon);
  PROP(Ref<Text>, _textCoin);
  PROP(float, _duration) = 0.5f;
  void SetText(int target);
  void firstFrame() override;
  void disabled() override { killTweens(*this); }

 private:
  int _score = -1;
};

}  // namespace Game
