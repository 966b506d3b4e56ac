#pragma once
// A change of a stat that floats away from the slot of an item.
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game::Combat {

class StatFloating : public Component {
 public:
  PROPS(StatFloating, Component)
  PROP(Ref<Text>, _tmp);
  void setData(std::string_view text);
};

}  // namespace Game::Combat
