#pragma once
// "+1" and "-1" beside a bolt: they grow, rise, fade, and are gone. Made below the place where they start.
#include "engine/motion/tween.h"
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class SubEnergy : public Component {
 public:
  PROPS(SubEnergy, Component)
  PROP(float, grow) = 0.2f;  // seconds
  PROP(float, rise) = 0.5f;  // after it has grown
  PROP(float, fadeAfter) = 0.35f;
  PROP(float, fade) = 0.2f;
  void created() override;
};
class AddEnergy : public SubEnergy {
 public:
  PROPS(AddEnergy, SubEnergy)
  AddEnergy() { grow = 0.3f, rise = 1, fadeAfter = 0.75f, fade = 0.5f; }
};

}  // namespace Game
