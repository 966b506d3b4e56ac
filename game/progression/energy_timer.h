#pragma once
// Gives one unit of energy in ten minutes of game time, from the first look at the home scene to the end of the run.
#include "game/core/singleton.h"

namespace Game {

class EnergyTimer : public Singleton<EnergyTimer> {
 public:
  void Initialize() {}  // asking for the instance is what starts it
  void firstFrame() override;

 private:
  void addOne();
};

}  // namespace Game
