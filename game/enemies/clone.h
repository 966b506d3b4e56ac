#pragma once
// Monsters that look like another one.
#include "game/enemies/enemy.h"

namespace Game::Combat {

class Clone : public Enemy {
 public:
  PROPS(Clone, Enemy)
  PROP(std::string, _cloneId);  // whose figure it shares, unless the template gives it one
  std::string_view SpineId() const override { return _cloneId; }
};

}  // namespace Game::Combat
