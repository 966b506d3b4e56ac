#pragma once

namespace Game {

// Makes everything that outlives scenes, in the order in which it needs each other. Later calls do nothing.
void beginGame();

}  // namespace Game
