#pragma once
// Gives one unit of energy in ten minutes, and sooner at double speed, from the first look at the home scene to the end of
// the run.
#include "game/core/singleton.h"

namespace Game {

class EnergyTimer : public Singleton<EnergyTimer> {
 public:
  void Initialize() {}  // asking for the instance is what starts it
  void frame() override;

 private:
  double passed_ = 0;  // seconds since the last one
};

}  // namespace Game
