#pragma once
// Figures by the old resource path: "Spines/Kai". Whoever knows the plain name uses Figure::setFigure.
#include "engine/figures/figure.h"
#include "game/prelude.h"

namespace Game::SpineHelper {

// What all figures of the kind share; null, quietly, when there is none.
const FigureData* LoadData(std::string_view dataPath);
// Reads its pictures now, so that it does not have to when it first appears.
void LoadAtlas(std::string_view atlasPath, std::string_view skin = "default");

}  // namespace Game::SpineHelper
