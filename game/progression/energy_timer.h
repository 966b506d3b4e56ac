#pragma once
// Gives one unit of energy in ten minutes, and sooner at double speed, for as long as the game runs: the title, too, may
// stay open for hours.
#include "game/core/singleton.h"

namespace Game {

class EnergyTimer : public Singleton<EnergyTimer> {
 public:
  void Initialize() {}  // asking for the instance is what starts it
  void frame() override;
};

}  // namespace Game
