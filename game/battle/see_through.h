#pragma once
// A part of the battle's panel that fades while a boss is behind it, so that no head hides there.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class SeeThrough : public Component {
 public:
  PROPS(SeeThrough, Component)
  PROP(float, least) = 0.35f;
  void lateFrame() override;

 private:
  bool isBossBehind() const;
};

}  // namespace Game
