#pragma once
// For tools that play battles by themselves.

namespace Game {

void chooseStage(int number);  // over all difficulties, from 1: the scene "game" plays it

}  // namespace Game
