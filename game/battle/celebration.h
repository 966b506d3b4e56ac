#pragma once
// What the results of all battles share: stars that land, loot that drops in and is counted up, and those who fought
// (FighterFigure). It only shows: everything is the player's already.
//   landStar(*star, 1, spark);   float seconds = countLoot(*list);
#include "engine/figures/figure.h"
#include "engine/templates/template.h"
#include "game/prelude.h"

namespace Game {

void landStar(Figure& star, int number, const Prefab& spark);  // it is heard, and sparkles, when it lands

// The cells of the list one after the other, from that one on; tells when the last will have been counted. Many take no
// longer than a few.
float countLoot(Node& list, std::size_t from = 0, float delay = 0);
void finishLoot(Node& list);  // at once

void leaveRow(Node& button);  // it is seen no more; those beside it stay where a finger may be coming down

}  // namespace Game
