#pragma once
// Where the things lie that were named by resource paths: "Prefabs/drop/Gold" is the template
// drops/Gold, "Spines/Kai" the figure Kai, "SpriteAtlas/card/card-hd" the atlas card. Other paths stay as they are.
#include "game/prelude.h"

namespace Game {

std::string assetPath(std::string_view path);

}  // namespace Game
