/*
 * Turns old resource names into loads of prefabs, atlases and sprites. A name gets the suffix or
 * folder of the device's quality, then goes through assetPath, which cuts that part off again, so
 * both qualities reach the same asset. AtlasLoader adds a flag against loading twice,
 * ResourceCache a map of what was found.
 */
#include "game/core/spare/asset_helpers.h"
#include "engine/art/atlas.h"
#include "engine/platform/platform.h"
#include "game/core/spare/asset_path.h"

namespace Game {

// The bound itself is not enough: an Android device with exactly 2048 MB gets false.
bool IsHighDefinition(PlatformKind platform, int memoryMB) {
  return memoryMB > (platform == PlatformKind::Android ? 2048 : platform == PlatformKind::iPhone ? 1024 : 4096);
}
std::string_view VariantSuffix() { return IsHighDefinition(PlatformKind::Other, platform().memoryMB) ? "-hd" : "-sd"; }

void AtlasHelper::LoadAtlas(std::string_view atlasPath) {
  loadAtlas(assetPath(std::string(atlasPath) + std::string(VariantSuffix())));
}
void AtlasHelper::LoadAtlasByName(std::string_view atlasName) {
  loadAtlas(assetPath((VariantSuffix() == "-hd" ? "AtlasMaster/" : "AtlasVariant/") + std::string(atlasName)));
}

void AtlasLoader::Load() {
  if (!std::exchange(IsLoaded, true)) AtlasHelper::LoadAtlasByName(_atlasName);
}
bool RequestAtlas(std::vector<AtlasLoader>& loaders, std::string_view tag) {
  for (auto& loader : loaders)
    if (loader._atlasName == tag) {
      loader.Load();
      return true;
    }
  logError("There is no AtlasLoader of tag: " + std::string(tag));
  return false;
}

Prefab PrefabHelper::LoadPrefab(std::string_view path) {
  // "drop/Gold" becomes "Prefabs/drop/Gold-sd" and, through assetPath, "drops/Gold".
  return Prefab::load(assetPath(std::string(ROOT) + "/" + std::string(path) + std::string(VariantSuffix())));
}

std::vector<Sprite> TexturePackerHelper::LoadSpriteSheet(std::string_view name) {
  std::vector<Sprite> sprites;
  auto [first, last] = cellsBelow(std::string(name) + "/");
  for (auto* cell = first; cell != last; ++cell)
    if (cell->baked.sameAs < 0) sprites.emplace_back(cell);  // not under its second name
  return sprites;
}

Prefab ResourceCache::Load(const std::string& path) {
  // The key is the path as asked for, not the translated place, so Unload needs the same spelling.
  if (auto it = cache_.find(path); it != cache_.end()) return it->second;
  std::string place = assetPath(path);
  // A miss is not kept, so the next call looks for the prefab again.
  return Prefab::exists(place) ? cache_[path] = Prefab::load(place) : Prefab();
}

}  // namespace Game
