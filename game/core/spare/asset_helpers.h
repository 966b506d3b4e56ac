#pragma once
// Loading by the old resource paths, in the quality that the device has room for. The art has one quality now, which serves
// for both; the engine loads an atlas when it is first painted.
#include "engine/drawing/painter.h"
#include "engine/templates/template.h"
#include "game/prelude.h"
#include <map>

namespace Game {

enum class PlatformKind : std::uint8_t { Android, iPhone, Other };
bool IsHighDefinition(PlatformKind platform, int memoryMB);
std::string_view VariantSuffix();  // "-hd" or "-sd" on this device

namespace AtlasHelper {
void LoadAtlas(std::string_view atlasPath);
void LoadAtlasByName(std::string_view atlasName);
}  // namespace AtlasHelper

// Atlases that are asked for by their tag.
struct AtlasLoader {
  std::string _atlasName;
  bool IsLoaded = false;
  void Load();
};
bool RequestAtlas(std::vector<AtlasLoader>& loaders, std::string_view tag);  // false, and told, when nobody has it

namespace PrefabHelper {
inline constexpr std::string_view ROOT = "Prefabs";
Prefab LoadPrefab(std::string_view path);
}  // namespace PrefabHelper

namespace TexturePackerHelper {
std::vector<Sprite> LoadSpriteSheet(std::string_view name);
}

class ResourceCache {
 public:
  Prefab Load(const std::string& path);  // empty when there is none
  void Unload(const std::string& path) { cache_.erase(path); }

 private:
  std::map<std::string, Prefab> cache_;
};

}  // namespace Game
