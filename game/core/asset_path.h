#pragma once
// Where the things lie that the game and its tables name by their old resource paths: "Prefabs/drop/Gold" is the template
// drops/Gold, "Spines/Kai" the figure Kai, "SpriteAtlas/card/card-hd" the atlas card. Other paths stay as they are.
#include "game/prelude.h"

namespace Game {

std::string assetPath(std::string_view path);

}  // namespace Game
