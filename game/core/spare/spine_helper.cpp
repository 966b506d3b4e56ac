/*
 * Turns an old resource path into a figure id and loads its shared data or a skin's atlas.
 */
#include "game/core/spare/spine_helper.h"
#include "engine/figures/figure_data.h"
#include "game/core/spare/asset_path.h"

namespace Game {

const FigureData* SpineHelper::LoadData(std::string_view dataPath) {
  std::string id = assetPath(dataPath);
  return FigureData::exists(id) ? FigureData::load(id) : nullptr;
}
void SpineHelper::LoadAtlas(std::string_view atlasPath, std::string_view skin) {
  auto* data = LoadData(atlasPath);
  // Without data the place counts as -1, so nothing is loaded.
  if (int place = data ? data->skin(skin) : -1; place >= 0) loadAtlas(data->skins[std::size_t(place)].atlas);
}

}  // namespace Game
