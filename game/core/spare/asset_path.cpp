/*
 * Translates an old resource path by a table of prefixes: the first match gives the new folder,
 * and the last name of the path, without its quality suffix, is put behind it.
 */
#include "game/core/spare/asset_path.h"

namespace Game {

std::string assetPath(std::string_view path) {
  struct Place {
    std::string_view prefix, folder;
  };
  // Order matters: "Prefabs/combat/bow/effect/" must precede "Prefabs/combat/bow/", and "Prefabs/"
  // must follow the longer ones.
  static constexpr Place places[] = {
      // the first that fits; of the rest only the last name counts
      {"Prefabs/combat/hero/", "heroes/"},
      {"Prefabs/combat/enemy/", "enemies/"},
      {"Prefabs/combat/bow/effect/", "effects/"},
      {"Prefabs/combat/bow/", "shots/"},
      {"Prefabs/combat/castle/", "castle/"},
      {"Prefabs/map/", "maps/"},
      {"Prefabs/drop/", "drops/"},
      {"Prefabs/ui/", "common/"},
      {"Prefabs/gui_target", "castle/target"},
      {"Prefabs/", "effects/"},
      {"Spines/", ""},
      {"SpriteAtlas/", ""},
      {"AtlasMaster/", ""},
      {"AtlasVariant/", ""},
  };
  for (auto& place : places) {
    if (!path.starts_with(place.prefix)) continue;
    // Never begins inside the prefix: "Prefabs/gui_target-hd" leaves "-hd", then nothing, which
    // gives "castle/target".
    std::string name(path.substr(std::min(path.size(), std::max(place.prefix.size(), path.rfind('/') + 1))));
    if (name.ends_with("-hd") || name.ends_with("-sd")) name.resize(name.size() - 3);
    // Hero templates begin with a capital: "kai" becomes "Kai".
    if (place.folder == "heroes/" && !name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] = char(name[0] - 32);
    return std::string(place.folder) + name;
  }
  return std::string(path);
}

}  // namespace Game
